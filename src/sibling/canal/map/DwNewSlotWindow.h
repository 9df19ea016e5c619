#pragma once

#include "engine/picture/ITextView.h"
#include "engine/picture/SpriteRenderer.h"
#include "ui/windows/WindowOf.h"

namespace sibling::canal {

// Tells in a slot that the player's new level is all that another one still wanted.
class DwNewSlotWindow : public ui::WindowOf<ui::WindowType::DWNewSlotWindow, std::string /*slot*/> {
 public:
  static void ShowWindow(const std::string& slotCode) { Show(slotCode); }

  engine::Ref<engine::SpriteRenderer> hero;
  engine::Ref<engine::ITextView> slotTitle, message;
  DESCRIBE(DwNewSlotWindow, (WindowOf), hero, slotTitle, message)

 protected:
  void Fill(const std::string& slotCode) override;
};

// Nobody at the canal asks for anything yet.
class DwComingSoonWindow : public ui::WindowOf<ui::WindowType::DWComingSoonWindow> {
 public:
  static void ShowWindow(std::function<void()> onClose) { Show({}, std::move(onClose)); }
  DESCRIBE(DwComingSoonWindow, (WindowOf))
};

}  // namespace sibling::canal
