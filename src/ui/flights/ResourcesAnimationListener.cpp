#include "ResourcesAnimationListener.h"

#include <algorithm>

#include "ResourcesAnimationManager.h"
#include "engine/World.h"
#include "engine/touch/Collider.h"
#include "engine/touch/Touches.h"
#include "ui/windows/WindowManager.h"

namespace ui {

using engine::Camera;
using engine::Tween;

REGISTER(ResourcesAnimationListener)

void ResourcesAnimationListener::OnEnable() { ResourcesAnimationManager::Register(*this); }

void ResourcesAnimationListener::OnDisable() {
  ResourcesAnimationManager::Unregister(*this);
  _arriving = 0;
  Drop();
}

engine::Ref<Camera> ResourcesAnimationListener::ViewingCamera() const {
  return Camera::Showing(GetWorld(), _ownLayer.value_or(Owner().layer));
}

engine::Vector2 ResourcesAnimationListener::GetPosition() const {
  return Owner().transform.WorldPosition().Flat();
}

void ResourcesAnimationListener::OnAnimStart(int layer) {
  ++_arriving;
  if (transpChange && !_ownLayer && IsCovered()) Lift(layer);
}

void ResourcesAnimationListener::OnAnimEnd() {
  _arriving = std::max(_arriving - 1, 0);
  _lastArrival = GetWorld().Now().game;
}

// Once nothing covers it, it is seen in its place, and the player can press it again. So it stays while the
// last window goes, and then the veil that lay below it.
void ResourcesAnimationListener::OnUpdate() {
  if (!_ownLayer) return;
  if (!IsCovered()) return Drop();
  const WindowManager& windows = WindowManager::Current();
  if (windows.IsAnyWindowOpened()) _isWindowGoing = windows.IsLastWindowGoing();
  const bool isShown = _arriving > 0 || GetWorld().Now().game < _lastArrival + outDelay || _isWindowGoing;
  if (std::exchange(_isShown, isShown) == isShown) return;
  if (isShown)
    Fade(1, inDuration);
  else
    Fade(0, outDuration).OnEnd([this] { Drop(); });
}

// By a window, or by something that shields the game, such as a celebration.
bool ResourcesAnimationListener::IsCovered() const {
  if (WindowManager::Current().IsAnyWindowOpened()) return true;
  const auto camera = ViewingCamera();
  const engine::Vector3 place = Owner().transform.WorldPosition();
  const auto* touched = camera ? engine::Touches::WhatIsAt(camera->ToScreen(place)) : nullptr;
  if (!touched || touched->transform.WorldPosition().z >= place.z) return false;
  const auto own = Owner().FindAll<engine::Collider>();
  return std::ranges::none_of(own, [&](const auto& area) { return &area->Owner() == touched; });
}

Tween ResourcesAnimationListener::Fade(float transp, float seconds) {
  _fade.Kill();
  return _fade = Tween::Value<float>(
             *this, [this] { return transpChange->Transp(); },
             [this](float now) { transpChange->SetTransp(now); }, transp, seconds);
}

void ResourcesAnimationListener::Lift(int layer) {
  _isShown = _isWindowGoing = false;
  _ownLayer = transpChange->Owner().layer;
  transpChange->Owner().SetLayerOfTree(layer);
  transpChange->SetTransp(0);
}

void ResourcesAnimationListener::Drop() {
  _fade.Kill();
  if (!_ownLayer || !transpChange) return;
  transpChange->Owner().SetLayerOfTree(*std::exchange(_ownLayer, std::nullopt));
  transpChange->RestoreTransparency();
}

}  // namespace ui
