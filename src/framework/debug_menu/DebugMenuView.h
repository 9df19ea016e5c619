#pragma once

#include <functional>
#include <memory>

#include "engine/Event.h"
#include "engine/picture/Drawable.h"
#include "engine/picture/Texture.h"

struct ImGuiContext;

namespace framework {

class DebugMenuWindow;

// Draws the testers' menu over everything and takes their presses.
class DebugMenuView : public engine::Drawable {
 public:
  // On an object of its own below the menu.
  static void AddTo(DebugMenuWindow& menu);
  ~DebugMenuView() override;

  void OnUpdate() override;
  engine::Rect LocalBounds() const override { return {}; }
  void Draw(engine::Canvas& canvas) override;

 private:
  void Open();
  void ReadInput();
  // What a press does comes after the menu's frame, because it may fail or change the menu.
  using Press = std::function<void()>;
  Press Layout();
  Press Rows();
  bool Row(const char* caption, const char* mark, const engine::Color& color);
  void Scroll();
  float Smallest() const;  // side of the screen

  engine::Ref<DebugMenuWindow> _menu;
  ImGuiContext* _context = nullptr;  // from the first opening on
  std::shared_ptr<engine::Texture> _font;
  engine::Connection _wheel;
  int _scrollActiveCounter = 0;  // frames left in which presses don't count, for the finger scrolled
};

}  // namespace framework
