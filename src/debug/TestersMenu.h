#pragma once

#include <concepts>
#include <source_location>
#include <string>

#include "engine/SceneObject.h"
#include "framework/debug_menu/DebugMenuItems.h"
#include "slot_machine/machine/SlotMachineDriver.h"

namespace debug {

// Gives the run what only testers have: their menu in all scenes to come, and the server's stand-in, which
// plays these features (see OfflineServer.h).
void UseTestersTools(engine::World& world, const std::string& offlineFeatures);
void AddTestersMenuToScenes(engine::World& world);

// In which scenes an entry is.
using Place = bool (*)(const engine::SceneObject& scene);
bool Anywhere(const engine::SceneObject& scene);
bool IsSlot(const engine::SceneObject& scene);

// Adds an entry to the menu; stands in the entry's .cpp. Such an entry begins anew with each scene.
//
//   static const TestersEntry<SpinTest> entry(IsSlot);
void AddTestersEntry(Place place, void (*add)(engine::SceneObject& menu), std::source_location where);

template <std::derived_from<engine::Component> T>
class TestersEntry {
 public:
  explicit TestersEntry(Place place = Anywhere,
                        std::source_location where = std::source_location::current()) {
    AddTestersEntry(
        place, [](engine::SceneObject& menu) { menu.Add<T>(); }, where);
  }
};

// Base of entries that are components of the scene.
template <std::derived_from<framework::IDebugMenuItem> Kind>
class TestEntry : public engine::Component, public Kind {
 public:
  std::string HotKey() const override { return _hotKey; }
  std::string Caption() const override { return _caption; }
  engine::Color Color() const override { return _color; }

 protected:
  explicit TestEntry(std::string caption, engine::Color color = {}, std::string hotKey = "")
      : _caption(std::move(caption)), _hotKey(std::move(hotKey)), _color(color) {}

 private:
  std::string _caption, _hotKey;
  engine::Color _color;
};
using TestAction = TestEntry<framework::IDebugMenuItemAction>;      // does one thing: Act
using TestMenuItem = TestEntry<framework::IDebugMenuItemCategory>;  // opens a list: GetChilds, each time anew

// The same for what is about the running slot machine.
class TestMenuItemWithSlotMachine : public TestMenuItem {
 protected:
  using TestMenuItem::TestMenuItem;
  // None when there are several, too.
  static engine::Ref<slot_machine::SlotMachineDriver> SlotMachine();
};

// A list within the list.
class DebugMenuItemCategory : public engine::Object, public framework::IDebugMenuItemCategory {
 public:
  DebugMenuItemCategory(std::string caption, framework::DebugMenuItems children, engine::Color color = {},
                        std::string hotKey = "")
      : children(std::move(children)), caption(std::move(caption)), hotKey(std::move(hotKey)), color(color) {}

  std::string HotKey() const override { return hotKey; }
  std::string Caption() const override { return caption; }
  engine::Color Color() const override { return color; }
  framework::DebugMenuItems GetChilds() override { return children; }

  framework::DebugMenuItems children;
  std::string caption, hotKey;
  engine::Color color;
};

// Short for the parts of a list.
framework::DebugMenuItemHold Action(std::string caption, std::function<void()> action,
                                    engine::Color color = {}, std::string hotKey = "");
framework::DebugMenuItemHold Category(std::string caption, framework::DebugMenuItems children,
                                      engine::Color color = {}, std::string hotKey = "");

inline constexpr engine::Color yellow{1, 0.92156863f, 0.015686275f}, cyan{0, 1, 1}, green{0, 1, 0},
    red{1, 0, 0}, blue{0, 0, 1};

}  // namespace debug
