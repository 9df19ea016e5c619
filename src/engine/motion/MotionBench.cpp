/*
 * Measures the running cost of motion: the allocations of one world step once everything is under
 * way, and the time of many tweens against a plain loop that moves the same number of objects.
 */
#include "Animator.h"
#include "Tween.h"
#include "engine/Bench.h"
#include "engine/World.h"
#include "engine/sound/AudioSource.h"

namespace engine {
namespace {

// Animators in the middle of a loop, tweens on their way, sounds that play.
MEASURE(SteadyMotionAllocations, 0) {
  World world;
  AnimatorStates states;
  auto& idle = states.states.emplace_back();
  idle.loop = true;
  idle.length = 1;
  idle.curves["."] = {{"position.x", Curve::EaseInOut()}, {"rotation", Curve::Linear(0, 0, 1, 360)}};
  // Both steps leave the object active, so there is a change in the middle of the loop that
  // doesn't switch anything off.
  idle.steps["."]["active"] = {{0, "true"}, {0.5f, "1"}};
  states.states.emplace_back().on = "Never";
  AudioClip music("music", std::vector<int16_t>(441000));
  for (int i = 0; i < 20; ++i) {
    SceneObject& object = world.scenes.Active().AddChild("moving");
    object.Add<Animator>([&](Animator& animator) { animator.states = &states; });
    Tween::MoveY(object, 10, 1e9).OnStep([&object, &world, &music] {
      Use(&object + world.Now().frame + music.rate);
    });
    auto& source = object.Add<AudioSource>([&](AudioSource& made) { made.clip = &music; });
    source.loop = true;
    source.Play();
  }
  // Two seconds, or two rounds of the idle state, so that what is set up on first use is done
  // before the counting.
  for (int i = 0; i < 200; ++i) world.Step(0.01);
  return Allocations([&] { world.Step(0.01); });
}

constexpr int count = 1000;

// Against the same moves written as a plain loop.
MEASURE(TweensUnderWay, 10) {
  World world;
  std::vector<SceneObject*> objects;
  for (int i = 0; i < count; ++i) {
    objects.push_back(&world.scenes.Active().AddChild("coin"));
    Tween::Move(*objects.back(), Vector3(5, 5), 1e9);
  }
  float part = 0;
  return Compare([&] { world.Step(0.01); },
                 [&] {
                   // The part moves a little on each run, so the positions written keep changing;
                   // past 1 it begins again.
                   part = part < 1 ? part + 1e-6f : 0;
                   // Eased once for all objects, which makes the plain loop a strict measure.
                   const float eased = Apply(defaultEase, part);
                   for (auto* object : objects)
                     object->transform.SetPosition(Mix(Vector3(), Vector3(5, 5), eased));
                 });
}

}  // namespace
}  // namespace engine
