/*
 * Builds, scales and flattens boxes kept as a centre and half sizes; scaling leaves the centre
 * where it is.
 */
#pragma once

#include "framework/spare/scene/EngineExtension.h"

namespace framework {

// A box by its centre and half its size.
struct Bounds {
  engine::Vector3 center, extents;
  friend bool operator==(const Bounds&, const Bounds&) = default;
};

namespace BoundsHelper {

inline void Scale(Bounds& b, const engine::Vector3& scale) { b.extents = b.extents * scale; }
inline void Scale(Bounds& b, float value) { b.extents = b.extents * value; }
inline engine::Rect ToRect2D(const Bounds& b) {
  return {(b.center - b.extents).Flat(), (b.center + b.extents).Flat()};
}
// The corners may come in any order: (3, 0) and (1, 4) give the centre (2, 2) and the extents (1,
// 2).
inline Bounds Create(const engine::Vector3& p1, const engine::Vector3& p2) {
  return {(p1 + p2) * 0.5f, EngineExtension::Abs(p2 - p1) * 0.5f};
}

}  // namespace BoundsHelper

}  // namespace framework
