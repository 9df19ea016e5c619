#pragma once

#include <vector>

#include "engine/SceneObject.h"
#include "engine/touch/Toggle.h"

namespace ui {

// A few pages, of which one is seen, such as the rules of a game.
class Pages : public engine::Component {
 public:
  void Open();    // at the first one
  void Reopen();  // at the one that was read last
  void Next() { ShowPage(_page + 1); }
  void Prev() { ShowPage(_page - 1); }
  void Close() { Owner().SetActive(false); }

  engine::Ref<engine::SceneObject> prevButton, nextButton;
  std::vector<engine::Ref<engine::SceneObject>> pages;
  std::vector<engine::Ref<engine::Toggle>> toggles;  // one for each
  DESCRIBE(Pages, (Component), prevButton, nextButton, pages, toggles, Next, Prev, Close)

 private:
  void ShowPage(int page);

  int _page = 0;
};

}  // namespace ui
