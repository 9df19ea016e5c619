/*
 * Raises its camera above the greatest depth in the world, once through a single call of the
 * dispatcher and again after each loaded level.
 */
#include "LastCamera.h"

#include "FloatHelper.h"
#include "framework/frame/EventDispatcher.h"

namespace framework {

REGISTER(LastCamera)

void LastCamera::OnCreate() {
  _camera = Owner().Get<engine::Camera>();
  const auto dispatcher = EventDispatcher::Instance();
  _levelLoaded = dispatcher->OnLevelLoaded.Connect([this] { UpdateDepth(); });
  dispatcher->AddSingleCall({this, &LastCamera::UpdateDepth});
}

void LastCamera::UpdateDepth() {
  const auto cameras = engine::Camera::All(GetWorld());
  if (cameras.empty()) return;
  const float front = std::ranges::max(cameras, {}, [](const auto& camera) { return camera->depth; })->depth;
  // A camera that already has the greatest depth keeps it, so repeated calls don't push it ever
  // higher.
  if (!FloatHelper::Approximately(_camera->depth, front)) _camera->depth = front + 1;
}

}  // namespace framework
