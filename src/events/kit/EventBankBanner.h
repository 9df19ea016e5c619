#pragma once

#include "EventView.h"

namespace events {

// In the bank, beside the cards: how much the event can bring.
class EventBankBanner : public EventView {
 public:
  engine::Ref<engine::ITextView> maxCoinsLabel;
  DESCRIBE(EventBankBanner, (EventView), maxCoinsLabel)

 protected:
  void Refresh(TimedEvent& event) override;
};

}  // namespace events
