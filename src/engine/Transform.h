#pragma once

#include "Geometry.h"

namespace engine {

// Where a scene object stands, how it is turned and how large it is, within its parent and in the world.
class Transform {
 public:
  Transform() = default;
  // A copy at the same place below another parent.
  Transform(const Transform& model, const Transform& parent)
      : _parent(&parent), _position(model._position), _rotation(model._rotation), _scale(model._scale) {}

  const Vector3& Position() const { return _position; }
  void SetPosition(const Vector3& position) { Set(_position, position); }
  void SetPosition(Vector2 position) { SetPosition(Vector3(position, _position.z)); }
  void Move(const Vector3& way) { SetPosition(_position + way); }

  // Degrees about each axis; z turns against the clock.
  const Vector3& Rotation() const { return _rotation; }
  void SetRotation(const Vector3& degrees) { Set(_rotation, degrees); }
  float Angle() const;  // about the view axis, from 0 up to 360
  void SetAngle(float degrees) { SetRotation({_rotation.x, _rotation.y, degrees}); }

  const Vector3& Scale() const { return _scale; }
  void SetScale(const Vector3& scale) { Set(_scale, scale); }
  void SetScale(float scale) { SetScale({scale, scale, scale}); }

  // Back to the parent's origin, upright and in its size.
  void Reset();

  Vector3 WorldPosition() const { return World().origin; }
  void SetWorldPosition(const Vector3& position);
  void SetWorldPosition(Vector2 position) { SetWorldPosition(Vector3(position, WorldPosition().z)); }
  float WorldAngle() const;  // all turns together; a negative size is none
  void SetWorldAngle(float degrees);
  Vector3 WorldScale() const;

  Vector3 ToWorld(const Vector3& point) const { return World().Apply(point); }
  Vector3 ToLocal(const Vector3& point) const { return World().Inverse().Apply(point); }
  const Matrix& World() const;

 private:
  friend class SceneObject;

  void Set(Vector3& value, const Vector3& to) {
    if (value == to) return;
    value = to;
    _changed = true;
  }
  void SetParent(const Transform* parent, bool keepWorld);
  Matrix Local() const;

  const Transform* _parent = nullptr;
  Vector3 _position;
  Vector3 _rotation;
  Vector3 _scale{1, 1, 1};

  mutable bool _changed = true;
  mutable unsigned _version = 0;        // counts the worlds computed here...
  mutable unsigned _parentVersion = 0;  // ...and tells which of the parent's was used
  mutable Matrix _world;
};

}  // namespace engine
