#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Event.h"
#include "engine/Geometry.h"

namespace engine {

class Collider;
class SceneObject;

// One finger on the screen.
struct Touch {
  enum class Phase { Began, Moved, Resting, Ended };
  int finger = 0;
  Vector2 pixel;
  Vector2 way;  // moved since the last frame
  Phase phase = Phase::Began;
};

// Takes what the player does and brings it to whom it concerns. Of several objects under a finger the one on
// the topmost camera is touched, there the nearest one, there the one drawn last.
class Touches {
 public:
  static constexpr int mouse = 0;  // counts as a finger

  // What the player does. The window, play scripts and tests all tell it here. Pixels count from the lower
  // left corner of the screen.
  static void Press(int finger, Vector2 pixel);
  static void Move(int finger, Vector2 pixel);  // also of a mouse whose button is up
  static void Release(int finger);
  static void Wheel(float notches);         // away from the player: more than 0
  static void Key(const std::string& key);  // "Escape", "Return", "Left", "A", "7", "F1", "`"
  static void Type(const std::string& text);

  static Event<>& AnyPress();  // also one on nothing
  static Event<float>& Wheeled();
  static Event<const std::string&>& KeyPressed();
  static Event<const std::string&>& Typed();
  // The back key, which is Escape. The latest subscriber is asked first; true ends the round.
  [[nodiscard]] static Connection OnBack(std::function<bool()> handler);
  static double LastBack();  // when a subscriber last took it, in real time

  // What this frame sees: the fingers on the screen and those just lifted; a key that just went down, unless
  // it was the back key and somebody took it.
  static const std::vector<Touch>& Fingers();
  static int Count();  // of those on the screen
  static bool IsKeyNew(std::string_view key);

  // The object that a press there would touch, if any.
  static SceneObject* WhatIsAt(Vector2 pixel);
  // All objects that have a collider there and lie on one of the layers, the topmost first.
  static std::vector<SceneObject*> AllAt(Vector2 pixel, uint64_t layers = ~uint64_t(0));

  // Releases all that is pressed below an object, without a click: a swipe isn't a tap on the tile it began
  // on.
  static void CancelBelow(const SceneObject& object);
  // Switches fingers off and on as a whole; keys are still read.
  static void SetEnabled(bool enabled);
  static bool IsEnabled();

 private:
  friend class Collider;
  static void Join(Collider& collider);
  static void Leave(Collider& collider);
  struct Finger;
  struct State;
  static State& Now();
};

}  // namespace engine
