#include "DwDialogueWindow.h"

#include "engine/UntilOrAfter.h"

namespace sibling::canal {

REGISTER_WINDOW(DwDialogueWindow, DwDialogueWindow::Show({"manager_1", "Tilda", "Good evening!", nullptr}))

DialogueWindowInfo DwDialogueWindow::WordsBefore(const DwTask& task) {
  const DwCharacter* const character = DwCharacters::Current().Find(task.characterId);
  return {.characterCode = character ? character->graphics : "",
          .characterName = character ? character->name : "",
          .message = task.preDialogueText,
          .onTapAndContinue = nullptr};
}

// On a slow line their picture and name may come later than their task.
engine::Task<bool> DwDialogueWindow::Speak(DwTask task) {
  constexpr double patience = 2;
  co_await engine::UntilOrAfter(patience, [] { return bool(DwCharacters::Current().Running()); });
  const auto isTapped = std::make_shared<bool>(false);
  DialogueWindowInfo words = WordsBefore(task);
  words.onTapAndContinue = [isTapped] { *isTapped = true; };
  co_await ShowAsync(std::move(words));
  co_return *isTapped;
}

void DwDialogueWindow::Fill(const DialogueWindowInfo& info) {
  characterSprite->Owner().SetActive(characterSprite->ShowNamed("tasks/" + info.characterCode));
  characterNameText->SetText(info.characterName);
  messageText->SetText(info.message);
}

void DwDialogueWindow::OnTap() {
  const auto goOn = Opened().onTapAndContinue;
  Close();
  engine::Fire(goOn);
}

}  // namespace sibling::canal
