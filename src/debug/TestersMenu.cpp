/*
 * Puts the testers' menu into each scene that becomes active, with the entries that static
 * TestersEntry objects have registered. AddTestersMenuToScenes listens for the change of scene;
 * AddMenu then lets the entries that fit the project and the scene add their components to the
 * menu object, and hands the window its source of items and its shield. The remaining functions
 * help entries to find the slot machine and to build their lists.
 */
#include "TestersMenu.h"

#include <vector>

#include "OfflineServer.h"
#include "app/services/Projects.h"
#include "engine/World.h"
#include "engine/picture/Camera.h"
#include "engine/touch/BoxCollider.h"
#include "engine/touch/TouchItem.h"
#include "framework/debug_menu/DebugMenuWindow.h"

namespace debug {

using namespace engine;
using namespace framework;

namespace {

// A plain function pointer is enough for add: the lambda in TestersEntry captures nothing, as the
// component's type is part of the template.
struct Entry {
  Place place;
  void (*add)(SceneObject& menu);
  std::source_location where;
};

std::vector<Entry>& Entries() {
  static std::vector<Entry> entries;
  return entries;
}

// One per world. The scene may have taken its menu along by the next change, so the reference is
// tested before the menu is destroyed.
struct NewScenes {
  Connection active;
  Ref<SceneObject> menu;
};
const PerWorld<NewScenes> newScenes;

// Takes all touches beside the menu; only its own camera looks there.
SceneObject& AddShield(SceneObject& menu) {
  constexpr float aside = -200000, enough = 1000;
  SceneObject& shield = menu.AddChild("Shield");
  // Starts inactive, or it would take touches while the menu is closed.
  shield.SetActive(false);
  shield.transform.SetWorldPosition({0, 0, aside});
  shield.layer = menu.GetWorld().Layer("DebugMenuShield");
  shield.Add<Camera>([&](Camera& camera) {
    // layers is a mask with one bit for each layer: layer 5 gives 1 << 5 = 32. The 64-bit one
    // keeps the shift valid for layers above 31.
    camera.depth = 999;
    camera.layers = uint64_t(1) << shield.layer;
  });
  shield.Add<BoxCollider>([](BoxCollider& collider) { collider.size = {enough, enough}; });
  shield.Add<TouchItem>();
  return shield;
}

SceneObject& AddMenu(SceneObject& scene) {
  SceneObject& menu = scene.AddChild("TestersMenu");
  // An entry for another project or another kind of scene isn't created at all, so its component
  // needn't check where it is.
  for (const Entry& entry : Entries())
    if (app::IsInProject(entry.where) && entry.place(scene)) entry.add(menu);
  auto& items = menu.Add<DebugMenuItemsFromCurrentScene>();
  SceneObject& shield = AddShield(menu);
  menu.Add<DebugMenuWindow>([&](DebugMenuWindow& window) {
    window.Provider = &items;
    window.rememberLastPath = true;
    window.bacgroundBlockerCollider = &shield;
  });
  return menu;
}

}  // namespace

void UseTestersTools(World& world, const std::string& offlineFeatures) {
  AddTestersMenuToScenes(world);
  // Without features this sets up no OfflineServer, since Current() would make one.
  if (!offlineFeatures.empty()) OfflineServer::Current().Play(offlineFeatures);
}

// There is one menu, in the scene that is played: another one may stand beside it.
void AddTestersMenuToScenes(World& world) {
  NewScenes& state = newScenes.In(world);
  // The old menu goes before the new one is added, which keeps it at one even when the previous
  // scene stays loaded.
  state.active =
      world.scenes.ActiveChanged.Connect([&state](const std::string& /*previous*/, SceneObject& scene) {
        if (state.menu) state.menu->Destroy();
        state.menu = &AddMenu(scene);
      });
}

bool Anywhere(const SceneObject&) { return true; }
bool IsSlot(const SceneObject& scene) {
  return bool(slot_machine::SlotMachineDriver::FindSlotMachineInScene(scene));
}

void AddTestersEntry(Place place, void (*add)(SceneObject& menu), std::source_location where) {
  Entries().push_back({place, add, where});
}

// Searched for at each call from the current world's root, so that an entry doesn't hold on to a
// machine that has gone.
Ref<slot_machine::SlotMachineDriver> TestMenuItemWithSlotMachine::SlotMachine() {
  return slot_machine::SlotMachineDriver::FindSlotMachineInScene(World::Current().Root());
}

DebugMenuItemHold Action(std::string caption, std::function<void()> action, Color color, std::string hotKey) {
  return std::make_shared<DebugMenuItemAction>(std::move(caption), std::move(action), color,
                                               std::move(hotKey));
}
DebugMenuItemHold Category(std::string caption, DebugMenuItems children, Color color, std::string hotKey) {
  return std::make_shared<DebugMenuItemCategory>(std::move(caption), std::move(children), color,
                                                 std::move(hotKey));
}

}  // namespace debug
