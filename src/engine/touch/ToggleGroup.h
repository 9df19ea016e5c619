#pragma once

#include <vector>

#include "Toggle.h"

namespace engine {

// Toggles of which one is on: tabs, the marks of pages.
class ToggleGroup : public Component {
 public:
  void Add(Toggle& toggle);
  void Clear();
  int Selected() const { return _selected; }
  void Select(int index);  // -1 turns all off
  Event<int> Changed;

  void OnCreate() override;
  DESCRIBE(ToggleGroup, (Component), _toggles, _selected, Select)

 private:
  void Join(Toggle& toggle);
  void Show();

  std::vector<Ref<Toggle>> _toggles;
  int _selected = 0;
  Connections _connections;
};

}  // namespace engine
