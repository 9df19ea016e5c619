/*
 * Finds the text view on its own object at creation; if there is none, it warns and goes on.
 */
#include "ToolkitTextLocalizeView.h"

#include "engine/SceneObject.h"
#include "framework/log/Log.h"

namespace framework {

REGISTER(ToolkitTextLocalizeView)

void ToolkitTextLocalizeView::OnCreate() {
  _label = engine::ITextView::On(Owner());
  if (!_label) Log::Warning("Label not set: {0}", Owner().name);
}

}  // namespace framework
