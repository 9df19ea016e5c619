/*
 * Keeps a counter visible while something flies to it, even if a window or a shade covers it. A
 * flight's start may lift the counter to the layer of the flights, fully transparent; OnUpdate
 * then fades it in, holds it, fades it out and drops it back. A set _ownLayer marks the lifted
 * state and holds the layer to return to. Being enabled and disabled is what adds the counter to
 * the manager's list and takes it out.
 */
#include "ResourcesAnimationListener.h"

#include <algorithm>

#include "ResourcesAnimationManager.h"
#include "engine/World.h"
#include "engine/picture/DarkCover.h"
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
  // While lifted, the counter still counts as seen by the camera of its former layer, not by that
  // of the flights.
  return Camera::Showing(GetWorld(), _ownLayer.value_or(Owner().layer));
}

engine::Vector2 ResourcesAnimationListener::GetPosition() const {
  return Owner().transform.WorldPosition().Flat();
}

void ResourcesAnimationListener::OnAnimStart(int layer) {
  ++_arriving;
  // A second flight must not lift again: _ownLayer would then take over the layer of the flights,
  // and the way back would be lost.
  if (transpChange && !_ownLayer && IsCovered()) Lift(layer);
}

void ResourcesAnimationListener::OnAnimEnd() {
  // A flight may land after OnDisable has set the count to 0; without the limit it would become -1
  // and swallow the next start.
  _arriving = std::max(_arriving - 1, 0);
  _shownUntil = GetWorld().Now().game + outDelay;
}

// Once nothing covers it, it is seen in its place, and the player can press it again. So it stays while the
// last window goes, and then the veil that lay below it.
void ResourcesAnimationListener::OnUpdate() {
  constexpr double timeOfVeil = 0.5;
  if (!_ownLayer) return;
  if (!IsCovered()) return Drop();
  const double now = GetWorld().Now().game;
  const WindowManager& windows = WindowManager::Current();
  // Renewed in each frame while the last window goes, so it runs out half a second after that
  // window is gone. Any other open window resets it.
  if (windows.IsAnyWindowOpened()) _veiledUntil = windows.IsLastWindowGoing() ? now + timeOfVeil : 0;
  const bool isShown = _arriving > 0 || now < std::max(_shownUntil, _veiledUntil);
  // Acts only on a change; otherwise the fade would start anew in each frame.
  if (std::exchange(_isShown, isShown) == isShown) return;
  if (isShown)
    Fade(1, inDuration);
  else
    Fade(0, outDuration).OnEnd([this] { Drop(); });
}

// By a window, or by something that shields the game, such as a celebration. A shade may let touches through.
bool ResourcesAnimationListener::IsCovered() const {
  if (WindowManager::Current().IsAnyWindowOpened()) return true;
  const auto camera = ViewingCamera();
  if (!camera) return false;
  const engine::Vector3 place = Owner().transform.WorldPosition();
  const auto liesOver = [&](const engine::SceneObject& object) {
    // A smaller z is nearer to the viewer.
    return object.transform.WorldPosition().z < place.z;
  };
  for (const auto& shade : GetWorld().Root().FindAll<engine::DarkCover>())
    if (shade->color.a > 0 && camera->Shows(shade->Owner().layer) && liesOver(shade->Owner())) return true;
  const auto* touched = engine::Touches::WhatIsAt(camera->ToScreen(place));
  if (!touched || !liesOver(*touched)) return false;
  // The counter's own colliders are what a touch finds when nothing covers it, so they don't count
  // as a cover.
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
  // With this false and a flight arriving, the next OnUpdate sees a change and starts to fade in.
  _isShown = false;
  _veiledUntil = 0;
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
