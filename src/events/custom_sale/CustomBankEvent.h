#pragma once

#include "events/kit/TimedEvent.h"

namespace events::custom_sale {

// A sale that changes the bank itself: while it runs, the bank has only these products, in a look of their
// own.
struct CustomBankEventConfig : EventState {
  std::vector<std::string> purchases;  // in this order
  bool isSocial = false;
  DESCRIBE(CustomBankEventConfig, (EventState), purchases, isSocial)
};

class CustomBankEventPresenter : public EventOf<CustomBankEventConfig> {
 public:
  using EventOf::EventOf;
  bool IsSocial() const { return Running() && Now().isSocial; }
};

// Shows some objects only in a social sale, and others only in any other.
class SocialSaleViewController : public engine::Component {
 public:
  void OnEnable() override;

  std::vector<engine::Ref<engine::SceneObject>> objectsToEnable, objectsToDisable;
  DESCRIBE(SocialSaleViewController, (Component), objectsToEnable, objectsToDisable)
};

inline CustomBankEventPresenter& TheEvent() { return app::PresenterOf<CustomBankEventPresenter>(); }

}  // namespace events::custom_sale
