/*
 * Shows in each portal the picture of the icon on its cell while the reels stand. ApplyState takes
 * the portals from the quest and fills them once the machine is ready. OnSpinStart empties them,
 * and TryParse queues an action that fills them again and flashes them on a hit. OnSpinEnd starts
 * a task that takes them away when the quest is finished.
 */
#include "SlotXMirrorsProcessor.h"

#include "app/slot/Actions.h"
#include "slot_machine/machine/SlotMachineDriver.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/windows/WindowManager.h"

namespace events::quests {

using namespace engine;

REGISTER(SlotXMirrorsItem)
REGISTER(SlotXMirrorsProcessor)

void SlotXMirrorsItem::Reflect(Ref<Sprite> picture) {
  reflection->Owner().SetActive(bool(picture));
  reflection->sprite = std::move(picture);
}

void SlotXMirrorsItem::PlayAnimation() {
  animator->SetTrigger("Flash");
  ui::AudioPlayer::PlayOneShot(flashSound);
}

void SlotXMirrorsProcessor::OnCreate() {
  _covers.emplace(&item->Owner());
  slot_machine::SlotMachineDriver::Join(*this);
}

void SlotXMirrorsProcessor::ApplyState(const app::SpinInfo& info) {
  const auto quest = std::dynamic_pointer_cast<SlotXQuest>(info.machine->CurrentQuest());
  const bool isMeant = quest && quest->Type() == app::SlotXQuestTypes::get_into_portals_n_times;
  _portals = isMeant ? quest->Now().state.portals : std::vector<app::ItemLocation>();
  _covers->Clear();
  // Both tasks belong to the former state. A _closing still waiting for its window would otherwise
  // clear the portals just read.
  _reflecting.Stop();
  _closing.Stop();
  if (!_portals.empty()) _reflecting = Run(ReflectOnceReady(info.machine));
}

Task<> SlotXMirrorsProcessor::ReflectOnceReady(Machine machine) {
  co_await Until([machine] { return machine && machine->IsReady(); });
  Reflect(*machine);
}

bool SlotXMirrorsProcessor::OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext&) {
  // Were it still waiting for the machine, it could fill the portals again after they are emptied
  // below.
  _reflecting.Stop();
  _covers->Follow(*info.machine);
  ForEachItem(*info.machine, [](SlotXMirrorsItem& portal, const auto&) { portal.Reflect(nullptr); });
  return false;
}

bool SlotXMirrorsProcessor::TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) {
  if (_portals.empty()) return false;
  const bool isHit = info.spin && info.spin->extra && info.spin->extra.GetBoolean("animationPortals");
  const auto show = [this, machine = info.machine, isHit] {
    Reflect(*machine);
    if (isHit) ForEachItem(*machine, [](SlotXMirrorsItem& portal, const auto&) { portal.PlayAnimation(); });
  };
  context.AppendAction(std::make_shared<app::AnonymousAction>(IfAlive(this, show)));
  return true;
}

bool SlotXMirrorsProcessor::OnSpinEnd(const app::SpinInfo& info, app::IExtraSpinActionsContext&) {
  const auto quest = info.machine->CurrentQuest();
  // IsRunning keeps a further spin end from replacing a wait that has already begun.
  if (!_portals.empty() && quest && quest->IsFinished() && !_closing.IsRunning())
    _closing = Run(CloseBehindWindow());
  return false;
}

// The player sees them to the end of their quest, and the next one's reels without them.
Task<> SlotXMirrorsProcessor::CloseBehindWindow() {
  co_await Until([] {
    return ui::WindowManager::Current().IsWindowOpened(ui::WindowType::XMissionCompletedWindow);
  });
  co_await Seconds(1);
  // With the list empty, TryParse and OnSpinEnd have nothing to do and ForEachItem visits no cell,
  // so no cover is asked for again until ApplyState brings new portals.
  _portals.clear();
  _covers->Clear();
}

void SlotXMirrorsProcessor::ForEachItem(
    const app::ISlotMachine& machine,
    const std::function<void(SlotXMirrorsItem&, const app::ItemLocation&)>& call) {
  for (const app::ItemLocation& cell : _portals)
    if (SceneObject* const cover = _covers->At(cell, machine)) call(*cover->Get<SlotXMirrorsItem>(), cell);
}

// Not all slots have icons of one picture.
void SlotXMirrorsProcessor::Reflect(const app::ISlotMachine& machine) {
  ForEachItem(machine, [&](SlotXMirrorsItem& portal, const app::ItemLocation& cell) {
    // A missing icon, a missing child named "Picture" or one without a SpriteRenderer all end in a
    // null sprite, for which the portal switches its reflection off.
    const auto icon = machine.GetItem(cell);
    const SceneObject* const picture = icon ? icon->GameObject().FindNamed("Picture") : nullptr;
    const auto shown = picture ? picture->Get<SpriteRenderer>() : nullptr;
    portal.Reflect(shown ? shown->sprite : nullptr);
  });
}

}  // namespace events::quests
