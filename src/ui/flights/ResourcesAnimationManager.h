#pragma once

#include <functional>
#include <memory>

#include "ResourcesAnimationListener.h"
#include "app/rewards/ResourcesBonus.h"

namespace ui {

// Has icons of its own for some resources, such as one for each plant. They go before the common ones.
class FlyingItemProvider : public engine::Object {
 public:
  // A model to be copied, which shows the data of the flight; none for resources that it doesn't know.
  virtual engine::SceneObject* GetFlyingObject(ESlotResources type, int data) = 0;
};

// Lets what the player receives fly to its counter. The callback runs once it is there: at once where no
// counter shows such a resource, and also when the scene changes meanwhile.
namespace ResourcesAnimationManager {

using engine::SceneObject;
using Callback = std::function<void()>;

// Where something begins to fly: at an object, or at a point of the screen, in pixels.
class Start {
 public:
  Start(const SceneObject& object);
  Start(const engine::Ref<SceneObject>& object) : Start(*object) {}
  Start(engine::Vector2 pixel) : _pixel(pixel) {}
  const std::optional<engine::Vector2>& Pixel() const { return _pixel; }  // none where no camera shows it

 private:
  std::optional<engine::Vector2> _pixel;
};

// Coins are the player's as soon as they arrive. The server has booked them by then.
void PlayMoneyAnimation(const Start& from, int64_t coins, Callback onComplete = nullptr);
void PlayAnimation(ESlotResources type, const Start& from, Callback onComplete = nullptr, int data = 0);
void PlayAnimationWithCustomPrefab(const SceneObject& prefab, ESlotResources type, const Start& from,
                                   Callback onComplete = nullptr);

ESlotResources ResourceTypeToAnimResources(app::ResourceType type);

void RegisterFlyingItemProvider(engine::Ref<FlyingItemProvider> provider);
void Register(ResourcesAnimationListener& counter);
void Unregister(const ResourcesAnimationListener& counter);

}  // namespace ResourcesAnimationManager

}  // namespace ui
