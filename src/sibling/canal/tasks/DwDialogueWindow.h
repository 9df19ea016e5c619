#pragma once

#include "DwTasks.h"
#include "engine/picture/ITextView.h"
#include "engine/picture/SpriteRenderer.h"
#include "ui/windows/WindowOf.h"

namespace sibling::canal {

struct DialogueWindowInfo {
  int64_t character = 0;  // who speaks
  std::string message;
  std::function<void()> onTapAndContinue;
};

// One of the canal's people speaks before the player sees their task. A tap anywhere goes on.
class DwDialogueWindow : public ui::WindowOf<ui::WindowType::DWDialogueWindow, DialogueWindowInfo> {
 public:
  // True once the player has tapped, false when it ends otherwise.
  static engine::Task<bool> Speak(DwTask task);

  void OnTap();

  engine::Ref<engine::SpriteRenderer> characterSprite;
  engine::Ref<engine::ITextView> characterNameText, messageText;
  DESCRIBE(DwDialogueWindow, (WindowOf), characterSprite, characterNameText, messageText, OnTap)

 protected:
  void Fill(const DialogueWindowInfo& info) override;
  void OnClosed() override { _characters.Drop(); }

 private:
  void ShowSpeaker();

  engine::Connection _characters;
};

}  // namespace sibling::canal
