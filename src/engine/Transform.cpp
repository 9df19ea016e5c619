/*
 * Computes where an object stands in the world from its own position, turn and scale and those of
 * its parents. World matrices are computed on demand and kept; version numbers tell a child that
 * its parent's matrix is a new one, so setters needn't reach down to children. The world setters
 * turn their values into local ones through the parent.
 */
#include "Transform.h"

#include <numbers>

namespace engine {

static constexpr float radians = std::numbers::pi_v<float> / 180;

static float Wrap(float degrees) {
  // fmod keeps the sign, so -90 leaves -90 and becomes 270.
  const float rest = std::fmod(degrees, 360.f);
  return rest < 0 ? rest + 360 : rest;
}

Matrix Matrix::Inverse() const {
  const auto cross = [](const Vector3& a, const Vector3& b) {
    return Vector3(a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x);
  };
  const Vector3 yz = cross(y, z), zx = cross(z, x), xy = cross(x, y);
  const float volume = x.x * yz.x + x.y * yz.y + x.z * yz.z;
  // A scale of 0 on some axis leaves no inverse. The factor 0 then sends each point to the origin
  // instead of dividing by zero.
  const float factor = volume == 0 ? 0 : 1 / volume;
  Matrix inverse{Vector3(yz.x, zx.x, xy.x) * factor,
                 Vector3(yz.y, zx.y, xy.y) * factor,
                 Vector3(yz.z, zx.z, xy.z) * factor,
                 {}};
  // Undoes the shift after the turn: the old origin, turned back and negated, makes the inverse
  // map that origin to zero.
  inverse.origin = inverse.Turn(origin) * -1;
  return inverse;
}

float Transform::Angle() const { return Wrap(_rotation.z); }

void Transform::Reset() {
  SetPosition(Vector3());
  SetRotation({});
  SetScale(1);
}

void Transform::SetWorldPosition(const Vector3& position) {
  SetPosition(_parent ? _parent->ToLocal(position) : position);
}

float Transform::WorldAngle() const { return Wrap(_rotation.z + (_parent ? _parent->WorldAngle() : 0)); }

void Transform::SetWorldAngle(float degrees) { SetAngle(degrees - (_parent ? _parent->WorldAngle() : 0)); }

Vector3 Transform::WorldScale() const {
  const Matrix& world = World();
  // Lengths are never negative, so mirroring is lost here; SetParent takes the signs from the
  // local scale.
  return {world.x.Length(), world.y.Length(), world.z.Length()};
}

const Matrix& Transform::World() const {
  if (_parent) {
    // The parent must be brought up to date first, as that may raise its version. If it goes from
    // 3 to 4, a child that remembers 3 computes anew and raises its own, which its children notice
    // in turn.
    const Matrix& outer = _parent->World();
    if (_changed || _parentVersion != _parent->_version) {
      _parentVersion = _parent->_version;
      _world = outer.Apply(Local());
      _changed = false;
      ++_version;
    }
  } else if (_changed) {
    _world = Local();
    _changed = false;
    ++_version;
  }
  return _world;
}

Matrix Transform::Local() const {
  Matrix turned;
  if (_rotation.z != 0) {
    const float sine = std::sin(_rotation.z * radians), cosine = std::cos(_rotation.z * radians);
    turned.x = {cosine, sine, 0};
    turned.y = {-sine, cosine, 0};
  }
  if (_rotation.y != 0) {
    const float sine = std::sin(_rotation.y * radians), cosine = std::cos(_rotation.y * radians);
    // Apply puts the new turn inside the earlier ones, so a point is scaled first, then turned
    // about x, y and z, and moved last.
    turned = turned.Apply(Matrix{{cosine, 0, -sine}, {0, 1, 0}, {sine, 0, cosine}, {}});
  }
  if (_rotation.x != 0) {
    const float sine = std::sin(_rotation.x * radians), cosine = std::cos(_rotation.x * radians);
    turned = turned.Apply(Matrix{{1, 0, 0}, {0, cosine, sine}, {0, -sine, cosine}, {}});
  }
  return {turned.x * _scale.x, turned.y * _scale.y, turned.z * _scale.z, _position};
}

void Transform::SetParent(const Transform* parent, bool keepWorld) {
  // Read before the parent changes, since these values depend on it.
  const Vector3 position = WorldPosition(), scale = WorldScale();
  const float angle = WorldAngle();
  _parent = parent;
  // Needed even if nothing local changes: the new parent's version may happen to equal the
  // remembered one.
  _changed = true;
  if (!keepWorld) return;
  SetWorldPosition(position);
  SetWorldAngle(angle);
  const Vector3 outer = _parent ? _parent->WorldScale() : Vector3(1, 1, 1);
  // A world scale of 2 below a parent of scale 4 gives 0.5. Where the parent's scale is 0, no
  // local one can restore it, and the old local scale stays.
  const auto divide = [](float size, float by, float otherwise) { return by == 0 ? otherwise : size / by; };
  const auto sign = [](float value) { return value < 0 ? -1.f : 1.f; };
  SetScale({sign(_scale.x) * divide(scale.x, outer.x, _scale.x),
            sign(_scale.y) * divide(scale.y, outer.y, _scale.y), divide(scale.z, outer.z, _scale.z)});
}

}  // namespace engine
