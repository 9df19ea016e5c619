#include "DwDialogueWindow.h"

#include "engine/UntilOrAfter.h"

namespace sibling::canal {

REGISTER_WINDOW(DwDialogueWindow, DwDialogueWindow::Show({1, "Good evening!", nullptr}))

// On a slow line their picture and name may come later than their task.
engine::Task<bool> DwDialogueWindow::Speak(DwTask task) {
  constexpr double patience = 2;
  co_await engine::UntilOrAfter(patience, [] { return bool(DwCharacters::Current().Running()); });
  const auto isTapped = std::make_shared<bool>(false);
  co_await ShowAsync({.character = task.characterId,
                      .message = task.preDialogueText,
                      .onTapAndContinue = [isTapped] { *isTapped = true; }});
  co_return *isTapped;
}

void DwDialogueWindow::Fill(const DialogueWindowInfo& info) {
  messageText->SetText(info.message);
  _characters = DwCharacters::Current().OnChange.Connect([this] { ShowSpeaker(); });
  ShowSpeaker();
}

void DwDialogueWindow::ShowSpeaker() {
  const DwCharacter* const character = DwCharacters::Current().Find(Opened().character);
  characterSprite->Owner().SetActive(character && characterSprite->ShowNamed("tasks/" + character->graphics));
  characterNameText->SetText(character ? character->name : "");
}

void DwDialogueWindow::OnTap() {
  const auto goOn = Opened().onTapAndContinue;
  Close();
  engine::Fire(goOn);
}

}  // namespace sibling::canal
