/*
 * Plays a large win as one sequence: the count, then a video and an email offer if there are any.
 * TryShowEmotion picks the tier and builds the sequence; the count itself is a coroutine that
 * triggers the animator's words and runs the label from one tier's limit to the next. The animator
 * reports back through OnAnimationEnd and PlaySound, which are passed on to the current count. A
 * touch sets a flag that the waits watch, so the coroutine moves on to the end by itself.
 */
#include "SpinWinEmotion.h"

#include <algorithm>
#include <utility>

#include "app/slot/Actions.h"
#include "app/slot/SpinAnimationAtOnce.h"
#include "app/slot/SpinAnimationInARow.h"
#include "engine/World.h"
#include "framework/values/Errors.h"
#include "slot_machine/machine/SlotScreenEvents.h"
#include "ui/texts/TextRunnerExtension.h"

namespace slot_machine {

REGISTER(SpinWinEmotion)

using engine::Seconds;
using engine::Until;
using ui::AudioPlayer;
using ui::Channels;

// Shows and counts one win.
class SpinWinEmotion::ShowEmotionAction : public app::ExtraSpinAction {
 public:
  ShowEmotionAction(SpinWinEmotion& emotion, Tier tier, int64_t reward, int64_t bet)
      : ExtraSpinAction(&emotion), _emotion(&emotion), _tier(tier), _reward(reward), _bet(bet) {
    // This happens when the action is made, not when it plays, so the number of an earlier win is
    // gone before the overlay appears.
    emotion.rewardLabel->SetValue("0");
  }

  void OnAnimationEnd() { _isIntroOver = true; }
  // The sound follows _shown, so _shown has to change before the trigger whose state calls this.
  void PlaySound() const {
    const auto& sounds = _emotion->_audioController;
    if (!sounds) return;
    if (_shown == Big) sounds->PlayBigWin();
    if (_shown == Huge) sounds->PlayHugeWin();
    if (_shown == Epic) sounds->PlayEpicWin();
  }
  void Skip() {
    // A second touch changes nothing, and the event is raised once for a celebration.
    if (std::exchange(_isSkipped, true)) return;
    // Frees the coroutine if it still waits for the intro.
    _isIntroOver = true;
    _emotion->GetWorld().Raise(SlotScreenEvents::Current().CelebrationSkipped);
  }

 private:
  engine::Task<> Process() override {
    constexpr double before = 0.5, lastLook = 1, closing = 0.8;
    co_await UntilTold(_isSkipped, before);
    if (!_isSkipped) {
      Trigger(NameOf(Big));
      co_await UntilTold(_isIntroOver);
    }
    if (!_isSkipped) {
      if (_emotion->updateSound) AudioPlayer::PlayLooped(_emotion->updateSound, Channels::RunningCoinsUI);
      co_await Count();
    }
    // The flag is asked again after each wait, since a touch may have come meanwhile. One during
    // the last look merely shortens it: the whole win stands there already.
    if (!_isSkipped) {
      StopFanfare();
      _emotion->StopCoinsSound();
      co_await UntilTold(_isSkipped, lastLook);
    } else {
      co_await ShowAll();
    }
    Trigger("Close");
    co_await Seconds(closing);
    StopFanfare();  // a touch may have called the last word, with a sound of its own
    CompleteAction();
  }

  void StopFanfare() const {
    if (_emotion->_audioController) _emotion->_audioController->Stop();
  }

  // To the next tier, and on from there.
  engine::Task<> Count() {
    // With a bet of 10 and a reward of 250 it runs 0 to 100 as big, 100 to 200 as huge and 200 to
    // 250 as epic. A reward of exactly 100 is huge, but big has counted it to the end, so huge
    // goes to the else branch.
    for (int64_t from = 0;; _shown = Tier(_shown + 1)) {
      if (_shown > Big) Trigger(NameOf(_shown));
      const int64_t next = _bet * (_shown == Big ? HUGE_WIN_COEF : EPIC_WIN_COEF);
      const int64_t to = _shown == Epic ? _reward : std::min(next, _reward);
      if (to > from) {
        // The tier before has left this true, and the wait below would end at once.
        _isCounted = false;
        // The label's animation holds this callback and may outlast the action.
        const std::function<void()> end = engine::IfAlive(this, [this] { _isCounted = true; });
        ui::TextRunnerExtension::Animate(_emotion->rewardLabel, from, to, end,
                                         _emotion->animationsLength.at(size_t(_shown)));
        co_await Until([this] { return _isCounted || _isSkipped; });
      } else {
        constexpr double toReadIt = 1.5;
        co_await UntilTold(_isSkipped,
                           toReadIt);  // nothing is left to count, but the word has just been said
      }
      if (_isSkipped || _shown == _tier) co_return;
      from = to;
    }
  }

  // At once. The word that fits the whole win strikes, unless it stands there already.
  engine::Task<> ShowAll() {
    constexpr double strike = 0.4;
    _emotion->StopCoinsSound();
    // Running from the reward to itself in no time takes over from a count that is still under
    // way.
    ui::TextRunnerExtension::Animate(_emotion->rewardLabel, _reward, _reward, nullptr, 0);
    // _shown moves straight to the final tier, so a touch during the big count of an epic win
    // leaves out the huge word.
    if (std::exchange(_shown, _tier) == _tier) co_return;
    Trigger(NameOf(_tier));
    co_await Seconds(strike);
  }

  static const char* NameOf(Tier tier) {
    return tier == Epic ? "EPIC_WIN" : tier == Huge ? "HUGE_WIN" : "BIG_WIN";
  }
  void Trigger(const std::string& name) const { _emotion->animator->SetTrigger(name); }

  engine::Ref<SpinWinEmotion> _emotion;
  Tier _tier, _shown = Big;
  int64_t _reward, _bet;
  bool _isIntroOver = false, _isCounted = false, _isSkipped = false;
};

// The limits are inclusive and tried from the top: with a bet of 10, 49 is None, 50 Big, 100 Huge
// and 200 Epic. A reward of 0 with a bet of 0 would be Epic, so TryShowEmotion asks for positive
// rewards only.
SpinWinEmotion::Tier SpinWinEmotion::TierOf(int64_t reward, int64_t bet) {
  if (reward >= EPIC_WIN_COEF * bet) return Epic;
  if (reward >= HUGE_WIN_COEF * bet) return Huge;
  return reward >= BIG_WIN_COEF * bet ? Big : None;
}

void SpinWinEmotion::OnCreate() {
  if (!rewardLabel) throw framework::InvalidOperationError("RewardLabel not set");
  if (adsSign) adsSign->SetActive(false);
}

// The count may be broken off.
void SpinWinEmotion::OnDisable() { StopCoinsSound(); }

// The channel is left alone when this celebration has no coin sound to play there.
void SpinWinEmotion::StopCoinsSound() const {
  if (updateSound) AudioPlayer::FadeOutAndStop(Channels::RunningCoinsUI);
}

SpinWinEmotion::Action SpinWinEmotion::TryShowEmotion(int64_t reward, int64_t bet,
                                                      ISpinWinOffers::Reason reason,
                                                      const Parameters& spinParameters) {
  // After a win too small to greet, touches and animator calls must not reach the count before it.
  _action = nullptr;
  const Tier tier = reward > 0 ? TierOf(reward, bet) : None;
  if (tier == None) return nullptr;
  auto& offers = ISpinWinOffers::Current();
  Action video;
  // Without parameters no video is asked for, but the email offer below is still made.
  if (spinParameters)
    video = offers.ShowInterstitial(spinParameters->IsFreeSpin() ? ISpinWinOffers::Reason::FreeSpins : reason,
                                    *spinParameters);

  _action = std::make_shared<ShowEmotionAction>(*this, tier, reward, bet);
  const auto sequence = std::make_shared<app::SpinAnimationInARow>();
  if (video && adsSign) {
    // The sign is looked at again when the step runs, since it may have gone since the sequence
    // was built.
    const auto show = [sign = adsSign](bool isOn) {
      return std::make_shared<app::AnonymousAction>([sign, isOn] {
        if (sign) sign->SetActive(isOn);
      });
    };
    sequence->AppendAction(
        std::make_shared<app::SpinAnimationAtOnce>(app::SpinAnimationAtOnce::Actions{_action, show(true)}));
    // The sign goes out after the count and before the video, which is appended below.
    sequence->AppendAction(show(false));
  } else {
    sequence->AppendAction(_action);
  }
  if (video) sequence->AppendAction(video);
  if (const auto email = offers.OfferEmailSubscription(*this)) sequence->AppendAction(email);
  return _mainAction = sequence;
}

bool SpinWinEmotion::TrySkip() {
  // Covers the count alone: during the video or the email offer this is false, though InProgress
  // may still be true.
  if (!_action || !_action->InProgress()) return false;
  _action->Skip();
  return true;
}

void SpinWinEmotion::OnAnimationEnd() {
  if (_action) _action->OnAnimationEnd();
}

void SpinWinEmotion::PlaySound() {
  if (_action) _action->PlaySound();
}

}  // namespace slot_machine
