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
  // These two give what a press chose, if any. It may change the menu or fail, so that it has to wait for the
  // end of the menu's frame.
  std::function<void()> Layout();
  std::function<void()> Rows();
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
