/*
 * Changes icons on the reels after they have stopped, as the reply demands. Both parsers read
 * triples of reel, row and number through ReadEntries and queue a coroutine if something is left
 * to show. It puts animated icons in the cells, waits for them to play, and then replaces them
 * with the icons that stay.
 */
#include "GangstersWildSpinParser.h"

#include "app/slot/Actions.h"
#include "engine/Finally.h"
#include "framework/log/Log.h"
#include "slot_machine/actions/SlotUtils.h"
#include "slot_machine/icons/BaseReelItem.h"
#include "slot_machine/machine/SlotMachineExtension.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::gangsters {

REGISTER(GangstersWildSpinParser)
REGISTER(GangstersFreeSpinsSpinParser)

namespace SlotMachineExtension = slot_machine::SlotMachineExtension;
using slot_machine::SlotUtils::CreateIconAtLocation;

namespace {

struct Entry {
  app::ItemLocation position;
  int value;
};

// Those on the reels.
std::vector<Entry> ReadEntries(const app::SpinInfo& info, const std::string& field) {
  // Entries that aren't three numbers, or point to a cell the machine doesn't have, are passed
  // over silently. A missing field gives an empty list.
  std::vector<Entry> entries;
  if (!app::ExtraContainerExtension::ContainsField(info.spin.get(), field)) return entries;
  const auto array = info.spin->extra.GetArray(field);
  for (int i = 0; i < array.Count(); ++i) {
    const auto numbers = array.GetIntArray(i);
    if (numbers.size() == 3 && SlotMachineExtension::HasCell(*info.machine, {numbers[0], numbers[1]}))
      entries.push_back({{numbers[0], numbers[1]}, numbers[2]});
  }
  return entries;
}

void ReplaceAndPlay(const app::ISlotMachine& machine, const app::ItemLocation& position, int itemId) {
  // The animation belongs to the new icon, so the replacement has to come first.
  slot_machine::ReelItemExtension::PlayAnimation(
      *SlotMachineExtension::ReplaceItem(machine, position, itemId));
}

}  // namespace

bool GangstersWildSpinParser::TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) {
  // The multiplier picks a pair of icons, one to play and one to stay: by default [0,1,3] shows 13
  // and then 16. An unknown multiplier is logged and skipped, and the others are still shown.
  std::vector<WildMultInfo> wilds;
  for (const auto& [position, multiplier] : ReadEntries(info, "wilds"))
    if (multiplier == 2)
      wilds.push_back({position, x2ItemId, x2ItemAnimId});
    else if (multiplier == 3)
      wilds.push_back({position, x3ItemId, x3ItemAnimId});
    else if (multiplier == 4)
      wilds.push_back({position, x4ItemId, x4ItemAnimId});
    else
      framework::Log::Error("[GangstersWildSpinParser]Unsupported multiplier {0}", multiplier);
  if (wilds.empty()) return false;
  // The list is copied into the action, as it runs after this method has returned.
  const auto show = [this, machine = info.machine, wilds] { return ShowMultipliers(machine, wilds); };
  context.AppendAction(std::make_shared<app::CoroutineAction>(show, this));
  return true;
}

engine::Task<> GangstersWildSpinParser::ShowMultipliers(engine::Ref<app::ISlotMachine> machine,
                                                        std::vector<WildMultInfo> wilds) {
  for (const auto& wild : wilds) ReplaceAndPlay(*machine, wild.position, wild.multAnimItem);
  ui::AudioPlayer::PlayOneShot(animSound);
  co_await engine::Seconds(animLength);
  for (const auto& wild : wilds) SlotMachineExtension::ReplaceItem(*machine, wild.position, wild.multItem);
}

bool GangstersFreeSpinsSpinParser::TryParse(const app::SpinInfo& info,
                                            app::IExtraSpinActionsContext& context) {
  if (!info.parameters->IsFreeSpin()) return false;
  std::vector<Hit> hits;
  // A change of 1 turns the icon wild; other numbers leave a hole.
  for (const auto& [position, change] : ReadEntries(info, "icons")) hits.push_back({position, change == 1});
  if (hits.empty()) return false;
  const auto shoot = [this, machine = info.machine, hits] { return Shoot(machine, hits); };
  context.AppendAction(std::make_shared<app::CoroutineAction>(shoot, this));
  return true;
}

engine::Task<> GangstersFreeSpinsSpinParser::Shoot(engine::Ref<app::ISlotMachine> machine,
                                                   std::vector<Hit> hits) {
  // Hides the bullets however the coroutine ends.
  const engine::Finally cease([this] { bulletsAnim->SetActive(false); });
  bulletsAnim->SetActive(true);
  ui::AudioPlayer::PlayOneShot(shootSound);
  co_await engine::Seconds(iconChangeDelay);

  // Both lists run parallel to the hits. The ids are noted before the icons are replaced, because
  // the final icon is reckoned from the original one: by default, 4 becomes 24 and then 44 with a
  // hole, or 34 and then the wild 9.
  std::vector<int> ids;
  std::vector<engine::Ref<app::IReelItem>> roses;
  for (const auto& [position, turnsWild] : hits) {
    ids.push_back(machine->GetItem(position)->ItemId());
    ReplaceAndPlay(*machine, position, ids.back() + (turnsWild ? iconToWildOffset : iconToIconOffset));
    // A hole gets an empty entry, which keeps the indices equal for the loop at the end.
    roses.push_back(turnsWild ? CreateIconAtLocation(*machine, position, wildAppearAnimItem, 0.5f) : nullptr);
    if (roses.back()) slot_machine::ReelItemExtension::PlayAnimation(*roses.back());
  }
  ui::AudioPlayer::PlayOneShot(bulletHitSound);
  co_await engine::Seconds(iconChangeAnimLength);
  for (size_t i = 0; i < hits.size(); ++i) {
    const auto& [position, turnsWild] = hits[i];
    // The icon below is changed first, so the wild already stands there when the rose over it is
    // removed.
    SlotMachineExtension::ReplaceItem(*machine, position,
                                      turnsWild ? wildItemId : ids[i] + iconWithHoleOffset);
    if (roses[i]) slot_machine::SlotUtils::DisposeTempItemOnLocation(*machine, position, roses[i]);
  }
}

}  // namespace themes::gangsters
