/*
 * Loads the display's template for the project and quest, makes the display on demand and hands
 * its plug-ins to the slot. Load runs from OnStart, but chooses a bundle only after SetQuest has
 * been called. GetUI then makes the instance and raises Created, on which the parsers below take
 * the display's handlers. So the order is SetQuest, a wait for loading, GetUI, and then
 * TryStartSpin.
 */
#include "SlotMachineUIAggregator.h"

#include "app/services/Projects.h"
#include "app/services/ServiceProvider.h"
#include "engine/Answer.h"
#include "engine/World.h"
#include "framework/bundles/AssetBundleRef.h"
#include "framework/bundles/AssetBundleSceneManager.h"
#include "framework/scene/GameObjectUtils.h"

namespace slot_machine {

REGISTER(SlotMachineUIAggregator)
REGISTER(UIAggregatorSpinParser)
REGISTER(UIAggregatorFinalizationSpinParser)
REGISTER(UIAggregatorSpinNotificationsParser)

using app::ProjectType;
using framework::AssetBundleSceneManager;
using framework::InvalidOperationError;

// One for each world, so that games living side by side, as in tests, don't see each other's
// aggregator.
static const engine::PerWorld<engine::Ref<SlotMachineUIAggregator>> current;

// Picks one of four values by project, so that bundle names and UI types follow the same rule. The
// quest matters only for VelmoraSlots.
template <class T>
T SlotMachineUIAggregator::ChooseUI(T velmora, T journey, T cobbleton, T duskwater) const {
  switch (app::CurrentProject()) {
    case ProjectType::VelmoraSlots:
      return _currentQuest ? journey : velmora;
    case ProjectType::CobbletonSlots:
      return cobbleton;
    case ProjectType::DuskwaterSlots:
      return duskwater;
    default:
      throw InvalidOperationError("There is no display without a project type");
  }
}

SlotMachineUIAggregator::UIType SlotMachineUIAggregator::QueryUiType() {
  const auto& aggregator = *current;
  // A missing quest looks the same before and after SetQuest, so the flag has to be asked and not
  // the pointer.
  if (!aggregator || !aggregator->_currentQuestSet) return UIType::Undefined;
  return aggregator->ChooseUI(UIType::VelmoraSlots, UIType::VelmoraSlotsJourney, UIType::CobbletonSlots,
                              UIType::DuskwaterSlots);
}

void SlotMachineUIAggregator::SetQuest(std::shared_ptr<app::ISlotXQuest> quest) {
  _currentQuest = std::move(quest);
  _currentQuestSet = true;
}

engine::Task<> SlotMachineUIAggregator::Load() {
  if (velmoraSlotsUIBundleRef.empty() || cobbletonSlotsUIBundleRef.empty() || duskwaterUIBundleRef.empty())
    throw InvalidOperationError("Object not correctly set.");
  co_await app::ServiceProvider::WaitForInitialization();
  *current = this;
  co_await engine::Until([this] { return _currentQuestSet; });
  const std::string& own = ChooseUI<const std::string&>(velmoraSlotsUIBundleRef, journeyUIBundleRef,
                                                        cobbletonSlotsUIBundleRef, duskwaterUIBundleRef);
  // The project's own display is for quests; without one, each project takes the first bundle.
  const std::string& name = _currentQuest ? own : velmoraSlotsUIBundleRef;
  framework::AssetBundleRef<SlotMachineUIController> prefab(name);
  co_await AssetBundleSceneManager::WaitForInitialization();
  while (!_prefab) {
    // A new answer for each try, as the last one already holds its failure.
    const engine::Answer<engine::Ref<SlotMachineUIController>> answer;
    const auto take = [success = answer.Success()](SlotMachineUIController& loaded) { success(&loaded); };
    prefab.LoadAsset(AssetBundleSceneManager::AssetBundleManager(), &Owner(), take, answer.Failure());
    // An empty result is a failed load: after 2 seconds the loop tries again, for as long as it
    // takes.
    if (const auto loaded = co_await answer)
      _prefab = *loaded;
    else
      co_await engine::Seconds(2);  // nobody can play without it
  }
}

ISlotMachineUI& SlotMachineUIAggregator::GetUI() {
  if (!_prefab) throw InvalidOperationError("Possibly you should WaitWhileLoadingCompletes");
  if (!_instance) {
    _instance = &framework::GameObjectUtils::AddChildSimple(Owner(), *_prefab, false, false);
    // Raised once, with the instance already stored, so a handler may call GetUI. A plug-in that
    // connects later misses it.
    GetWorld().Raise(Created, *_instance->ui);
  }
  return _instance->GetInterface();
}

void SlotMachineUIAggregator::TryStartSpin(bool enableAutoSpin) {
  // Unlike GetUI, this doesn't make the display; a loaded template alone isn't enough.
  if (!_instance) throw InvalidOperationError("Not initialized.");
  GetUI().TryStartSpin(enableAutoSpin);
}

void UIAggregatorSpinParser::OnCreate() {
  // FindParser is virtual and is called when the display is made, so the finalization parser gets
  // its own handlers through this same code.
  const auto take = [this](const AbstractMainUI& ui) { handlers = {FindParser(ui)}; };
  if (uIAggregator) _created = uIAggregator->Created.Connect(take);
}

void UIAggregatorSpinNotificationsParser::OnCreate() {
  // Replaces the whole list, so handlers set here before are dropped.
  const auto take = [this](const AbstractMainUI& ui) { handlers = {ui.spinNotifsParser}; };
  if (uIAggregator) _created = uIAggregator->Created.Connect(take);
}

}  // namespace slot_machine
