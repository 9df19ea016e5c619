#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <string>
#include <string_view>

#include "Digest.h"

namespace framework {

namespace HashUtils {

template <class Items>
size_t XORHash(const Items& items) {
  size_t hash = 0;
  for (const auto& item : items) hash ^= std::hash<std::remove_cvref_t<decltype(item)>>()(item);
  return hash;
}
inline std::string MD5Hash(std::string_view text) { return Digest::MD5(text); }

}  // namespace HashUtils

// A short hash that is the same on all devices.
namespace JenkinsHash {

uint32_t Generate(std::span<const uint8_t> data);
uint32_t Generate(std::string_view text);  // of its UTF-16 units

}  // namespace JenkinsHash

}  // namespace framework
