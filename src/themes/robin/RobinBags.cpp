/*
 * Keeps the coins of each bag by its place on the reel strip, so that icons can look up their
 * number while the reels still turn. A spin's start begins a wait for the reply; ApplyState then
 * rebuilds the map and raises OnChange, upon which enabled icons ask GetReward again. TryParse
 * applies the same data once more and queues the flight of coins.
 */
#include "RobinBags.h"

#include "app/slot/Actions.h"
#include "app/slot/SlotConfiguration.h"
#include "engine/World.h"
#include "framework/texts/Locale.h"
#include "framework/texts/LocaleExtension.h"
#include "ui/flights/ResourcesAnimationManager.h"

namespace themes::robin {

REGISTER(RobinBagsExtraParser)
REGISTER(RobinBagIcon)

constexpr auto field = "robin.bags";

void RobinBagsExtraParser::ApplyState(const app::SpinInfo& info) {
  if (!app::ExtraContainerExtension::ContainsField(info.spin.get(), field)) return;
  const auto& map = dynamic_cast<const app::SlotMap&>(*info.spin);
  const auto& rules = *info.machine->Configuration();
  // Free spins may have strips of other lengths, and PlaceOf wraps by these, so the lengths are
  // filled in before any bag gets its key.
  const auto& strips = *(info.machine->IsFreeSpin() ? rules.reelsFreeSpin : rules.reels);
  _stripLengths.clear();
  for (int reel = 0; reel < strips.Count(); ++reel) _stripLengths.push_back(strips.GetReel(reel)->Count());
  _bags.clear();
  for (const auto& bag : info.spin->extra.GetArray(field).AsObjects()) {
    const app::ItemLocation cell(bag.GetIntArray("point"));
    if (cell.reelNumber < 0 || cell.reelNumber >= map.ReelCount()) continue;
    // The reply names a cell in the window, while icons know their place on the strip. With the
    // reel at index 29 of 30 and windowPos 2, the key is 31 % 30 = 1.
    _bags[PlaceOf(cell.reelNumber, map.GetIndexOnReel(cell.reelNumber) + cell.windowPos)] = {
        cell, bag.GetInt64("reward")};
  }
  GetWorld().Raise(OnChange);
}

// Strips go round.
RobinBagsExtraParser::Place RobinBagsExtraParser::PlaceOf(int reel, int indexOnReel) const {
  const int length = size_t(reel) < _stripLengths.size() ? _stripLengths[size_t(reel)] : 0;
  // In C++ a remainder keeps the sign: -1 % 30 is -1, and adding 30 gives 29. The second remainder
  // brings 5 + 30 back to 5. Without a known length the index stays as it is.
  return {reel, length > 0 ? (indexOnReel % length + length) % length : indexOnReel};
}

int64_t RobinBagsExtraParser::GetReward(int reel, int indexOnReel) const {
  const auto bag = _bags.find(PlaceOf(reel, indexOnReel));
  return bag == _bags.end() ? 0 : bag->second.reward;
}

bool RobinBagsExtraParser::OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext&) {
  // A wait left over from the spin before could otherwise put its bags over the new ones.
  _waiting.Stop();
  _waiting = Run(ApplyOnceArrived(info));
  return false;
}

// Takes the info by value, because the caller's reference may be gone when the wait ends. The spin
// in it is replaced by the one that has arrived.
engine::Task<> RobinBagsExtraParser::ApplyOnceArrived(app::SpinInfo info) {
  co_await engine::Until([&] { return info.parameters->DataAreArrived(); });
  info.spin = info.parameters->Spin();
  ApplyState(info);
}

bool RobinBagsExtraParser::TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) {
  if (!app::ExtraContainerExtension::ContainsField(info.spin.get(), field)) return false;
  ApplyState(info);
  context.AppendAction(std::make_shared<app::CoroutineAction>(
      [this, machine = info.machine] { return FlyCoins(machine); }, this));
  return true;
}

engine::Task<> RobinBagsExtraParser::FlyCoins(engine::Ref<app::ISlotMachine> machine) {
  // Shared with the callbacks, so the counter outlives this coroutine if that is stopped early.
  // Without bags it is 0 and the wait ends at once.
  const auto flying = std::make_shared<int>(0);
  for (const auto& [place, bag] : _bags) {
    ++*flying;
    ui::ResourcesAnimationManager::PlayAnimation(
        ui::ESlotResources::WinInSlot, machine->GetItem(bag.cell)->GameObject(), [flying] { --*flying; });
  }
  co_await engine::Until([flying] { return *flying < 1; });
}

void RobinBagIcon::SetPosition(int reelNumber, int indexOnReel, int) {
  _reel = reelNumber;
  _indexOnReel = indexOnReel;
  UpdateReward();
}

void RobinBagIcon::OnEnable() {
  if (bags) _connection = bags->OnChange.Connect([this] { UpdateReward(); });
  // Changes raised while the icon was disabled have passed it by, so it asks anew.
  UpdateReward();
}

void RobinBagIcon::UpdateReward() {
  const int64_t reward = bags ? bags->GetReward(_reel, _indexOnReel) : 0;
  plate->SetActive(reward != 0);
  rewardLabel->SetText(reward == 0 ? ""
                                   : framework::LocaleExtension::GetNumberToTextWithLetters(
                                         framework::Locale::CurrentLocale(), reward));
}

}  // namespace themes::robin
