#pragma once

#include <string>
#include <utility>
#include <vector>

#include "BaseHintView.h"
#include "app/slot/IMainUIPresenter.h"
#include "engine/picture/TextMesh.h"
#include "engine/touch/TouchItem.h"

namespace ui {

// A hint with a text, which is written when its turn comes. It also shows while the mouse is over an item.
class HintView : public BaseHintView {
 public:
  using Presenter = engine::Ref<app::IMainUIPresenter>;
  using BasePopup::Init;
  virtual void Init(Presenter presenter) { _presenter = std::move(presenter); }

  engine::Ref<engine::TextMesh> messageLabel;
  engine::Ref<engine::TouchItem> showOnHoverItem;  // none is possible

  void OnCreate() override;
  DESCRIBE(HintView, (BaseHintView), messageLabel, showOnHoverItem)

 protected:
  virtual void ShowMessage() = 0;
  virtual bool CanShow() const { return true; }
  void ShowHint() override;

  // The text of a key in which some words give way to numbers.
  using Numbers = std::vector<std::pair<std::string, int64_t>>;
  static std::string GetText(const std::string& key, const Numbers& numbers);

  Presenter _presenter;  // of the display to which the hint belongs; none where it explains no numbers
  engine::Connections _connections;
};

// Shows a hint as a step of a spin, which doesn't wait for it.
std::shared_ptr<app::IAction> ShowHintAction(engine::Ref<BaseHintView> hint);

}  // namespace ui
