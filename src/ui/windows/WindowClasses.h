#pragma once

#include <functional>
#include <source_location>
#include <string>
#include <vector>

#include "WindowType.h"
#include "engine/TypeInfo.h"

namespace engine {
class SceneObject;
class World;
}  // namespace engine

namespace ui {

// Makes a window's class known, and tells how to open it for a trial, with what the local server answers:
//
//   REGISTER_WINDOW(GiftWindow, GiftWindow::Show({500}))
//
// `./play --show GiftWindow` does so, and the test that tries all windows. It stands once, in the class's
// .cpp.
#define REGISTER_WINDOW(Class, ...)                            \
  REGISTER(Class)                                              \
  [[maybe_unused]] static const bool registeredWindow##Class = \
      (::ui::RegisterWindowClass({Class::type, #Class, [] { __VA_ARGS__; }}), true);

struct WindowClass {
  WindowType type;
  std::string name;
  std::function<void()> show;
  // Of its template, where that lies in a bundle that is known only when it opens.
  std::string (*path)() = nullptr;
  std::string eventSwitch = {};  // what must run first, by its name on the local server
  std::source_location where = std::source_location::current();  // a project may not have it (app::OnlyIn)
};
void RegisterWindowClass(WindowClass windowClass);
const std::vector<WindowClass>& WindowClasses();
// Where several classes are windows of one type, this project's.
const WindowClass* FindWindowClass(WindowType type);

// Lets all these windows open in a scene: templates/windows.json holds the cameras that show them, and
// whatever isn't found by its class's name. AddWindowsToScenes does so for all scenes to come.
void AddWindows(engine::SceneObject& scene);
void AddWindowsToScenes(engine::World& world);

}  // namespace ui
