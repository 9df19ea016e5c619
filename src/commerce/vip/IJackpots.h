#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/Event.h"

namespace commerce {

// The jackpots of the slots, as they grow. Where nothing is overridden, they are as large as the server said
// last.
class IJackpots {
 public:
  virtual ~IJackpots() = default;
  // Those of the running game.
  static IJackpots& Current();
  static void SetCurrent(std::shared_ptr<IJackpots> jackpots);

  virtual std::optional<int64_t> AmountOf(const std::string& /*slotId*/) const { return std::nullopt; }
  engine::Event<> OnUpdate;
};

}  // namespace commerce
