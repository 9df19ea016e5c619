#pragma once

#include "TimedEvent.h"
#include "commerce/bank/EventInBank.h"

namespace events {

// Gives the bank's cards the look of an event that brings more with them, or sells its own.
class EventCardsInBank : public commerce::BaseEventBankWindowController {
 public:
  DESCRIBE(EventCardsInBank, (BaseEventBankWindowController))

 protected:
  virtual const TimedEvent& Event() const = 0;
  virtual std::string Look() const = 0;  // its SlotPrefabsCollection, a whole path as in EventNames

  bool HasActiveEvent() const final { return Event().Running(); }
  commerce::EventBankNames Names() const final;
};

}  // namespace events
