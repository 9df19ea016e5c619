/*
 * Puts achievement data on the window's cards, tabs and star panel. Cards and tabs are redrawn
 * whole from the data passed in and keep none of it. The star panel does keep its bonus and the
 * number of stars shown, because RunTo animates from there: Climb is a coroutine that adds one
 * star at a time until it reaches the latest bonus, and Show draws each step.
 */
#include "AchievementsViews.h"

#include "app/slot_list/SlotGameSlotsInfo.h"
#include "engine/SceneObject.h"
#include "ui/flights/ResourcesAnimationManager.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/texts/Number.h"
#include "ui/texts/Progress.h"
#include "ui/texts/TextRunnerExtension.h"

namespace events::achievements {

REGISTER(AchievementWindowSlot)
REGISTER(AchievementTabSlot)
REGISTER(AchievementWindowStarsProgressPanel)

using namespace engine;
using ui::Number;
using ui::ShortNumber;
using ui::ShortProgress;

// False also for an unknown slot; callers then hide the poster's object.
static bool ShowPoster(SpriteRenderer& poster, const std::string& slot) {
  const app::SlotInfo* info = app::SlotGameSlotsInfo::Current().GetInfo(slot);
  return info && poster.ShowNamed(info->iconName);
}

void AchievementWindowSlot::ShowData(const AchievementData& achievement) {
  titleLabel->SetText(achievement.title);
  slotNameLabel->SetText(achievement.SlotName());
  std::string lines;
  for (const std::string& line : achievement.description) lines += (lines.empty() ? "" : "\n") + line;
  description->SetText(lines);
  reward->SetText(Number(achievement.rewardInCoins));
  hourlyRewardIncrement->SetText("+" + Number(achievement.rewardInHourlyBonus));
  starsCountLabel->SetText("×" + std::to_string(achievement.level));
  icon->ShowNamed(achievement.Picture());
  poster->Owner().SetActive(ShowPoster(*poster, achievement.slot));
  // At level 2 one star is lit, and two once that level is finished and claimed.
  for (size_t i = 0; i < stars.size(); ++i) stars[i]->SetActive(int(i) < achievement.Stars());

  doneRoot->SetActive(achievement.IsDone());
  claimRoot->SetActive(achievement.IsReady());
  progressRoot->SetActive(!achievement.isFinished);
  progressBar->SetValue(float(achievement.Part()));
  progressLabel->SetText(ShortProgress(achievement.progress, achievement.objectiveCount) + " / " +
                         ShortNumber(achievement.objectiveCount));
}

void AchievementTabSlot::SetData(const AchievementTabSlotData& data, bool isSelected) {
  const bool isOfSlot = !data.slot.empty();
  poster->Owner().SetActive(isOfSlot && ShowPoster(*poster, data.slot));
  allRoot->SetActive(!isOfSlot);
  selectedRoot->SetActive(isSelected);
  doneRoot->SetActive(data.progress == data.count);
  progressLabel->SetText(std::to_string(data.progress) + "/" + std::to_string(data.count));
  readyRoot->SetActive(data.ready > 0);
  readyLabel->SetText(std::to_string(data.ready));
}

// --- The high striker

static int64_t StarsOf(const IAchievementsHourlyBonusConfiguration& bonus) {
  // Counts full rounds too, so that totals can be compared across a ring of the bell: level 2 with
  // 3 of 5 stars is 13.
  return int64_t(bonus.level) * bonus.starsGoal + bonus.starsProgress;
}

void AchievementWindowStarsProgressPanel::ShowData(const IAchievementsHourlyBonusConfiguration& bonus) {
  // A climb still running would go on drawing over what is set here.
  _climbing.Stop();
  _bonus = bonus;
  _stars = StarsOf(bonus);
  Show(float(bonus.starsProgress));
  rewardLabel->SetValue(Number(bonus.nextHourlyBonus));
}

void AchievementWindowStarsProgressPanel::RunTo(const IAchievementsHourlyBonusConfiguration& bonus) {
  // Only a higher total with the same goal can be climbed; anything else, the first call included,
  // is shown at once.
  if (!_bonus || _bonus->starsGoal != bonus.starsGoal || _stars >= StarsOf(bonus)) return ShowData(bonus);
  _bonus = bonus;
  // A climb under way compares with _bonus again before each star, so it picks up the new target
  // and needs no second task.
  if (!_climbing.IsRunning()) _climbing = Run(Climb());
}

// Needs _bonus to be set. The label cuts fractions off, so on the way from 3 to 4 it says 3 until
// the puck arrives.
void AchievementWindowStarsProgressPanel::Show(float stars) {
  const float part = _bonus->starsGoal > 0 ? std::min(stars / float(_bonus->starsGoal), 1.f) : 0;
  starsProgress->SetValue(part);
  puck->transform.SetPosition(Vector2(puck->transform.Position().x, std::lerp(puckLow, puckHigh, part)));
  starsProgressLabel->SetText(std::to_string(int(stars)) + "/" + std::to_string(_bonus->starsGoal));
}

// With a goal of 5, going from 13 to 16 stars moves the puck from 3 to 4 and from 4 to 5. That
// makes 15, a multiple of 5, so the bell rings and the puck falls to 0 before it climbs to 1.
Task<> AchievementWindowStarsProgressPanel::Climb() {
  constexpr double aStar = 0.25, bell = 0.9, fall = 0.4;
  const auto move = [this](float from, float to, double seconds) {
    return Tween::Run(*this, seconds, [=, this](float part) { Show(std::lerp(from, to, part)); });
  };
  while (_stars < StarsOf(*_bonus)) {
    const int64_t before = _stars % _bonus->starsGoal;
    ui::AudioPlayer::PlayOneShot(starSound);
    co_await move(float(before), float(before + 1), aStar);
    if (++_stars % _bonus->starsGoal != 0) continue;
    ui::AudioPlayer::PlayOneShot(bellSound);
    animator->SetTrigger("hourlyBonusGet");
    ui::TextRunnerExtension::Animate(rewardLabel, _bonus->currentHourlyBonus, _bonus->nextHourlyBonus);
    co_await Seconds(bell);
    ui::ResourcesAnimationManager::PlayAnimation(ui::ESlotResources::Bonus, rewardLabel->Owner());
    co_await move(float(_bonus->starsGoal), 0, fall);
  }
}

}  // namespace events::achievements
