#pragma once

#include "IHintView.h"
#include "ui/popups/BasePopup.h"

namespace ui {

// A hint that slides in like a popup, when its turn comes.
class BaseHintView : public BasePopup, public IHintView {
 public:
  void Show();  // asks for its turn
  void Stop() override { BasePopup::Stop(); }
  bool InProgress() override { return BasePopup::InProgress(); }
  HintGroup Group() const override { return group; }
  uint32_t HintPriority() const override { return uint32_t(priority); }
  float Patience() const override { return patience; }

  HintGroup group = HintGroup::Default;
  int priority = 1;
  float patience = 0;
  DESCRIBE(BaseHintView, (BasePopup), group, priority, patience, Show)

 protected:
  virtual void ShowHint() = 0;  // fills it and plays it
  void PlayHint() { BasePopup::Play(); }

 private:
  void Play() final;  // an error: it would talk over another one
};

}  // namespace ui
