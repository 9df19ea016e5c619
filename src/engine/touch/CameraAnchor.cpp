#include "CameraAnchor.h"

#include "engine/World.h"

namespace engine {

REGISTER(CameraAnchor)

void CameraAnchor::Refresh() {
  if (camera)
    _found = camera;
  else if (!_found || !_found->IsActiveAndEnabled() || !_found->Shows(Owner().layer))
    _found = Camera::Showing(GetWorld(), Owner().layer);
  if (!_found) return;
  const Rect view = ofNativeView ? _found->NativeView() : _found->View();
  const Vector2 place = view.min + view.Size() * point + offset + pixelOffset * _found->PixelSize();
  // A position that is written back through the parents' spaces is a little off; the object mustn't creep.
  if ((place - Owner().transform.WorldPosition().Flat()).Length() > 1e-5f)
    Owner().transform.SetWorldPosition(place);
}

}  // namespace engine
