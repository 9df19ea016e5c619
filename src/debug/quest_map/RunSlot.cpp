/*
 * Lists the quest map's slots in the testers' menu and loads the scene of the one chosen. The list
 * is read from the map whenever the children are asked for, and stays empty while the map or its
 * state isn't there.
 */
#include "app/services/Game.h"
#include "app/services/Projects.h"
#include "app/slot_list/SlotGameSlotsInfo.h"
#include "debug/TestersMenu.h"
#include "lobby/loading/BaseSceneLoader.h"
#include "sibling/quest_map/SlotXMap.h"

namespace debug {

using namespace engine;
using namespace framework;

static const app::OnlyIn projects{app::ProjectType::CobbletonSlots};

namespace {

// Opens any slot of the map. Which quest is played there, the tester chooses then.
class RunSlot : public TestMenuItem {
 public:
  RunSlot() : TestMenuItem("Run Slot (X)") {}
  DebugMenuItems GetChilds() override {
    using sibling::quest_map::SlotXMap;
    const auto* map = app::FindPresenter<SlotXMap>();
    if (!map || !map->GetState()) return {};
    DebugMenuItems items;
    // Each action holds its own copy of the slot's name, as it can run after this loop and its
    // references are gone.
    for (const auto& [slot, level] : map->Now().map)
      items.push_back(
          Action(slot + "(" + std::to_string(level) + ")", IfAlive(this, [this, slot] { Open(slot); })));
    return items;
  }

 private:
  void Open(const std::string& slot) {
    const auto* const info = app::SlotGameSlotsInfo::Current().GetInfo(slot);
    // A slot without info has no scene to load, so nothing changes.
    if (!info) return;
    app::Game::ResetQuestInfo();
    // One loader is added at the first choice and used again for later ones.
    if (!_loader) _loader = &Owner().Add<lobby::BaseSceneLoader>();
    _loader->sceneName = info->sceneName;
    _loader->bundleName = info->bundleName;
    _loader->StartLoadScene();
  }

  Ref<lobby::BaseSceneLoader> _loader;
};
const TestersEntry<RunSlot> entry;

}  // namespace

}  // namespace debug
