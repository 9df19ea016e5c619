/*
 * Writes the worth of coins on the icons of the reels and hands the jackpot table to its panel.
 * OnSpinStart clears the old numbers, TryParse queues ShowCoins for the new result, and ApplyState
 * calls the same method directly for a state that is restored.
 */
#include "LuckyChilliCoinsSpinParser.h"

#include "LuckyChilliBonusIcon.h"
#include "app/slot/Actions.h"
#include "framework/log/Log.h"

namespace themes::luckychilli {

REGISTER(LuckyChilliCoinsSpinParser)
REGISTER(LuckyChilliReelEventListener)

using app::ExtraContainerExtension::ContainsField;

// Also those that will come by.
bool LuckyChilliCoinsSpinParser::OnSpinStart(const app::SpinInfo&, app::IExtraSpinActionsContext&) {
  for (const auto& coin : Owner().Scene()->FindAll<LuckyChilliBonusIcon>(engine::SceneObject::Among::All))
    coin->HideCoins();
  return false;
}

bool LuckyChilliCoinsSpinParser::TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) {
  const auto coins = LuckyChilliCoins::Parse(info.spin->extra);
  if (!coins) return false;
  // The numbers are written when the action runs, not now. IfAlive drops the call if this
  // component has gone by then, and machine and coins are captured as copies because info is only
  // a reference.
  context.AppendAction(std::make_shared<app::AnonymousAction>(
      engine::IfAlive(this, [machine = info.machine, coins] { ShowCoins(*machine, *coins); })));
  return true;
}

void LuckyChilliCoinsSpinParser::ApplyConfig(const app::SpinInfo& info) {
  constexpr auto field = "jackpot_mults";
  if (!ContainsField(info.spin.get(), field)) return;
  std::vector<LuckyChilliJackpotPanel::Jackpot> jackpots;
  const auto pairs = info.spin->extra.GetArray(field);
  for (int i = 0; i < pairs.Count(); ++i) {
    // A pair is count, then multiplier: [3, 50] makes three crowns pay 50 times the bet. The order
    // is passed on as it comes, and the panel needs the smallest first.
    const auto pair = pairs.GetArray(i);
    jackpots.push_back({pair.GetInt(0), pair.GetInt(1)});
  }
  panel->SetMultipliers(std::move(jackpots));
}

// Who has left in the middle of the bonus game: its field has more coins than the reels.
void LuckyChilliCoinsSpinParser::ApplyState(const app::SpinInfo& info) {
  auto coins = LuckyChilliCoins::Parse(info.spin->extra);
  if (!coins) return;
  // Entries whose cell shows another icon go first, or ShowCoins could log an error for them.
  std::erase_if(coins->all, [&](const LuckyChilliCoins::Coin& coin) {
    return info.machine->GetItem(coin.location)->ItemId() != BONUS_ICON_ID;
  });
  ShowCoins(*info.machine, *coins);
}

void LuckyChilliCoinsSpinParser::ShowCoins(const app::ISlotMachine& machine, const LuckyChilliCoins& coins) {
  for (const auto& [location, iconId, value] : coins.all) {
    if (iconId != BONUS_ICON_ID) continue;
    if (const auto coin = machine.GetItem(location)->GameObject().Get<LuckyChilliBonusIcon>())
      coin->ShowCoins(value);
    else
      framework::Log::Error("[ShowCoinsAction] icon on location {0} is not bonus", location.ToString());
  }
}

void LuckyChilliReelEventListener::OnReelStop(const std::shared_ptr<app::ISlotMachineSpinParameters>&,
                                              slot_machine::IReelWindowVisual& visual) {
  // Column 0 is read whichever reel has stopped.
  for (int row = 0; row < visual.GetWindow(0).WindowSize(); ++row)
    if (const auto coin = visual.GetItem(0, row)->GameObject().Get<LuckyChilliBonusIcon>())
      coin->PlayAppearAnimation();
}

}  // namespace themes::luckychilli
