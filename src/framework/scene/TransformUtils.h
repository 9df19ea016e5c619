/*
 * Sets single parts of a transform's position, rotation or scale, and carries points and bounds
 * from one space to another. The setters for one axis read the current vector and write it back
 * with that axis replaced. The conversions go through world space, or through the screen when two
 * cameras are given.
 */
#pragma once

#include "BoundsHelper.h"
#include "engine/SceneObject.h"
#include "engine/picture/Camera.h"

// Short ways to place objects.
namespace framework::TransformUtils {

using engine::Transform;
using engine::Vector2;
using engine::Vector3;

inline void Reset(Transform& t) { t.Reset(); }
inline void ResetPosAndScale(Transform& t) {
  t.SetPosition(Vector3());
  t.SetScale(1);
}
inline void SetRotation2D(Transform& t, float rot) { t.SetRotation({0, 0, rot}); }
inline void SetPos2D(Transform& t, float x, float y) { t.SetPosition(Vector2{x, y}); }
inline void SetGlobalPos2D(Transform& t, float x, float y) { t.SetWorldPosition(Vector2{x, y}); }
inline void SetPosX(Transform& t, float value) { t.SetPosition({value, t.Position().y, t.Position().z}); }
inline void SetPosY(Transform& t, float value) { t.SetPosition({t.Position().x, value, t.Position().z}); }
inline void SetPosZ(Transform& t, float value) { t.SetPosition({t.Position().x, t.Position().y, value}); }
inline void SetGlobalPosX(Transform& t, float value) {
  t.SetWorldPosition(Vector2{value, t.WorldPosition().y});
}
inline void SetGlobalPosY(Transform& t, float value) {
  t.SetWorldPosition(Vector2{t.WorldPosition().x, value});
}
inline void Scale(Transform& t, float value) { t.SetScale(t.Scale() * value); }
inline void SetScaleX(Transform& t, float value) { t.SetScale({value, t.Scale().y, t.Scale().z}); }
inline void SetScaleY(Transform& t, float value) { t.SetScale({t.Scale().x, value, t.Scale().z}); }
inline void SetScaleXY(Transform& t, float x, float y) { t.SetScale({x, y, t.Scale().z}); }
inline void SetScaleXY(Transform& t, float value) { SetScaleXY(t, value, value); }
// Whatever it was before, it is mirrored afterwards or not.
inline void Flip(Transform& t, bool flipX, bool flipY) {
  // Starting from the size without its sign makes repeated calls agree: a scale of -2 becomes 2
  // without flipX and stays -2 with it. The z scale is kept.
  const Vector3 size = EngineExtension::Abs(t.Scale());
  SetScaleXY(t, flipX ? -size.x : size.x, flipY ? -size.y : size.y);
}

inline Vector3 ConvertPoint(const Vector3& p, const Transform& from, const Transform& to) {
  return to.ToLocal(from.ToWorld(p));
}
// To where another camera shows it at the same place of the screen and as far away.
inline Vector3 ConvertPoint(const Vector3& p, const engine::Camera& from, const engine::Camera& to) {
  const auto placeOf = [](const engine::Camera& camera) {
    return camera.Owner().transform.WorldPosition().z;
  };
  // Keeps the distance along z: with p.z = 0, the first camera at -10 and the second at 5, the
  // depth is 0 + 10 + 5 = 15, again 10 from the camera.
  return to.ToWorld(from.ToScreen(p), p.z - placeOf(from) + placeOf(to));
}
// Only two opposite corners are taken along.
inline Bounds ConvertBounds(const Bounds& b, const Transform& from, const Transform& to) {
  const Vector3 min = ConvertPoint(b.center - b.extents, from, to);
  const Vector3 max = ConvertPoint(b.center + b.extents, from, to);
  // Extents are half the size: corners at 2 and 6 give the center 4 and the extent 2.
  return {(min + max) * 0.5f, (max - min) * 0.5f};
}
inline Bounds ConvertBounds(const Bounds& b, const Transform& to) {
  return ConvertBounds(b, Transform(), to);
}

// Counts the steps up to the scene, less one: a direct child of the scene has depth 0, its child
// 1, and the scene itself -1.
inline int GetHierarchyDepth(const engine::SceneObject& object) {
  int depth = -1;
  for (const auto* at = &object; at != object.Scene() && at->Parent(); at = at->Parent()) ++depth;
  return depth;
}

}  // namespace framework::TransformUtils
