/*
 * Builds the card's buttons from the two models and settles its answer. The buttons, the back key
 * and the clock in OnUpdate all write `_answer`, for which Phone::Show waits through IsDone.
 */
#include "PhoneCard.h"

#include "engine/Scalar.h"
#include "engine/World.h"
#include "engine/touch/Touches.h"
#include "framework/texts/Locale.h"
#include "ui/StackedParts.h"

namespace game {

using namespace engine;

REGISTER(PhoneCard)

void PhoneCard::Fill(const Phone::Card& card) {
  title->SetText(card.title);
  text->SetText(card.text);
  _seconds = card.seconds;
  time->Owner().Parent()->SetActive(_seconds > 0);
  for (const auto& name : card.buttons)
    AddButton(name == card.buttons.front() ? *mainButton : *otherButton, name);
  _touches += Touches::OnBack([this, buttons = card.buttons] {
    // Without buttons the back key is still taken, but gives no answer.
    if (!buttons.empty()) _answer = buttons.back();
    return true;
  });
}

void PhoneCard::AddButton(const TouchItem& model, const std::string& name) {
  TouchItem& button = SceneObject::Clone(model, Owner());
  button.Owner().name = name;
  button.Owner().SetActive(true);
  button.Owner().Find<TextMesh>()->SetText(
      framework::Locale::CurrentLocale().GetText(LowerCase("phone_" + name), name));
  button.SetEnabled(false);  // until all have their places
  _buttons.push_back(&button);
  _touches += button.Clicked.Connect([this, name] { _answer = name; });
  const auto stack = Owner().Get<ui::StackedParts>();
  stack->parts.push_back(&button.Owner());
  stack->Reposition();
}

void PhoneCard::OnLateUpdate() {
  // The exchange empties the list, so each button is enabled just once, after Fill has placed them
  // all.
  for (const auto& button : std::exchange(_buttons, {})) button->SetEnabled(true);
}

void PhoneCard::OnUpdate() {
  if (_seconds <= 0) return;
  _passed += GetWorld().Now().delta;
  time->SetFill(float(_passed / _seconds));
  // A press that came before the end of the time stays the answer.
  if (_passed >= _seconds && !_answer) _answer = "";
}

}  // namespace game
