#pragma once

#include "AlignObjects.h"
#include "engine/SceneObject.h"
#include "engine/touch/Grid.h"

namespace ui {

// Shows a list of records: below the place stand as many copies of a view as there are records, and each
// shows its own. Those of the last time are used again. The place's Grid or AlignObjects sets them in order.
//
//   ShowRows(*rows, *cardModel, state.cards, [](CardView& view, const Card& card) { view.Show(card); });
//
// The model is a template, or the place's own first child.
template <std::derived_from<engine::Component> View, class Records, class Show>
std::vector<engine::Ref<View>> ShowRows(engine::SceneObject& place, const View& model, const Records& records,
                                        const Show& show) {
  std::vector<engine::Ref<View>> views, shown;
  for (engine::SceneObject* child : place.Children())
    if (const auto view = child->Get<View>(); view && !child->IsDestroyed()) views.push_back(view);
  for (const auto& record : records) {
    if (shown.size() == views.size()) views.push_back(&engine::SceneObject::Clone(model, place));
    const auto& view = views[shown.size()];
    view->Owner().SetActive(true);
    show(*view, record);
    shown.push_back(view);
  }
  for (size_t i = shown.size(); i < views.size(); ++i) views[i]->Owner().SetActive(false);
  if (const auto grid = place.Get<engine::Grid>()) grid->Reposition();
  if (const auto row = place.Get<AlignObjects>()) {
    row->objects.clear();
    for (const auto& view : shown) row->objects.push_back(&view->Owner());
    row->ForceAlign();
  }
  return shown;
}

}  // namespace ui
