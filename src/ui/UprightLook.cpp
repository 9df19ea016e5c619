/*
 * Compares the shape of the screen with the look in use and, only when they differ, sets the
 * listed values or restores the ones from before.
 */
#include "UprightLook.h"

#include "engine/World.h"
#include "engine/touch/Grid.h"

namespace ui {

using namespace engine;

REGISTER(UprightLook)

void UprightLook::SetForWide(bool isForWide) {
  _isForWide = isForWide;
  OnUpdate();
}

void UprightLook::OnEnable() { OnUpdate(); }

void UprightLook::OnUpdate() {
  const auto screen = GetWorld().screen;
  // A square screen counts as wide, unless the look is for wide screens, too.
  if (_isUpright == (_isForWide || screen.y > screen.x)) return;
  _isUpright = !_isUpright;
  if (!_values) _values.emplace(Owner());
  for (const auto& [object, changes] : set)
    for (const auto& [name, value] : changes) {
      auto& found = _values->Find(object, name);
      // This has to come before the value is set, or Restore would have nothing else to go back
      // to.
      found.NoteFirst();
      if (_isUpright)
        found.property.Set(value);
      else
        found.Restore();
    }
  // What isn't shown yet will be, without a new turn of the screen.
  for (const auto& grid : Owner().FindAll<Grid>(SceneObject::Among::All)) grid->Reposition();
}

}  // namespace ui
