#pragma once

#include "app/slot/SlotConfiguration.h"
#include "engine/SceneObject.h"
#include "engine/picture/ITextView.h"

namespace slot_machine {

// A page of the pay table.
class PayTablePage : public engine::Component {
 public:
  // Shows what this slot's rules are, each time the pay table opens.
  virtual void UpdateData(const app::SlotConfiguration& configuration) = 0;
  void Activate() { Owner().SetActive(true); }
  void Deactivate() { Owner().SetActive(false); }
  DESCRIBE(PayTablePage, (Component))
};

// All that it tells stands in its content.
class EmptyPayTablePage : public PayTablePage {
 public:
  void UpdateData(const app::SlotConfiguration&) override {}
  DESCRIBE(EmptyPayTablePage, (PayTablePage))
};

// From which bet on spins can win the jackpots of the event.
class JackpotPayTablePage : public PayTablePage {
 public:
  void UpdateData(const app::SlotConfiguration& configuration) override;

  engine::Ref<engine::ITextView> text;
  DESCRIBE(JackpotPayTablePage, (PayTablePage), text)
};

}  // namespace slot_machine
