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
  if (!transpChange || !(_ownLayer || IsCovered())) return;
  if (!_ownLayer) Lift(layer);
  Fade(1, inDuration);
}

void ResourcesAnimationListener::OnAnimEnd() {
  _arriving = std::max(_arriving - 1, 0);
  if (_arriving > 0 || !_ownLayer) return;
  if (!IsCovered()) return Drop();  // the window has closed, and the counter is seen in its place
  Fade(0, outDuration).SetDelay(outDelay).OnEnd([this] { Drop(); });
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

// Once nothing covers it, the player can press it again.
void ResourcesAnimationListener::Lift(int layer) {
  _lastWindow = WindowManager::Current().OnLastWindowClose.Connect([this] {
    if (!IsCovered()) Drop();
  });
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
