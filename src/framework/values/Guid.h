#pragma once

#include <array>
#include <cstdint>

namespace framework {

// A worldwide unique identifier, with its bytes in the order of its text.
struct Guid {
  std::array<uint8_t, 16> bytes{};

  bool operator==(const Guid&) const = default;
};

}  // namespace framework
