/*
 * Leads the banners from hidden to shown when free spins start, to activated after a respin, back
 * to shown when the spin ends and to hidden after the free spins. Each handler changes the state
 * at once but only queues the animation, so the next handler can rely on the state before anything
 * has moved. A handler that finds nothing to do in the current state returns false and queues
 * nothing.
 */
#include "MusketeersBannerAnim.h"

#include <numeric>

#include "app/slot/Actions.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::musketeers {

REGISTER(MusketeersBannerAnim)

void MusketeersBannerAnim::Append(app::IExtraSpinActionsContext& context,
                                  std::function<engine::Task<>()> show) {
  context.AppendAction(std::make_shared<app::CoroutineAction>(std::move(show), this));
}

MusketeersBannerAnim::Reels MusketeersBannerAnim::AllReels() const {
  Reels all(banners.size());
  std::iota(all.begin(), all.end(), 0);
  return all;
}

MusketeersBannerAnim::Reels MusketeersBannerAnim::ReadFlags(const app::SpinInfo& info) const {
  constexpr auto field = "musketeers.flag";
  if (!app::ExtraContainerExtension::ContainsField(info.spin.get(), field)) return {};
  auto reels = info.spin->extra.GetIntArray(field);
  // Drops reels that have no banner, because Unfold and Set index without a check: with five
  // banners, -1 and 5 go.
  std::erase_if(reels, [this](int reel) { return reel < 0 || size_t(reel) >= banners.size(); });
  return reels;
}

bool MusketeersBannerAnim::OnFreeSpinsStart(const app::SpinInfo&, app::IExtraSpinActionsContext& context) {
  if (std::exchange(_state, State::Showed) != State::Hiden) return false;
  Append(context, [this] { return Start(); });
  return true;
}

engine::Task<> MusketeersBannerAnim::Start() {
  co_await Play(rapierCross, crossSound);
  co_await Set(AllReels(), "Show");
}

bool MusketeersBannerAnim::OnEndRespin(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) {
  // Only the first respin of a spin unfolds banners; OnSpinEnd makes the next one count again.
  if (_state != State::Showed) return false;
  _state = State::Activated;
  _unfolded = ReadFlags(info);
  // The action gets its own copy of the list, since OnSpinEnd empties _unfolded for its own
  // action.
  Append(context, [this, reels = _unfolded] { return Unfold(reels); });
  return true;
}

engine::Task<> MusketeersBannerAnim::Unfold(Reels reels) {
  // The rapiers swing while the banners unfold, and are awaited last so that both are over when
  // the action ends. With the default times, three reels take 0.2 + 3 * 0.1 + 0.4 = 0.9 seconds
  // without the swing.
  const auto swing = Run(Play(rapierSwing, swingSound));
  co_await engine::Seconds(activateDelay);
  for (const int reel : reels) {
    banners[size_t(reel)]->SetTrigger("Activate");
    co_await engine::Seconds(activateDelayBetweenReels);
  }
  co_await engine::Seconds(bannerTime);
  co_await swing;
}

bool MusketeersBannerAnim::OnSpinEnd(const app::SpinInfo&, app::IExtraSpinActionsContext& context) {
  if (_state != State::Activated) return false;
  _state = State::Showed;
  Append(context, [this, reels = std::exchange(_unfolded, {})] { return Set(reels, "Deactivate"); });
  return true;
}

bool MusketeersBannerAnim::OnFreeSpinsEnd(const app::SpinInfo&, app::IExtraSpinActionsContext& context) {
  if (std::exchange(_state, State::Hiden) == State::Hiden) return false;
  Append(context, [this] { return Set(AllReels(), "Hide"); });
  return true;
}

// Takes its arguments by value because a coroutine keeps copies of them; a reference to the list
// that AllReels returns would dangle once the calling lambda has returned. An empty list costs no
// waiting time.
engine::Task<> MusketeersBannerAnim::Set(Reels reels, std::string trigger) {
  if (reels.empty()) co_return;
  for (const int reel : reels) banners[size_t(reel)]->SetTrigger(trigger);
  co_await engine::Seconds(bannerTime);
}

engine::Task<> MusketeersBannerAnim::Play(engine::Ref<engine::ClipPlayer> rapiers,
                                          engine::Ref<engine::AudioClip> sound) {
  ui::AudioPlayer::PlayOneShot(sound);
  rapiers->Owner().SetActive(true);
  rapiers->Play();
  co_await engine::Seconds(rapiers->Length());
  rapiers->Owner().SetActive(false);
}

}  // namespace themes::musketeers
