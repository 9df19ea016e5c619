#pragma once

#include <cstdint>
#include <string>

#include "framework/json/Json.h"

namespace app {

// A jackpot that can be won in a slot.
class IJackpotData {
 public:
  virtual ~IJackpotData() = default;
  virtual std::string SlotId() const = 0;
  virtual int64_t Amount() const = 0;  // as it is counted up on the screen
  virtual int64_t ServerAmount() const = 0;
  virtual framework::JsonObject Winner() const = 0;  // the last winner, or none
  virtual bool WasShown() const = 0;
  virtual void Show() = 0;
  virtual void UpdateData(const IJackpotData& newData) = 0;
};

}  // namespace app
