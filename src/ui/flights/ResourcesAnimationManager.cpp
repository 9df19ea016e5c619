/*
 * Brings a received resource to its counter as a flying icon and runs the callback when it lands.
 * PlayMoneyAnimation goes through PlayAnimation, which chooses a model, and that through
 * PlayAnimationWithCustomPrefab, which clones it into the pool and starts the tween. Whatever is
 * lacking on the way, be it counter, pool, model or camera, leads to the callback at once, so
 * callers can hang the booking of a reward on it. Counters, providers and the pool are kept per
 * world.
 */
#include "ResourcesAnimationManager.h"

#include <ranges>

#include "ResourcesAnimationPool.h"
#include "SplineAnimation.h"
#include "app/player/UserServices.h"
#include "engine/World.h"
#include "framework/log/Log.h"

namespace ui {

using namespace engine;
using enum ESlotResources;

namespace {

struct State {
  std::vector<Ref<ResourcesAnimationListener>> counters;  // the youngest last
  std::vector<Ref<FlyingItemProvider>> providers;
  Ref<ResourcesAnimationPool> pool;
};
const PerWorld<State> state;

Ref<ResourcesAnimationListener> CounterOf(ESlotResources type) {
  // Counters are added when they are enabled, so the youngest is the one enabled last.
  for (const auto& counter : state->counters | std::views::reverse)
    if (counter && counter->type == type) return counter;
  return nullptr;
}

// Each scene gets one with its first flight.
Ref<ResourcesAnimationPool> Pool() {
  World& world = World::Current();
  // The pool lives in the scene in which it was cloned and goes with it; the next flight then
  // makes another.
  if (!state->pool || state->pool->IsDestroyed())
    if (const auto model = world.assets.Find<SceneObject>("flights"))
      state->pool = model->Clone(world.scenes.Active()).Get<ResourcesAnimationPool>();
  return state->pool;
}

bool BendsSideways(ESlotResources type) {
  return type == Money || type == WinInSlot || type == CollectionPack || type == Xp;
}
bool BendsUpwards(ESlotResources type) { return type == Bonus || type == WofUp || type == DWToken; }

}  // namespace

ResourcesAnimationManager::Start::Start(const SceneObject& object) {
  if (const auto camera = Camera::Showing(object.GetWorld(), object.layer))
    _pixel = camera->ToScreen(object.transform.WorldPosition());
}

void ResourcesAnimationManager::PlayMoneyAnimation(const Start& from, int64_t coins, Callback onComplete) {
  // ExpectMoney is called right here, as the capture is made, before anything flies. What it
  // returns runs on landing, ahead of the caller's callback.
  const auto land = [=, arrive = app::ServiceProvider::userServices->ExpectMoney(coins)] {
    arrive();
    Fire(onComplete);
  };
  PlayAnimation(Money, from, land);
}

void ResourcesAnimationManager::PlayAnimation(ESlotResources type, const Start& from, Callback onComplete,
                                              int data) {
  // The counter is looked for first, so that no pool is cloned for a flight that has no goal.
  const auto pool = CounterOf(type) ? Pool() : nullptr;
  if (!pool) return Fire(onComplete);
  const SceneObject* model = nullptr;
  for (const auto& provider : state->providers)
    if (!model && provider) model = provider->GetFlyingObject(type, data);
  // The pool's child must bear the name of the enum value, such as "Xp".
  if (!model) model = pool->Owner().FindChild(NameOf(type));
  if (model) return PlayAnimationWithCustomPrefab(*model, type, from, std::move(onComplete));
  framework::Log::Error("Flying iten for type {0} is not found", NameOf(type));
  Fire(onComplete);
}

void ResourcesAnimationManager::PlayAnimationWithCustomPrefab(const SceneObject& prefab, ESlotResources type,
                                                              const Start& from, Callback onComplete) {
  const auto counter = CounterOf(type);
  const auto camera = counter ? counter->ViewingCamera() : nullptr;
  const auto pool = camera && from.Pixel() ? Pool() : nullptr;
  if (!pool) return Fire(onComplete);
  pool->ShowAs(camera);
  SceneObject& icon = prefab.Clone(pool->Owner());
  icon.SetLayerOfTree(pool->Owner().layer);
  // The models may be inactive, as they only serve to be copied.
  icon.SetActive(true);

  counter->OnAnimStart(pool->Owner().layer);
  // The counter and the icon are held as references that are checked on landing, since either may
  // be gone by then.
  const auto land = [=, icon = Ref<SceneObject>(&icon)] {
    if (counter) counter->OnAnimEnd();
    if (icon) icon->Destroy();
    Fire(onComplete);
  };
  constexpr double duration = 1;
  // Start and counter may be seen by different cameras. The pixel is what they share, so it is
  // turned into a place in the world of the counter's camera.
  const Vector2 start = camera->ToWorld(*from.Pixel(), 0).Flat();
  // World space is needed because the icon's parent, the pool, moves along with the camera it
  // copies.
  SplineAnimation::Animate(icon, start, counter->GetPosition(), duration, BendsSideways(type),
                           BendsUpwards(type), Tween::Space::World, land)
      .OnCutShort(land);
}

ESlotResources ResourcesAnimationManager::ResourceTypeToAnimResources(app::ResourceType type) {
  switch (type) {
    case app::ResourceType::Coins:
      return Money;
    case app::ResourceType::CollectionPacks:
      return app::ServiceProvider::ChooseForProject(CollectionPack, CollectionPack, DWBooster);
    case app::ResourceType::X2Exp:
      return X2;
    case app::ResourceType::Dice:
      return Dice;
    case app::ResourceType::WOFUp:
      return WofUp;
    case app::ResourceType::Plant:
      return Plant;
    default:
      // Usually no counter has this type, and then the callback runs at once.
      return None;
  }
}

void ResourcesAnimationManager::RegisterFlyingItemProvider(Ref<FlyingItemProvider> provider) {
  state->providers.push_back(std::move(provider));
}

void ResourcesAnimationManager::Register(ResourcesAnimationListener& counter) {
  state->counters.push_back(&counter);
}
void ResourcesAnimationManager::Unregister(const ResourcesAnimationListener& counter) {
  std::erase_if(state->counters, [&](const auto& known) { return known == &counter; });
}

}  // namespace ui
