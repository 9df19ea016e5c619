#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <type_traits>
#include <vector>

#include "Curve.h"
#include "Ease.h"
#include "engine/Geometry.h"
#include "engine/Ref.h"
#include "engine/Task.h"

namespace engine {

class Drawable;
class SceneObject;

// A value on its way to another one, in game time. A tween starts from the value that it finds when it sets
// off, ends on exactly its target, and dies with the object it belongs to.
//
//   Tween::Move(coin, Vector2{0, 2}, 0.5).SetEase(Ease::OutBack).OnEnd(IfAlive(this, &Purse::Open));
//   co_await Tween::Value(*picture, &SpriteRenderer::fill, 1, 0.3);
//
// The Tween itself is the caller's hold on it; dropping it changes nothing.
class Tween {
 public:
  Tween() = default;  // of nothing
  enum class Space { Local, World };

  static Tween Move(SceneObject& object, const Vector3& to, double seconds, Space space = Space::Local);
  static Tween Move(SceneObject& object, Vector2 to, double seconds, Space space = Space::Local);  // keeps z
  static Tween MoveX(SceneObject& object, float to, double seconds, Space space = Space::Local);
  static Tween MoveY(SceneObject& object, float to, double seconds, Space space = Space::Local);
  // On a smooth curve from the first point through all others; keeps z.
  static Tween MoveAlong(SceneObject& object, std::vector<Vector2> points, double seconds,
                         Space space = Space::Local);
  static Tween Scale(SceneObject& object, const Vector3& to, double seconds);
  static Tween Scale(SceneObject& object, float to, double seconds);
  static Tween Turn(SceneObject& object, float angle, double seconds);  // the shorter way round
  static Tween Fade(Drawable& drawable, float alpha, double seconds);

  // Any float, int64_t, Color, Vector2 or Vector3: a public field, or a getter and a setter.
  template <class Owner, class Class, class T>
  static Tween Value(Owner& owner, T Class::*field, std::type_identity_t<T> to, double seconds);
  template <class T>
  static Tween Value(const Object& owner, std::type_identity_t<std::function<T()>> get,
                     std::type_identity_t<std::function<void(T)>> set, T to, double seconds);
  // Tells each frame how much of the time has passed, from 0 to 1.
  static Tween Run(const Object& owner, double seconds, std::function<void(float part)> step);

  // One after the other, each from where the one before it has ended. Killing the whole kills them all.
  static Tween Sequence(std::vector<Tween> steps);
  // All at once, as one that ends with the longest of them: a step of a sequence, or something to wait for.
  // One that is cut short holds up none of the others.
  static Tween Together(std::vector<Tween> parts);
  static Tween Call(const Object& owner, std::function<void()> call);  // a callback as a step

  const Tween& SetEase(Ease ease) const;
  const Tween& SetEase(Curve curve) const;  // over the time from 0 to 1; an empty one is the default ease
  const Tween& SetDelay(double seconds) const;
  // A new callback takes the place of the one set before.
  const Tween& OnStep(std::function<void()> call) const;
  const Tween& OnEnd(std::function<void()> call) const;
  const Tween& OnCutShort(std::function<void()> call) const;  // by Kill, or with its object

  bool IsPlaying() const;
  void Kill() const;      // leaves the value as it is
  void Complete() const;  // at once
  // A task goes on in the frame in which it ends, however it ends.
  auto operator co_await() const { return Ended(_state); }

  static void KillAll(const Object& owner);
  static bool IsAnyOn(const Object& owner);

 private:
  struct State;
  class Player;
  class Ended : public Wait {
   public:
    explicit Ended(std::shared_ptr<State> tween) : _tween(std::move(tween)) {}

   private:
    Phase When() const override { return Phase::EndOfFrame; }
    bool Begin(const FrameTime& now) override { return IsOver(now); }
    bool IsOver(const FrameTime&) override;

    std::shared_ptr<State> _tween;
  };

  explicit Tween(std::shared_ptr<State> state) : _state(std::move(state)) {}
  static std::shared_ptr<State> Join(const std::vector<Tween>& parts);

  std::shared_ptr<State> _state;
};

// On the way from one value to another.
inline float Mix(float from, float to, float part) { return std::lerp(from, to, part); }
int64_t Mix(int64_t from, int64_t to, float part);

template <class T>
Tween Tween::Value(const Object& owner, std::type_identity_t<std::function<T()>> get,
                   std::type_identity_t<std::function<void(T)>> set, T to, double seconds) {
  return Run(owner, seconds,
             [get = std::move(get), set = std::move(set), from = std::optional<T>(), to](float part) mutable {
               if (!from) from = get();
               set(Mix(*from, to, part));
             });
}

template <class Owner, class Class, class T>
Tween Tween::Value(Owner& owner, T Class::*field, std::type_identity_t<T> to, double seconds) {
  T& value = owner.*field;
  return Value<T>(
      owner, [&value] { return value; }, [&value](T now) { value = now; }, to, seconds);
}

}  // namespace engine
