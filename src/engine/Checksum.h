#pragma once

#include <cstdint>
#include <string_view>

namespace engine {

// Tells one text from another. Our own, for the next version of the game must get the same.
constexpr uint64_t Checksum(std::string_view text) {
  uint64_t sum = 0xcbf29ce484222325;
  for (const char letter : text) sum = (sum ^ uint8_t(letter)) * 0x100000001b3;
  return sum;
}

}  // namespace engine
