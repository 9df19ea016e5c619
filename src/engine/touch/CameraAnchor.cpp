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
  const Rect view = _found->View();
  const Vector2 place = view.min + view.Size() * point + offset;
  // What is written back through the parents' spaces is a little off; it mustn't creep.
  if ((place - Owner().transform.WorldPosition().Flat()).Length() > 1e-5f)
    Owner().transform.SetWorldPosition(place);
}

}  // namespace engine
