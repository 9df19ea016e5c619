/*
 * Converts between float colors and bytes: parts are clamped to 0..1 and rounded, so 0.5 becomes
 * 128.
 */
#include "Paint.h"

#include <algorithm>

namespace engine {

static uint8_t ToByte(float part) { return uint8_t(std::clamp(part, 0.f, 1.f) * 255 + 0.5f); }

Paint::Paint(const Color& color)
    : r(ToByte(color.r)), g(ToByte(color.g)), b(ToByte(color.b)), a(ToByte(color.a)) {}

Color Paint::ToColor() const { return {float(r) / 255, float(g) / 255, float(b) / 255, float(a) / 255}; }

}  // namespace engine
