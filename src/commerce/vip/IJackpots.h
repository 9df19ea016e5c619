#pragma once

#include <optional>
#include <string>

#include "app/services/Replaceable.h"
#include "engine/Event.h"

namespace commerce {

// The jackpots of the slots, as they grow. Where nothing is overridden, they are as large as the server said
// last.
class IJackpots : public app::Replaceable<IJackpots> {
 public:
  virtual std::optional<int64_t> AmountOf(const std::string& /*slotId*/) const { return std::nullopt; }
  engine::Event<> OnUpdate;
};

}  // namespace commerce
