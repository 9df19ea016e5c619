/*
 * Scales the opacity of drawables from the values they had at the first fade, so that repeated
 * fades don't add up: 0.8 becomes 0.4 at one half, and 0.8 again at 1.
 */
#include "ChangeColorTransp.h"

#include <algorithm>

#include "engine/SceneObject.h"
#include "engine/picture/TextMesh.h"

namespace ui {

REGISTER(ChangeColorTransp)

void ChangeColorTransp::FindItems() {
  for (const auto& drawable : Owner().FindAll<engine::Drawable>(engine::SceneObject::Among::All)) {
    const auto* text = dynamic_cast<engine::TextMesh*>(drawable.Get());
    const bool hasTwoColors = text && text->lowerColor;
    _items.push_back(
        {drawable, drawable->color.a, hasTwoColors ? std::optional(text->lowerColor->a) : std::nullopt});
  }
}

void ChangeColorTransp::SetTransp(float transp) {
  // Once filled, the list stays, so a drawable added later is not faded.
  if (_items.empty()) FindItems();
  _transp = std::clamp(transp, 0.f, 1.f);
  for (const auto& [drawable, alpha, lowerAlpha] : _items) {
    if (!drawable) continue;
    drawable->color.a = alpha * _transp;
    // Only what passed the dynamic_cast in FindItems has a lowerAlpha, which is what allows the
    // static_cast.
    if (lowerAlpha) static_cast<engine::TextMesh&>(*drawable).lowerColor->a = *lowerAlpha * _transp;
  }
}

}  // namespace ui
