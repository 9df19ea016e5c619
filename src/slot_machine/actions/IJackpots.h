#pragma once

#include <memory>
#include <string>

#include "app/services/Replaceable.h"
#include "app/slot/IJackpotData.h"
#include "engine/Event.h"

namespace slot_machine {

// The jackpots that slots have outside of events. Where nothing is overridden, there are none.
class IJackpots : public app::Replaceable<IJackpots> {
 public:
  virtual std::shared_ptr<app::IJackpotData> Find(const std::string& /*slot*/) const { return nullptr; }
  // What the server says of a slot's jackpot when the slot is opened.
  virtual void Update(const framework::JsonObject& /*jackpot*/) {}
  engine::Event<> OnUpdate;  // they have grown
};

}  // namespace slot_machine
