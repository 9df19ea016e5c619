#include "ToolkitTextLocalizeView.h"

#include "ToolkitTextView.h"
#include "framework/log/Log.h"

namespace framework {

REGISTER(ToolkitTextLocalizeView)

void ToolkitTextLocalizeView::OnCreate() {
  _component = Owner().Get<ITextView>();
  if (_component) return;
  if (const auto mesh = Owner().Get<engine::TextMesh>())
    _mesh = std::make_unique<ToolkitTextView>(mesh);
  else
    Log::Warning("Label not set: {0}", Owner().name);
}

ITextView* ToolkitTextLocalizeView::GetTextView() { return _component ? _component.Get() : _mesh.get(); }

std::string ToolkitTextLocalizeView::Text() const {
  if (_component) return _component->Text();
  return _mesh ? _mesh->Text() : "";
}

}  // namespace framework
