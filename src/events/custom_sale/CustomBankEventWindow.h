#pragma once

#include "CustomBankEvent.h"
#include "events/kit/EventWindow.h"
#include "ui/texts/BaseTimer.h"

namespace events::custom_sale {

// Tells of the sale, and leads into the bank.
class CustomBankEventWindow
    : public EventWindow<ui::WindowType::CustomBankEventWindow, CustomBankEventPresenter> {
 public:
  void OpenBank();

  engine::Ref<ui::BaseTimer> timer;
  engine::Ref<engine::ITextView> percLabel;  // by how much the best pack is larger than usual
  DESCRIBE(CustomBankEventWindow, (EventWindow), timer, percLabel, OpenBank)

 protected:
  void Update(const CustomBankEventConfig& now) override;
  void OnPrices() override { Update(Now()); }
};

}  // namespace events::custom_sale
