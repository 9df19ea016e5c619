/*
 * Rebuilds the row of page marks from scratch at each call: the earlier clones leave the group and
 * are destroyed, one is cloned per page and named by its index, and only then is the current one
 * selected.
 */
#include "PayTablePagesToggleController.h"

namespace slot_machine {

REGISTER(PayTablePagesToggleController)

using engine::Toggle;

void PayTablePagesToggleController::ShowToggles(int pagesCount, int currentPage) {
  toggleGroup->Clear();
  for (const auto& toggle : _toggleInstances) toggle->Owner().Destroy();
  _toggleInstances.clear();
  for (int page = 0; page < pagesCount; ++page) {
    Toggle& toggle = engine::SceneObject::Clone(*togglePrefab, grid->Owner());
    toggle.Owner().name = std::to_string(page);
    toggleGroup->Add(toggle);
    _toggleInstances.push_back(&toggle);
  }
  toggleGroup->Select(currentPage);
  grid->Reposition();
}

}  // namespace slot_machine
