#pragma once

#include "engine/Component.h"

namespace lobby {

// Some players wait at the start for ever: the device has lost their key, or the server their account. They
// are asked whether they want to begin anew.
class LostPlayerOffer : public engine::Component {
 public:
  double patience = 20;  // seconds before each question, since most troubles pass
  void OnStart() override { Run(Offer()); }
  DESCRIBE(LostPlayerOffer, (Component), patience)

 private:
  engine::Task<> Offer();
};

}  // namespace lobby
