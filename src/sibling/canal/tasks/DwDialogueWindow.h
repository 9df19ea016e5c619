#pragma once

#include "DwTasks.h"
#include "engine/picture/ITextView.h"
#include "engine/picture/SpriteRenderer.h"
#include "ui/windows/WindowOf.h"

namespace sibling::canal {

struct DialogueWindowInfo {
  std::string characterCode, characterName, message;
  std::function<void()> onTapAndContinue;
  int64_t characterId = 0;  // whose picture and name may come later than the words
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

 private:
  void ShowSpeaker(const std::string& code, const std::string& name);
  engine::Task<> ShowLateSpeaker(int64_t id);
};

}  // namespace sibling::canal
