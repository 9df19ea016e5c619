/*
 * Translates the spin's extra field into calls on a FreezeIcons component, which does the actual
 * freezing. A spin result queues an action that adds the cells it names, whereas a restored state
 * is applied directly, without an action. Showing and unfreezing are passed on to the same
 * component.
 */
#include "ExtraSpinActionFreezeIcons.h"

#include "engine/SceneObject.h"

namespace slot_machine {

REGISTER(ExtraSpinActionFreezeIcons)

using app::ExtraContainerExtension::ContainsField;

void ExtraSpinActionFreezeIcons::OnCreate() {
  // A component that was assigned beforehand is kept; otherwise the one on the same object is
  // used.
  if (!freezeIconsComponent) freezeIconsComponent = Owner().Get<FreezeIcons>();
}

bool ExtraSpinActionFreezeIcons::TryParse(const Info& info, Context& context) {
  if (!ContainsField(info.spin.get(), FieldName())) return false;
  context.AppendAction(freezeIconsComponent->CreateAppendFreezeItemsAction(GetLocations(info.spin->extra)));
  AddAditionalActions(info, context);
  return true;
}

std::vector<app::ItemLocation> ExtraSpinActionFreezeIcons::GetLocations(
    const framework::JsonObject& extra) const {
  return app::ExtraSpinActionsParserExtension::GetLocations(extra.GetArray(FieldName()));
}

// The state has all that is frozen, also when the slot's rules are loaded anew.
void ExtraSpinActionFreezeIcons::ApplyState(const Info& info) {
  if (!ContainsField(info.spin.get(), FieldName())) return;
  // Cleared first because the field holds the whole set here; in TryParse the cells are added to
  // those already frozen.
  freezeIconsComponent->Clear();
  freezeIconsComponent->AppendFreezeItems(GetLocations(info.spin->extra));
}

bool ExtraSpinActionFreezeIcons::Show(bool show) const {
  // Does nothing if no component was found, unlike the other methods, which need one.
  if (freezeIconsComponent) freezeIconsComponent->Show(show);
  return false;
}

bool ExtraSpinActionFreezeIcons::Unfreeze(Context& context) const {
  context.AppendAction(freezeIconsComponent->CreateClearAction());
  return true;
}

}  // namespace slot_machine
