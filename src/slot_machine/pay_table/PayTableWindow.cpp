/*
 * Puts together the list of pages for one opening and leafs through it. Fill copies the assigned
 * pages, slips in the jackpot page if it is wanted, updates and hides them all, and leaves it to
 * SetCurrentPage to show the first.
 */
#include "PayTableWindow.h"

#include "engine/World.h"
#include "slot_machine/actions/IJackpotEvent.h"
#include "slot_machine/machine/SlotMachineDriver.h"

namespace slot_machine {

using engine::SceneObject;

REGISTER_WINDOW(PayTableWindow, PayTableWindow::Show(PayTableWindowInfo(
                                    *engine::World::Current().Root().Find<SlotMachineDriver>())))

PayTableWindowInfo::PayTableWindowInfo(const app::ISlotMachine& machine) : config(machine.Configuration()) {
  showJackpotEventPage =
      !machine.CurrentQuest() && !IJackpotEvent::Current().JackpotsOf(config->slotName).empty();
}

void PayTableWindow::Fill(const PayTableWindowInfo& info) {
  if (pages.empty()) throw framework::ArgumentError("Pages are not assigned");
  _pages = pages;
  if (_jackpotEventPageInstance) _jackpotEventPageInstance->Deactivate();
  // With five pages and position 4 the jackpot page gets index 4 and the former fifth page moves
  // to 5. Position 5 is no index of the assigned pages, so the jackpot page is left out.
  if (info.showJackpotEventPage && jackpotPosition < int(pages.size())) {
    if (!_jackpotEventPageInstance)
      _jackpotEventPageInstance = &SceneObject::Clone(*jackpotEventPagePrefab, *jackpotEventPageRoot);
    _pages.insert(_pages.begin() + jackpotPosition, _jackpotEventPageInstance);
  }
  for (const auto& page : _pages) {
    page->UpdateData(*info.config);
    page->Deactivate();
  }
  // Has to come before SetCurrentPage, which hides the page at this index: the last opening may
  // have ended on an index that a shorter list no longer has.
  _currentPage = 0;
  payTablePagesToggleController->ShowToggles(int(_pages.size()), 0);
  SetCurrentPage(0);
}

void PayTableWindow::SetCurrentPage(int page) {
  const int last = int(_pages.size()) - 1;
  if (page < 0 || page > last) return;
  _pages[size_t(_currentPage)]->Deactivate();
  _currentPage = page;
  _pages[size_t(page)]->Activate();
  payTablePagesToggleController->toggleGroup->Select(page);
  leftButton->SetUsable(page > 0);
  rightButton->SetUsable(page < last);
}

}  // namespace slot_machine
