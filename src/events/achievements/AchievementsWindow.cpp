/*
 * Shows the achievements as tabs and cards, and runs the claim of a reward. Fill sets everything
 * up and subscribes to state changes; choosing a tab rebuilds the cards, while Update refreshes
 * values in place. Claim marks the id in _claimed, waits for the answer, flies the stars to the
 * puck on success and then calls Update. While an id is marked, state changes don't redraw the
 * window, which lets the stars fly before the panel climbs.
 */
#include "AchievementsWindow.h"

#include <algorithm>
#include <limits>
#include <tuple>

#include "UserAchievements.h"
#include "app/player/User.h"
#include "engine/Answer.h"
#include "engine/motion/Tween.h"
#include "events/kit/EventWindow.h"
#include "framework/analytics/TrackGameEvent.h"
#include "ui/windows/TutorialWindow.h"

namespace events::achievements {

REGISTER_EVENT_WINDOW(AchievementsWindow, "", AchievementsWindow::Show())

using namespace engine;

// In the lobby's order.
static int PlaceOf(const std::string& slot) {
  // Slots without a known place, or all of them while the user's slots aren't there yet, share the
  // last place and keep their order under the stable sorts.
  constexpr int last = std::numeric_limits<int>::max();
  return app::User::UserSlotsInited() ? app::User::Slots().GetSlotPosition(slot, last) : last;
}

void AchievementsWindow::Fill(const ui::Nothing&) {
  framework::TrackGameEvent::LogShowScreen("Achievements");
  UserAchievements& achievements = UserAchievements::Current();
  if (!achievements.GetState()) return Close();
  _change = achievements.OnStateChanged.Connect([this](const auto&) {
    if (_claimed.empty()) Update();
  });
  _claimed.clear();
  _tab = 0;
  ReadTabs();
  tabs->ShowTiles(int(_tabs.size()), [this](SceneObject& tab, int index) { ShowTab(tab, size_t(index)); });
  starsProgressPanel->ShowData(achievements.Now().hourlyBonus);
  ShowCards();
  ui::TutorialWindow::TryShowOneTime(type);
}

// Ends the subscription, whose callback uses this window.
void AchievementsWindow::OnClosed() { _change = {}; }

// --- Tabs

void AchievementsWindow::ReadTabs() {
  // Stars that one achievement can bring: 4 achievements give a tab a count of 12.
  constexpr int levels = 3;
  const UserAchievements& achievements = UserAchievements::Current();
  const auto& state = achievements.Now();
  _tabs = {{.slot = "",
            .progress = state.GetAllAchievementsProgress(),
            .count = state.GetAllAchievementsCount() * levels,
            .ready = achievements.CountToClaim()}};
  for (const std::string& slot : state.GetSlotsWithAchievements())
    _tabs.push_back({.slot = slot,
                     .progress = state.GetReadyAchievementsCountForSlot(slot),
                     .count = int(state.GetAchievementsForSlot(slot).size()) * levels,
                     .ready = achievements.CountToClaim(slot)});
  // Starts at the second tab so that the one for all slots stays first.
  std::ranges::stable_sort(_tabs.begin() + 1, _tabs.end(), {},
                           [](const AchievementTabSlotData& tab) { return PlaceOf(tab.slot); });
}

void AchievementsWindow::ShowTab(SceneObject& tab, size_t index) {
  const auto view = tab.Get<AchievementTabSlot>();
  view->SetData(_tabs.at(index), index == _tab);
  view->onOpen = [this, index] {
    if (std::exchange(_tab, index) == index) return;
    tabs->Refresh();
    ShowCards();
  };
}

// --- Cards

// First what can be taken, then what is nearest; what is done comes last.
void AchievementsWindow::ShowCards() {
  _achievements = UserAchievements::Current().Now().GetAchievementsForSlot(_tabs.at(_tab).slot);
  // false sorts before true, and the part is negated so that 1 comes before 0.5.
  std::ranges::stable_sort(_achievements, {}, [](const AchievementData& achievement) {
    return std::tuple(achievement.IsDone(), -achievement.Part(), PlaceOf(achievement.slot));
  });
  cards->ShowTiles(int(_achievements.size()),
                   [this](SceneObject& card, int index) { ShowCard(card, _achievements.at(size_t(index))); });
}

void AchievementsWindow::ShowCard(SceneObject& card, const AchievementData& achievement) {
  const auto view = card.Get<AchievementWindowSlot>();
  view->ShowData(achievement);
  // Must follow ShowData, which shows the button for any ready achievement; this also hides it
  // while a claim is under way or not possible.
  view->claimRoot->SetActive(UserAchievements::Current().CanClaim(achievement) &&
                             !_claimed.contains(achievement.id));
  // Captures a copy, since the list that the achievement comes from is replaced when the tab
  // changes.
  view->onClaim = [this, achievement, view] { Run(Claim(achievement, view)); };
}

// Each card stays where the player sees it.
void AchievementsWindow::Update() {
  // Values are replaced by id without a new sort, and an achievement that the state no longer has
  // keeps its old ones.
  const auto& state = UserAchievements::Current().Now();
  for (AchievementData& achievement : _achievements)
    if (const auto now = state.GetAchievementById(achievement.id)) achievement = *now;
  ReadTabs();
  tabs->Refresh();
  cards->Refresh();
  starsProgressPanel->RunTo(state.hourlyBonus);
}

Task<> AchievementsWindow::Claim(AchievementData achievement, Ref<AchievementWindowSlot> card) {
  if (!_claimed.insert(achievement.id).second) co_return;
  const Answer<bool> answer;
  const Vector2 from = card->icon->Owner().transform.WorldPosition().Flat();
  card->claimRoot->SetActive(false);
  UserAchievements::Current().Claim(achievement, *card->claimRoot, answer.Success());
  if ((co_await answer).value_or(false)) co_await FlyStars(achievement.level, from);
  // Unmarked before Update, or ShowCard would keep the button hidden even after a failed claim.
  _claimed.erase(achievement.id);
  Update();
}

// Three stars start at about 0, 0.12 and 0.24 seconds, and the last lands at about 0.84. Waiting
// for the last is enough, as all fly equally long.
Task<> AchievementsWindow::FlyStars(int count, Vector2 from) {
  constexpr double seconds = 0.6, apart = 0.12;
  const Vector2 to = starsProgressPanel->puck->transform.WorldPosition().Flat();
  Tween last;
  for (int i = 0; i < count; ++i) {
    SceneObject& star = flyingStar->Clone(Owner());
    star.transform.SetWorldPosition(Vector3(from, star.transform.WorldPosition().z));
    star.SetActive(true);
    const Vector2 bend((from.x + to.x) / 2, std::max(from.y, to.y) + 1.5f);
    last = Tween::MoveAlong(star, {bend, to}, seconds, Tween::Space::World);
    // Runs both on a normal end and when the flight is cut short, so that no clone stays behind;
    // the Ref is checked in case the star is already gone.
    const auto land = [star = Ref<SceneObject>(&star)] {
      if (star) star->Destroy();
    };
    last.OnEnd(land).OnCutShort(land);
    co_await Seconds(apart);
  }
  co_await last;
}

}  // namespace events::achievements
