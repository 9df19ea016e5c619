/*
 * Shows a character's words and reports whether the player tapped to go on. Speak gives the list
 * of characters a limited time to arrive, then opens the window with or without them. Fill shows
 * the words at once and, if the name is empty, starts a wait that adds picture and name later.
 */
#include "DwDialogueWindow.h"

#include "engine/UntilOrAfter.h"

namespace sibling::canal {

REGISTER_WINDOW(DwDialogueWindow, DwDialogueWindow::Show({"manager_1", "Tilda", "Good evening!", nullptr}))

// On a slow line their picture and name may come later than their task.
engine::Task<bool> DwDialogueWindow::Speak(DwTask task) {
  constexpr double patience = 2;
  co_await engine::UntilOrAfter(patience, [] { return bool(DwCharacters::Current().Running()); });
  const DwCharacter* const character = DwCharacters::Current().Find(task.characterId);
  const auto isTapped = std::make_shared<bool>(false);
  co_await ShowAsync({.characterCode = character ? character->graphics : "",
                      .characterName = character ? character->name : "",
                      .message = task.preDialogueText,
                      .onTapAndContinue = [isTapped] { *isTapped = true; },
                      .characterId = task.characterId});
  co_return *isTapped;
}

void DwDialogueWindow::Fill(const DialogueWindowInfo& info) {
  ShowSpeaker(info.characterCode, info.characterName);
  messageText->SetText(info.message);
  if (info.characterName.empty()) Run(ShowLateSpeaker(info.characterId));
}

void DwDialogueWindow::ShowSpeaker(const std::string& code, const std::string& name) {
  // The sprite's object is hidden when no picture of that name can be shown.
  characterSprite->Owner().SetActive(characterSprite->ShowNamed("tasks/" + code));
  characterNameText->SetText(name);
}

engine::Task<> DwDialogueWindow::ShowLateSpeaker(int64_t id) {
  const auto find = [id] { return DwCharacters::Current().Find(id); };
  co_await engine::Until(find);
  // Looked up again after the wait, not kept across it, because a new state may replace the list.
  ShowSpeaker(find()->graphics, find()->name);
}

void DwDialogueWindow::OnTap() {
  // Copied before Close, so that it doesn't depend on what the window still holds afterwards.
  const auto goOn = Opened().onTapAndContinue;
  Close();
  engine::Fire(goOn);
}

}  // namespace sibling::canal
