#pragma once

#include "ui/popups/BasePopup.h"

namespace ui {

// A hint that slides in like a popup, when its turn comes.
class BaseHintView : public BasePopup {
 public:
  void Show();      // asks for its turn
  void ShowNext();  // as soon as the player has read what shows
  DESCRIBE(BaseHintView, (BasePopup), Show)

 protected:
  virtual void ShowHint() = 0;  // fills it and plays it
  void PlayHint() { BasePopup::Play(); }

 private:
  void Play() final;  // an error: it would talk over another one
};

}  // namespace ui
