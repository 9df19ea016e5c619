/*
 * Reads a colour from "#" and six or eight hex digits, and gives nothing for other text.
 */
#include "Geometry.h"

#include <charconv>
#include <cstdint>

namespace engine {

std::optional<Color> Color::FromText(std::string_view text) {
  if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return {};
  uint32_t bits;
  const char* const end = text.data() + text.size();
  const auto result = std::from_chars(text.data() + 1, end, bits, 16);
  // Parsing stops at the first letter that is no hex digit, so "#12345g" doesn't reach the end.
  if (result.ec != std::errc() || result.ptr != end) return {};
  // "#ffcc00" becomes ffcc00ff, fully opaque.
  if (text.size() == 7) bits = bits << 8 | 0xff;
  const auto part = [&](int shift) { return float(bits >> shift & 0xff) / 255; };
  return Color{part(24), part(16), part(8), part(0)};
}

}  // namespace engine
