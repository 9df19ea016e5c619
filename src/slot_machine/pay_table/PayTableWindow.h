#pragma once

#include "PayTablePage.h"
#include "PayTablePagesToggleController.h"
#include "app/slot/ISlotMachine.h"
#include "ui/PressedLook.h"
#include "ui/windows/WindowOf.h"

namespace slot_machine {

struct PayTableWindowInfo {
  explicit PayTableWindowInfo(const app::ISlotMachine& machine);

  std::shared_ptr<const app::SlotConfiguration> config;
  bool showJackpotEventPage = false;  // not in a quest
};

// Tells page by page what the running slot machine pays. A theme may have pages of its own
// (content/templates/pay-table/README.md).
class PayTableWindow : public ui::WindowOf<ui::WindowType::PayTableWindow, PayTableWindowInfo> {
 public:
  void NextPage() { SetCurrentPage(_currentPage + 1); }
  void PrevPage() { SetCurrentPage(_currentPage - 1); }
  int CurrentPage() const { return _currentPage; }
  void SetCurrentPage(int page);  // stays where there is none

  std::vector<engine::Ref<PayTablePage>> pages;
  engine::Ref<ui::PressedLook> leftButton, rightButton;
  engine::Ref<PayTablePagesToggleController> payTablePagesToggleController;
  engine::Ref<JackpotPayTablePage> jackpotEventPagePrefab;
  engine::Ref<engine::SceneObject> jackpotEventPageRoot;
  int jackpotPosition = 4;  // before the page of that index
  DESCRIBE(PayTableWindow, (WindowOf), pages, leftButton, rightButton, payTablePagesToggleController,
           jackpotEventPagePrefab, jackpotEventPageRoot, jackpotPosition, NextPage, PrevPage)

 protected:
  void Fill(const PayTableWindowInfo& info) override;

 private:
  std::vector<engine::Ref<PayTablePage>> _pages;  // of this opening
  engine::Ref<JackpotPayTablePage> _jackpotEventPageInstance;
  int _currentPage = 0;
};

}  // namespace slot_machine
