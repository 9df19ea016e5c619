/*
 * Runs the card game's main window: it draws the state it is given, sends the picked card to the
 * server and plays the reveal before the next level. PickCard waits for the reply and then leads
 * through the card, the reward's flight and the other cards to a win, a loss or the next level.
 * Taps during that time set a flag that shortens some of the waits. The last state is kept aside,
 * because the rewards are still needed from it when the event is over.
 */
#include "MiniGameEventWindow.h"

#include <algorithm>

#include "engine/Answer.h"
#include "engine/Finally.h"
#include "engine/UntilOrAfter.h"
#include "framework/texts/Locale.h"
#include "ui/flights/SplineAnimation.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/texts/TextWith.h"
#include "ui/widgets/Rows.h"
#include "ui/windows/MessageBox.h"

namespace events::card_pick {

using namespace engine;
using framework::Locale;
using notifications::EventReminders::Timing;
using ui::AudioPlayer;

REGISTER(MiniGameEventLevelsMapLevelView)
REGISTER(MiniGameEventWindowRewardContainer)
REGISTER_EVENT_WINDOW(MiniGameEventWindow, "cardPick", MiniGameEventWindow::Open())
static const AddEvent<MiniGameEvent> cardPick(22, {.configuration = "eventPrizeTime.config",
                                                   .bundle = "minigameevent/",
                                                   .window = "Window",
                                                   .lowerBanner = "LobbyBanner",
                                                   .bankBanner = "BankBanner",
                                                   .smallBankBanner = "BotBankBanner",
                                                   .openWindow = MiniGameEventWindow::Open,
                                                   .reminder = "mini_game_event_endingsoon_reminder",
                                                   .dailyReminder = "mini_game_event_everyday_reminder",
                                                   .reminderTiming = Timing::Ahead});

// --- The ladder and the rewards

void MiniGameEventLevelsMapLevelView::Show(int level, const MiniGameEventConfig& now) {
  Owner().SetActive(level <= now.levelCount);
  label->SetText(std::to_string(level));
  golden->SetActive(now.IsGolden(level));
  completed->SetActive(level < now.level);
  current->SetActive(level == now.level);
}

void MiniGameEventWindowRewardContainer::UpdateRewards(const Rewards& rewards) {
  _views = ui::ShowRows(rewardsContainer->Owner(), *rewardPrefab, rewards,
                        [](ui::RewardView& view, const auto& reward) { view.Show(reward.AsReward()); });
  OnLateUpdate();
}

// The screen may have been turned.
void MiniGameEventWindowRewardContainer::OnLateUpdate() {
  // Rounds up, so 7 rewards in 3 columns need (7 + 2) / 3 = 3 rows. At least one column is
  // assumed, to avoid dividing by zero.
  const int columns = std::max(rewardsContainer->columns, 1);
  const int rows = (int(_views.size()) + columns - 1) / columns;
  rewardsScroll->contentLength = float(rows) * rewardsContainer->cellHeight;
}

Task<> MiniGameEventWindowRewardContainer::AddNewReward(Ref<SceneObject> from,
                                                        MiniGameEventChoiceReward added, Rewards rewards) {
  // Looks up the sum of the same kind in the new list, whose place is also that of its view. A
  // kind that isn't there has nowhere to fly to, and the list is just redrawn.
  const auto sum = std::ranges::find(rewards, added.Kind(), &MiniGameEventChoiceReward::Kind);
  if (sum == rewards.end()) co_return UpdateRewards(rewards);
  const size_t place = size_t(sum - rewards.begin());
  // The first reward of its kind may have no view yet, so the list is drawn early to give the
  // flight a target.
  if (place >= _views.size()) UpdateRewards(rewards);
  rewardsScroll->ScrollTo(_views[place]->Owner(), scrollTime);
  co_await Seconds(scrollTime);

  AudioPlayer::PlayOneShot(rewardFlySound);
  SceneObject& flying = rewardPrefab->Owner().Clone(Owner());
  flying.Get<ui::RewardView>()->Show(added.AsReward());
  constexpr float nearerThanAll = -3;
  flying.transform.SetPosition({0, 0, nearerThanAll});
  const Vector2 start = from->transform.WorldPosition().Flat(),
                end = _views[place]->Owner().transform.WorldPosition().Flat();
  co_await ui::SplineAnimation::Animate(flying, start, end, animationDuration, false, true);
  flying.Destroy();
  // The sum grows only now that the flight has landed. The views may be new ones, so the place is
  // looked up again.
  UpdateRewards(rewards);
  SceneObject& view = _views[place]->Owner();
  view.transform.SetScale(1.25f);
  Tween::Scale(view, 1, 0.3).SetEase(Ease::OutBack);
}

// --- The window

void MiniGameEventWindow::OnOpen() {
  // Only a state that exists replaces the last one: EndEvent reads it when the event's own state
  // may be gone.
  _last = TheEvent().GetState();
  _change = TheEvent().OnStateChanged.Connect([this](const State& now) {
    if (now) _last = now;
  });
  // Differs from the levels, which count from 1, so the first one shown is new and a golden one is
  // celebrated on opening, too.
  _level = 0;
  goldLevelAnim->SetActive(false);
  tutorial->Close();
  if (TheEvent().Running() && Now().HasFreeGame()) AudioPlayer::PlayOneShot(openWindowSound);
}

void MiniGameEventWindow::Update(const MiniGameEventConfig& now) {
  const bool hasGame = now.GamesCount() > 0;
  activeView->SetActive(hasGame);
  inactiveView->SetActive(!hasGame);
  // A free game is played to its end, unless the server is in trouble.
  closeBtn->SetActive(now.level <= 1 || !now.HasFreeGame() || HasFailed());
  if (hasGame)
    ShowLevel(now);
  else
    timerToStart->StartTimer(now.timeToStart, [this] { Run(TheEvent().Refresh()); });
}

static std::string HintFor(const MiniGameEventConfig& now) {
  const auto isGolden = [&](int level) { return now.IsGolden(level); };
  const int64_t levelsToGold = now.LevelsToGold();
  // The order matters: a last level that is golden too gets the text for the last. With gold on 5
  // and 10 of more levels, level 5 gets the golden text, 4 the one for the next, 6 the starting
  // one, and 7 is told the distance.
  if (now.level == now.levelCount) return Locale::GetText("PrT_top_hint_last");
  if (isGolden(now.level)) return Locale::GetText("PrT_top_hint_gold");
  if (isGolden(now.level + 1)) return Locale::GetText("PrT_top_hint_next");
  if (now.level == 1 || isGolden(now.level - 1) || levelsToGold == 0)
    return Locale::GetText("PrT_top_hint_start");
  return ui::TextWith("PrT_top_hint_c", {{"level", levelsToGold}});
}

void MiniGameEventWindow::ShowLevel(const MiniGameEventConfig& now) {
  cardContainer->ShowLevel(now);
  rewardContainer->UpdateRewards(now.HasWon() ? std::vector<MiniGameEventChoiceReward>() : now.rewards);
  for (size_t i = 0; i < levels.size(); ++i) levels[i]->Show(int(i) + 1, now);
  topHint->SetText(HintFor(now));
  // Whoever doesn't dare to go on takes what they have, but not from a golden level.
  collectBtn->SetActive(now.level > 1 && !now.IsGolden(now.level) && now.endRewardPosition == 0);
  // Exchanged on each call, so a repeated state of the same level doesn't start the gold animation
  // again.
  const bool isNewLevel = std::exchange(_level, now.level) != now.level;
  if (isNewLevel && now.IsGolden(now.level)) _gold = Run(ShowGoldLevel());
  if (now.needPurchase) Play(ShowLostGame());
}

void MiniGameEventWindow::TapCard(const MiniGameEventWindowCard& card) {
  // While something plays, a tap only shortens the waits and picks nothing.
  if (IsPlaying() || _gold.IsRunning()) return Hurry();
  if (!card.IsOpen()) Play(PickCard(cardContainer->NumberOf(card)));
}

Task<> MiniGameEventWindow::PickCard(int card) {
  closeBtn->SetActive(false);
  const auto reply = co_await TheEvent().Do("chooseItem", {{"id", card}});
  // Read once after the reply and used to the end, as the steps below span several waits in which
  // the event can move on.
  const State now = TheEvent().GetState();
  if (!reply || !now) co_return;
  if (!now->choiceResult) co_return framework::Log::Error("[MiniGameEventWindow] A card without a result");
  const MiniGameEventChoiceResult& result = *now->choiceResult;
  const ui::GivenRewards won(now->HasWon() ? SortRewards(now->rewards) : ui::Rewards());
  // Runs however the coroutine ends, also after a loss, when there is nothing in won.
  const Finally arrive([won] { won.Arrive(); });
  co_await cardContainer->ShowSelectedCard(card, result.reward);
  if (result.reward.end) co_return co_await Lose();
  co_await rewardContainer->AddNewReward(&cardContainer->GetCard(card), result.reward, now->rewards);
  AudioPlayer::PlayOneShot(cardFlipSound);
  co_await cardContainer->ShowCouldBeCards(result.couldBe);
  // Cleared here, so that taps made while the cards turned don't cut this wait short.
  _isInHurry = false;
  co_await UntilOrAfter(waitAfterCardsOpen, [this] { return _isInHurry; });
  if (now->HasWon()) co_return co_await Win(won);
  co_await cardContainer->FlyAwayCards();
}

Task<> MiniGameEventWindow::ShowGoldLevel() {
  _isInHurry = false;
  AudioPlayer::PlayOneShot(goldLevelSound);
  goldLevelAnim->SetActive(true);
  co_await UntilOrAfter(goldLevelAnimLength, [this] { return _isInHurry; });
  goldLevelAnim->SetActive(false);
}

// --- How it ends

Task<> MiniGameEventWindow::Win(ui::GivenRewards rewards) {
  co_await MiniGameEventWinWindow::ShowAsync(rewards);
  // With games left the window stays for the next one.
  if (TheEvent().Running() && Now().GamesCount() == 0) co_await Leave();
}

// Whoever comes back sees first what has happened.
Task<> MiniGameEventWindow::ShowLostGame() {
  co_await Seconds(waitAfterCardsOpen);
  // Checked again after the wait, in which the event may have ended or the purchase come through.
  if (TheEvent().Running() && Now().needPurchase) co_await Lose();
}

// The player goes on for money, or gives up. Whoever does neither leaves, and is asked again the next time.
Task<> MiniGameEventWindow::Lose() {
  const Answer answer;
  MiniGameEventLoseWindow::Open(answer.Success());
  co_await answer;
  if (TheEvent().Running() && Now().needPurchase) co_await Leave();
}

Task<> MiniGameEventWindow::Collect() {
  if (!co_await MiniGameEventEndConfirmWindow::Ask() || !TheEvent().Running()) co_return;
  const bool isCollected = co_await TheEvent().Collect(collectBtn, Now().RewardsToCollect());
  if (isCollected && TheEvent().Running() && Now().GamesCount() == 0) co_await Leave();
}

void MiniGameEventWindow::OnEventOver() { Play(EndEvent()); }

// The server gives what the player hasn't collected.
Task<> MiniGameEventWindow::EndEvent() {
  // Without a state seen there is nothing to give, so the window just leaves.
  if (!_last) co_return co_await Leave();
  const ui::GivenRewards rewards(_last->RewardsToCollect());
  // Set up before the message, so the rewards arrive even if one of the waits below is cut off.
  const Finally arrive([rewards] { rewards.Arrive(); });
  const Answer<int> answer;
  ui::MessageBox::Show(
      {"", Locale::GetText("PrT_timer_end_message"), {Locale::GetText("ok")}, answer.Success(), true, false});
  co_await answer;
  if (!rewards.All().empty()) co_await MiniGameEventEndedWindow::ShowAsync(rewards);
  co_await Leave();
}

bool MiniGameEventWindow::TryClose() {
  if (tutorial->Owner().IsActive())
    tutorial->Close();
  else if (closeBtn->IsActive())
    Close();
  // True even when nothing closes, as in the middle of a free game, when the close button is
  // hidden.
  return true;
}

}  // namespace events::card_pick
