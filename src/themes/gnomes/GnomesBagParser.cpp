/*
 * Lets bags burst into coins when a respin starts. TryParse only remembers the topmost bag of each
 * reel, OnStartRespin makes one action in which they burst together, and OnEndAllRespins forgets
 * them. Burst opens a bag, drops it down its reel with Fall and starts ShowCoins for the cells on
 * its way. The listener at the end plays a sound when a reel stops with a closed bag.
 */
#include "GnomesBagParser.h"

#include <algorithm>

#include "app/slot/Actions.h"
#include "app/slot/SpinAnimationAtOnce.h"
#include "engine/Finally.h"
#include "engine/motion/Tween.h"
#include "slot_machine/icons/BaseReelItem.h"
#include "slot_machine/machine/SlotMachineExtension.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::gnomes {

REGISTER(GnomesBagParser)
REGISTER(GnomesStopReelListener)

using app::ItemLocation;
namespace Cells = slot_machine::SlotMachineExtension;

namespace {

// The icons of a bag's life.
enum BagIcon { Closed = 0, Open = 10, Falling = 20, CoinsAppearing = 30, Coins = 40 };

}  // namespace

// One bag per reel is enough, since its fall covers the cells below. From (1,2), (1,0) and (3,1),
// given as reel and row, (1,0) and (3,1) remain; a duplicate replaces its equal.
std::vector<ItemLocation> GnomesBagParser::FindTopBags(const std::vector<ItemLocation>& bags) {
  std::vector<ItemLocation> top;
  for (const auto& bag : bags) {
    const auto other = std::ranges::find(top, bag.reelNumber, &ItemLocation::reelNumber);
    if (other != top.end() && other->windowPos < bag.windowPos) continue;
    if (other != top.end()) top.erase(other);
    top.push_back(bag);
  }
  return top;
}

bool GnomesBagParser::TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext&) {
  constexpr auto field = "bags";
  // Without the field the bags remembered earlier stay as they are.
  if (app::ExtraContainerExtension::ContainsField(info.spin.get(), field))
    _bags = FindTopBags(app::ExtraSpinActionsParserExtension::GetLocations(info.spin->extra.GetArray(field)));
  // No action is added here; the bags wait in _bags for OnStartRespin.
  return false;
}

bool GnomesBagParser::OnStartRespin(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) {
  if (_bags.empty()) return false;
  // Bags on different reels burst side by side, and the action holds its own copy of each
  // location.
  const auto all = std::make_shared<app::SpinAnimationAtOnce>();
  for (const auto& bag : _bags)
    all->Add(std::make_shared<app::CoroutineAction>(
        [=, this, machine = info.machine] { return Burst(machine, bag); }, this));
  context.AppendAction(all);
  return true;
}

bool GnomesBagParser::OnEndAllRespins(const app::SpinInfo&, app::IExtraSpinActionsContext&) {
  _bags.clear();
  return false;
}

engine::Task<> GnomesBagParser::Burst(Machine machine, ItemLocation bag) {
  const int rows = Cells::GetReelHeight(*machine, bag.reelNumber);
  slot_machine::ReelItemExtension::PlayAnimation(*Cells::ReplaceItem(*machine, bag, Open));
  // ShowCoins takes coinsAppearAnimLength after its delay, so starting that much earlier puts the
  // final coins on the bag's cell at waitAndChangeOpenBagOnCoinsTime.
  std::vector<engine::TaskHandle> coins{
      Run(ShowCoins(machine, bag, waitAndChangeOpenBagOnCoinsTime - coinsAppearAnimLength))};
  co_await engine::Seconds(waitBeforeBagFlyTime);
  // The delays follow the falling bag. With 3 rows, animLength 0.6 and a bag on row 0, rows 1 and
  // 2 get 0.2 and 0.4 seconds, plus coinsCreateDelay. A bag on the last row has no cells below.
  for (int row = bag.windowPos + 1; row < rows; ++row)
    coins.push_back(Run(ShowCoins(machine, {bag.reelNumber, row},
                                  animLength * float(row - bag.windowPos) / float(rows) + coinsCreateDelay)));
  co_await Run(Fall(machine, bag, rows));
  for (const auto& cell : coins) co_await cell;
}

engine::Task<> GnomesBagParser::Fall(Machine machine, ItemLocation bag, int rows) {
  const auto falling = Cells::CreateItem(*machine, bag, Falling);
  // Removes the falling icon however the coroutine ends. It was created in addition to the cell's
  // icon, so replacing that one would not take it away.
  const engine::Finally remove([=] {
    if (machine && falling) Cells::DisposeItem(*machine, bag, falling);
  });
  engine::SceneObject& object = falling->GameObject();
  object.transform.Move({0, 0, -1});  // before the icons that it passes
  const auto& layout = Cells::GetReels(*machine).at(size_t(bag.reelNumber))->Layout();
  // Row number rows lies one below the last, so the bag leaves the window. From row 1 of 3 it
  // passes two rows in two thirds of animLength; the speed has to be even, as the coins are timed
  // by it.
  co_await engine::Tween::MoveY(object, layout.CalcLocalPosition(rows).y,
                                animLength * float(rows - bag.windowPos) / float(rows))
      .SetEase(engine::Ease::Linear);
}

engine::Task<> GnomesBagParser::ShowCoins(Machine machine, ItemLocation cell, double delay) {
  co_await engine::Seconds(delay);
  // ReplaceItem returns the new icon, and the animation must play on that one.
  slot_machine::ReelItemExtension::PlayAnimation(*Cells::ReplaceItem(*machine, cell, CoinsAppearing));
  co_await engine::Seconds(coinsAppearAnimLength);
  Cells::ReplaceItem(*machine, cell, Coins);
}

void GnomesStopReelListener::OnReelStop(const std::shared_ptr<app::ISlotMachineSpinParameters>& parameters,
                                        slot_machine::IReelWindowVisual& visual) {
  // Respins and free spins stay silent.
  if (parameters->IsFreeSpin() || parameters->IsReSpin()) return;
  for (const int reel : visual.GetReelNumbers())
    if (const auto result = parameters->TryGetSpinResultForReel(reel);
        result && std::ranges::count(result->reelItems, int(Closed)) > 0)
      return ui::AudioPlayer::PlayOneShot(reelWithBagSound);
}

}  // namespace themes::gnomes
