/*
 * Splits the held icons in two groups: the pair, which is frozen with a marker and loses its
 * backgrounds, and the others, which GetLocations leaves to the base class. FreezePair also
 * remembers the left icon of a full pair. Outside free spins that memory opens the frame at the
 * first respin and closes it when the respins end.
 */
#include "ZeusExtraSpinActionFreezeIcons.h"

#include <algorithm>

#include "app/slot/Actions.h"
#include "slot_machine/reel_actions/FreezableIcon.h"

namespace themes::zeus {

REGISTER(ZeusPairFreezeIcons)
REGISTER(ZeusExtraSpinActionFreezeIcons)

using app::ExtraContainerExtension::ContainsField;

namespace {

// Tells the pair's copies from the others.
struct ZeusFreezItemExtra : engine::Object {};

}  // namespace

void ZeusPairFreezeIcons::FreezePair(const Locations& pair) {
  AppendFreezeItems(pair, std::make_shared<ZeusFreezItemExtra>());
}

void ZeusPairFreezeIcons::ProcessClone(app::IReelItem& clone, const Extra& extra) {
  const auto icon = clone.GameObject().Get<slot_machine::FreezableIcon>();
  // The marker's type alone carries the message. The cast gives null for a missing extra or one of
  // another type, and such copies keep their background.
  if (icon && dynamic_cast<const ZeusFreezItemExtra*>(extra.get())) icon->SkipBackground();
}

// Those of the two that are held. A single one is no pair, but stands without a background all the same.
std::vector<app::ItemLocation> ZeusExtraSpinActionFreezeIcons::GetPair(
    const framework::JsonObject& extra) const {
  const auto cells = extra.GetArray("zeus.pair");
  if (!cells || cells.Count() < 2) return {};
  const auto pair = app::ExtraSpinActionsParserExtension::GetLocations(cells);
  // The base version is named outright: the override below calls GetPair itself, and the two would
  // call each other without end.
  auto held = ExtraSpinActionFreezeIcons::GetLocations(extra);
  // Only the first two cells of "zeus.pair" count, and only if they are held too. With the pair
  // [1,0], [2,0] and the held cells [1,0], [3,1], this returns [1,0], and GetLocations returns
  // [3,1].
  std::erase_if(held, [&](const auto& cell) { return cell != pair[0] && cell != pair[1]; });
  return held;
}

std::vector<app::ItemLocation> ZeusExtraSpinActionFreezeIcons::GetLocations(
    const framework::JsonObject& extra) const {
  auto others = ExtraSpinActionFreezeIcons::GetLocations(extra);
  const auto pair = GetPair(extra);
  std::erase_if(others, [&](const auto& cell) { return std::ranges::count(pair, cell) > 0; });
  return others;
}

void ZeusExtraSpinActionFreezeIcons::FreezePair(const Info& info) {
  const auto pair = GetPair(info.spin->extra);
  // The component must be a ZeusPairFreezeIcons; the cast to a reference throws std::bad_cast
  // otherwise.
  dynamic_cast<ZeusPairFreezeIcons&>(*freezeIconsComponent).FreezePair(pair);
  // A frame needs both icons, so a single one sets no place. The lower reel number is the left
  // one.
  if (pair.size() == 2) _leftIconLocation = std::ranges::min(pair, {}, &app::ItemLocation::reelNumber);
}

bool ZeusExtraSpinActionFreezeIcons::TryParse(const Info& info, Context& context) {
  if (ContainsField(info.spin.get(), FieldName())) FreezePair(info);
  return ExtraSpinActionFreezeIcons::TryParse(info, context);
}

void ZeusExtraSpinActionFreezeIcons::ApplyState(const Info& info) {
  ExtraSpinActionFreezeIcons::ApplyState(info);
  if (ContainsField(info.spin.get(), FieldName())) FreezePair(info);
}

void ZeusExtraSpinActionFreezeIcons::SetRespins(int count) const {
  if (uI && uI->IsInitialized()) uI->GetUI().SetReSpins(count);
}

bool ZeusExtraSpinActionFreezeIcons::OnStartRespin(const Info& info, Context& context) {
  using namespace app::SlotMachineSpinParametersExtension;
  if (info.parameters->IsFreeSpin()) return false;
  SetRespins(GetRespinLeft(*info.parameters));
  // The counter is set at each respin, but the frame opens only at the first, number 0, and only
  // for a pair.
  if (GetRespinNumber(*info.parameters) > 0 || !_leftIconLocation) return false;
  // The action runs later, so IfAlive guards the use of this, and the machine is held by the
  // lambda.
  context.AppendAction(std::make_shared<app::AnonymousAction>(
      engine::IfAlive(this, [this, machine = info.machine] { ShowFrame(*machine); })));
  return true;
}

void ZeusExtraSpinActionFreezeIcons::ShowFrame(const app::ISlotMachine& machine) const {
  auto place = machine.GetItem(*_leftIconLocation)->GameObject().transform.WorldPosition();
  place.z -= 5;
  doubleFrame->Owner().transform.SetWorldPosition(place);
  doubleFrame->SetTrigger("frame_double_inner");
}

bool ZeusExtraSpinActionFreezeIcons::OnEndAllRespins(const Info& info, Context& context) {
  if (!info.parameters->IsFreeSpin()) {
    SetRespins(0);
    // The exchange tests and forgets the place in one go, so the frame closes once, and a later
    // series without a pair does not open it at the old place.
    if (std::exchange(_leftIconLocation, std::nullopt))
      context.AppendAction(std::make_shared<app::AnonymousAction>(
          engine::IfAlive(this, [this] { doubleFrame->SetTrigger("frame_double_outer"); })));
  }
  return ExtraSpinActionFreezeIcons::OnEndAllRespins(info, context);
}

}  // namespace themes::zeus
