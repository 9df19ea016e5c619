/*
 * Builds a wheel of cabins and shows a spin from its start to the winners. StartSpin sets the
 * wheel turning with no end of its own; SetWinSectors gives it the target, slows it down and, once
 * it stands, darkens the losers and opens the winners. The list of active sectors decides which
 * arms are locked. OnLateUpdate swings the cabins by the wheel's speed.
 */
#include "WOFMainView.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numbers>

#include "app/accounts/ISocialNetworkManager.h"
#include "engine/World.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/texts/ShortNumber.h"
#include "ui/texts/TextRunnerExtension.h"

namespace events::wheel_of_fortune {

using namespace engine;

REGISTER(WOFSector)
REGISTER(WOFWinSector)
REGISTER(WOFMainView)

void WOFSector::UpdateData(int64_t coins) {
  // The first value counts as its own predecessor and is set at once; a later change, say from 500
  // to 800, runs up.
  const int64_t before = std::exchange(_coins, coins).value_or(coins);
  if (before == coins)
    mainLabel->SetText(ui::ShortNumber(coins));
  else
    ui::TextRunnerExtension::AnimateWithLetters(&ui::TextRunner::AttachTo(*this, mainLabel), before, coins);
  Unlock();
}

void WOFWinSector::UpdateView(bool isLocked, bool canUnlock) {
  _isLocked = isLocked;
  // An arm that is locked and can't be unlocked shows neither set of views.
  for (const auto& view : lockedView) view->SetActive(isLocked && canUnlock);
  for (const auto& view : unlockedView) view->SetActive(!isLocked);
}
void WOFWinSector::PlayWinAnimation() {
  if (!_isLocked) Run(ShowWin());
}
Task<> WOFWinSector::ShowWin() {
  winAnimationObj->SetActive(true);
  co_await Seconds(winAnimLength);
  winAnimationObj->SetActive(false);
}

// Clockwise from the top.
void WOFMainView::MakeSectors(size_t count) {
  // Cabins are kept while their number stays, and with them the old coins from which UpdateData
  // runs.
  if (_sectors.size() == count) return;
  for (const auto& sector : _sectors) sector->Owner().Destroy();
  _sectors.clear();
  for (size_t i = 0; i < count; ++i) {
    // The second of four gets a quarter turn: sine 1 and cosine 0 put it at the right, and a fixed
    // cabin is turned by -90 degrees.
    const float angle = 2 * std::numbers::pi_v<float> * float(i) / float(count);
    SceneObject& cabin = sectorPrefab->Clone(wheelRotator->Owner());
    cabin.transform.SetPosition(Vector2{std::sin(angle), std::cos(angle)} * radius);
    if (areCabinsFixed) cabin.transform.SetAngle(-360 * float(i) / float(count));
    _sectors.push_back(cabin.Get<WOFSector>());
  }
  wheelRotator->SetSectors(count);
}

void WOFMainView::ShowArms(const std::vector<int>& activeSectors) {
  coinsSector->UpdateView(!IsActive(activeSectors, Arm::Payments));
  friendsSector->UpdateView(!IsActive(activeSectors, Arm::Social),
                            app::ServiceProvider::socialNetworkManager->CanManuallyLogIn());
}

void WOFMainView::Show(const std::vector<Cabin>& cabins, const std::vector<int>& activeSectors) {
  MakeSectors(cabins.size());
  for (size_t i = 0; i < _sectors.size(); ++i) {
    _sectors[i]->UpdateData(cabins[i].coins);
    if (!roofs.empty()) _sectors[i]->roof->color = roofs[size_t(cabins[i].color) % roofs.size()];
  }
  ShowArms(activeSectors);
}

// The colours come by turns.
void WOFMainView::UpdateData(const app::IWOFConfiguration& config) {
  std::vector<Cabin> cabins;
  for (const int coins : config.sectors) cabins.push_back({.coins = coins, .color = int(cabins.size())});
  Show(cabins, config.activeSectors);
}

void WOFMainView::StartSpin() {
  for (const auto& sector : _sectors) sector->Unlock();
  // Without a finite time the turn lasts until Slowdown; the real target comes with SetWinSectors.
  wheelRotator->rotationTime = std::numeric_limits<float>::infinity();
  wheelRotator->BeginRotateToSector(0);
}

Task<> WOFMainView::StopSpin() {
  wheelRotator->Slowdown();
  co_await Until([this] { return !IsTurning(); });
}

Task<> WOFMainView::SetWinSectors(std::shared_ptr<IWOFMakeSpinResult> result) {
  const std::vector<int>& winners = result->sectors;
  // With the Payments arm active, the wheel is aimed by the second winner, so there must be two.
  const size_t mainArm = IsActive(result->activeSectors, Arm::Payments) ? 1 : 0;
  const auto isOnWheel = [this](int sector) { return sector >= 0 && size_t(sector) < _sectors.size(); };
  if (winners.size() > 3 || mainArm >= winners.size() || !std::ranges::all_of(winners, isOnWheel))
    throw framework::ArgumentError("Wrong win sectors count", "winSectors");
  ShowArms(result->activeSectors);
  // Set before the slowdown. With 12 sectors, winner 3 means 90 degrees.
  wheelRotator->SetTargetAngle(360.f / float(_sectors.size()) * float(winners[mainArm]));
  co_await StopSpin();
  co_await TurnOffLosers(winners, winners[mainArm]);
  ui::AudioPlayer::PlayOneShot(openSound);
  for (const int winner : winners) _sectors[size_t(winner)]->Open();
  // A locked arm ignores this, so all three can be asked.
  for (const auto& arm : {defaultSector, coinsSector, friendsSector}) arm->PlayWinAnimation();
}

Task<> WOFMainView::TurnOffLosers(std::vector<int> winners, int first) {
  constexpr double apart = 0.08;
  for (size_t i = 1; i < _sectors.size(); ++i) {
    // Goes round from the neighbour of the first winner: with 8 sectors and first 6, it takes 7,
    // 0, 1 and so on.
    const size_t sector = (size_t(first) + i) % _sectors.size();
    if (std::ranges::count(winners, int(sector))) continue;
    _sectors[sector]->Lock();
    ui::AudioPlayer::PlayOneShot(lightSound);
    co_await Seconds(apart);
  }
}

// The cabins lag behind the wheel, and swing on when it stands.
void WOFMainView::OnLateUpdate() {
  if (areCabinsFixed) return;
  constexpr float lag = 0.06f, stiffness = 60, damping = 4, longestFrame = 0.05f;
  const float angle = wheelRotator->Owner().transform.Angle();
  // A long frame is cut short, or the spring below could overshoot; a frame of no length would
  // divide by zero.
  const float passed = std::min(float(GetWorld().Now().delta), longestFrame);
  if (passed <= 0) return;
  // The remainder takes the short way round: from 359 to 1 is 2 degrees, not -358.
  const float speed = std::remainder(angle - std::exchange(_lastAngle, angle), 360.f) / passed;
  // At 100 degrees a second the cabins settle at -6; from 400 on they stay at the limit of 24.
  const float rest = std::clamp(-speed * lag, -24.f, 24.f);
  _swaySpeed += ((rest - _sway) * stiffness - _swaySpeed * damping) * passed;
  _sway += _swaySpeed * passed;
  // Taking off the wheel's angle keeps the cabins upright, so only the sway is seen.
  for (const auto& sector : _sectors) sector->Owner().transform.SetAngle(_sway - angle);
}

}  // namespace events::wheel_of_fortune
