#pragma once

#include <vector>

#include "engine/touch/Grid.h"
#include "engine/touch/ToggleGroup.h"

namespace slot_machine {

// A mark for each page, of which that of the current one is on.
class PayTablePagesToggleController : public engine::Component {
 public:
  void ShowToggles(int pagesCount, int currentPage);

  engine::Ref<engine::Grid> grid;
  engine::Ref<engine::Toggle> togglePrefab;
  engine::Ref<engine::ToggleGroup> toggleGroup;
  DESCRIBE(PayTablePagesToggleController, (Component), grid, togglePrefab, toggleGroup)

 private:
  std::vector<engine::Ref<engine::Toggle>> _toggleInstances;
};

}  // namespace slot_machine
