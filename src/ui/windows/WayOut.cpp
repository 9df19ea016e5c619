/*
 * Puts the cross on the window's own close button in each late update, or where the anchor has it
 * if there is none, and shows it only while that button can't be tapped.
 */
#include "WayOut.h"

#include <algorithm>

#include "BaseWindow.h"
#include "engine/World.h"
#include "engine/touch/Touches.h"

namespace ui {

using namespace engine;

REGISTER(WayOut)

void WayOut::Leave() { Owner().FindAbove<BaseWindow>()->Close(); }

bool WayOut::CanBeTapped(const SceneObject& own) const {
  const auto shown = Camera::Showing(GetWorld(), own.layer);
  if (!shown) return false;
  auto touched = Touches::AllAt(shown->ToScreen(own.transform.WorldPosition()), uint64_t(1) << own.layer);
  // The cross may itself lie over the button; counted here, it would hide the button and so keep
  // itself shown.
  std::erase(touched, cross.Get());
  return !touched.empty() && touched.front() == &own;
}

void WayOut::OnLateUpdate() {
  const SceneObject& window = Owner().FindAbove<BaseWindow>()->Owner();
  const SceneObject* own = window.FindByPath("Board/Close");
  if (!own) own = window.FindNamed("Close");
  if (own)
    Owner().transform.SetWorldPosition(own->transform.WorldPosition().Flat());
  else
    CameraAnchor::OnLateUpdate();
  cross->SetActive(!own || !CanBeTapped(*own));
}

}  // namespace ui
