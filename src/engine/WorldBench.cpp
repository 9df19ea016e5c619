/*
 * Measures what a world's step and the cloning of objects cost, against a plainer way to do the
 * same work. Each benchmark prepares its worlds first and then hands Compare two calls, the
 * measured one and the one it is held against. Preparation stays outside both calls, so it isn't
 * part of the comparison.
 */
#include "Bench.h"
#include "World.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/picture/Texture.h"

namespace engine {
namespace {

constexpr int count = 10000;

class Busy : public Component {
 public:
  void OnUpdate() override { ++updates; }
  int updates = 0;
  DESCRIBE(Busy, (Component), updates)
};
REGISTER(Busy)

class Idle : public Component {
 public:
  std::string text;
  Color color;
  Vector2 size;
  int value = 0;
  DESCRIBE(Idle, (Component), text, color, size, value)
};
REGISTER(Idle)

std::vector<Component*> AddComponents(World& world) {
  std::vector<Component*> components;
  for (int i = 0; i < count; ++i) components.push_back(&world.Root().AddChild("busy").Add<Busy>());
  return components;
}

MEASURE(ComponentsThatUpdate, 3) {
  World world;
  const auto components = AddComponents(world);
  return Compare([&] { world.Step(0.01); },
                 [&] {
                   // Called through the base class, so that the plain loop pays for virtual calls
                   // too.
                   for (auto* component : components) component->OnUpdate();
                 });
}

MEASURE(ComponentsThatDoNot, 1.25) {
  // Both worlds hold the same updating components; the idle ones in the first are the sole
  // difference.
  World without, with;
  AddComponents(without);
  AddComponents(with);
  for (int i = 0; i < count; ++i) with.Root().AddChild("idle").Add<Idle>();
  return Compare([&] { with.Step(0.01); }, [&] { without.Step(0.01); });
}

MEASURE(TasksThatWait, 6) {
  World world;
  // Stays false, so that no task ends and each step finds all of them still waiting.
  bool isOver = false;
  const std::function<bool()> test = [&] { return isOver; };
  const std::vector<std::function<bool()>> tests(count, test);
  auto& runner = world.Root().AddChild("runner").Add<Idle>();
  // The test is a parameter, not a capture: a coroutine keeps its parameters in its own frame,
  // while the lambda is gone after this statement.
  for (int i = 0; i < count; ++i)
    runner.Run([](std::function<bool()> test) static->Task<> { co_await Until(test); }(test));
  return Compare([&] { world.Step(0.01); },
                 [&] {
                   bool any = false;
                   // Unlike ||, |= doesn't stop at the first true, so each test is called.
                   for (const auto& test : tests) any |= test();
                   Use(any);
                 });
}

// One root and 29 children make the thirty.
void MakeThirty(SceneObject& parent, const Ref<Sprite>& sprite) {
  SceneObject& root = parent.AddChild("root");
  for (int i = 0; i < 29; ++i) {
    SceneObject& child = root.AddChild("child");
    child.transform.SetPosition({1, 2, 3});
    child.Add<SpriteRenderer>([&](SpriteRenderer& renderer) {
      renderer.sprite = sprite;
      renderer.color = {1, 0.5, 0, 1};
      renderer.size = {2, 1};
      renderer.sortingOrder = 7;
    });
  }
}

MEASURE(CloningThirtyObjects, 1) {
  World world;
  Sprite sprite(std::make_shared<Texture>(1, 1));
  MakeThirty(world.Templates(), &sprite);
  const SceneObject& model = world.Templates().Child(0);
  SceneObject& scene = world.scenes.Active();
  // Expects the scene to hold just the tree made before it, as its first child. Both sides call
  // it, so its cost weighs on both alike.
  const auto clear = [&] {
    scene.Child(0).Destroy();
    world.Step(0);
  };
  return Compare(
      [&] {
        model.Clone(scene);
        clear();
      },
      [&] {
        MakeThirty(scene, &sprite);
        clear();
      });
}

}  // namespace
}  // namespace engine
