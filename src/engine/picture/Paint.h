#pragma once

#include <bit>
#include <cstdint>

#include "engine/Geometry.h"

namespace engine {

// A color as pictures and the graphics card have it, with a byte for each part.
struct Paint {
  uint8_t r = 255, g = 255, b = 255, a = 255;

  Paint() = default;
  Paint(const Color& color);
  static Paint FromPixel(uint32_t pixel) { return std::bit_cast<Paint>(pixel); }
  uint32_t ToPixel() const { return std::bit_cast<uint32_t>(*this); }
  Color ToColor() const;
  friend bool operator==(const Paint&, const Paint&) = default;
};

}  // namespace engine
