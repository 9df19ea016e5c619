/*
 * Asks a question in a window and hands the number of the pressed button to the caller. Show
 * checks the parameters, wraps them in a request and passes it to BaseWindow; once it opens, Fill
 * arranges the buttons by the layout for that number of answers. Buttons, the cross and the way
 * back end in OnButton, which closes the box and then calls onAnswer.
 */
#include "MessageBox.h"

#include <algorithm>

#include "engine/picture/SpriteRenderer.h"
#include "framework/texts/Locale.h"
#include "framework/values/Errors.h"
#include "ui/FitText.h"

namespace ui {

using namespace engine;

REGISTER_WINDOW(MessageBox, MessageBox::Show({"Leaving?",
                                              "Your free spins are waiting. Do you really want to leave?",
                                              {"Leave", "Stay"}}))

namespace {

// Another message waits for its turn.
struct Message : MessageBox::Info {
  using Info::Info;
  // Compares title and question alone: the same question with other answers or another callback
  // counts as a repeat.
  bool Equals(const BaseWindowInfo& other) const override {
    const auto* message = dynamic_cast<const Message*>(&other);
    return message && message->record.title == record.title && message->record.question == record.question;
  }
};

}  // namespace

void MessageBox::Show(Parameters parameters) {
  if (parameters.answers.empty()) throw framework::ArgumentError("Answers not set.", "parameters");
  const auto info = std::make_shared<Message>(std::move(parameters));
  // The parameters have been moved into the request, so they are read from there.
  const Parameters& asked = info->record;
  info->isUrgent = asked.isUrgent;
  // What the caller leaves open keeps the value that the window type gave the request.
  info->windowPriority = asked.windowPriority.value_or(info->windowPriority);
  info->showAfterSceneLoad = asked.showAfterSceneLoad.value_or(info->showAfterSceneLoad);
  BaseWindow::Show(info);
}

void MessageBox::Tell(std::string title, std::string text) {
  // Urgent, so its priority is 150 + 10000 = 10150. The close button is shown by default.
  Parameters message{std::move(title), std::move(text), {framework::Locale::GetText("ok")}, nullptr, true};
  message.windowPriority = 150;
  Show(std::move(message));
}

void MessageBox::Fill(const Parameters& asked) {
  const size_t count = asked.answers.size();
  const auto layout = std::ranges::find(answerButtonLayouts, count,
                                        [](const AnswerButtonLayout& each) { return each.places.size(); });
  // Checked before anything on the box changes. lastButton is not in the list, hence the + 1.
  if (layout == answerButtonLayouts.end() || count > buttons.size() + 1)
    throw framework::ArgumentError("Buttons layout not found for:" + std::to_string(count), "info");

  // With 3 answers the first two buttons are on and lastButton takes answer 2; with one answer it
  // stands alone.
  for (size_t i = 0; i < buttons.size(); ++i) buttons[i].button->SetActive(i + 1 < count);
  for (size_t i = 0; i < count; ++i) {
    const auto& [button, text] = i + 1 < count ? buttons[i] : lastButton;
    text->SetText(asked.answers[i]);
    // The layout is flat; the depth stays as it was set up.
    button->transform.SetPosition({layout->places[i].x, layout->places[i].y, button->transform.Position().z});
    if (const auto picture = button->Get<SpriteRenderer>()) picture->size.x = layout->buttonWidth;
  }
  closeBtn->SetActive(asked.showCloseBtn);
  if (title) title->SetText(asked.title);
  if (heading) heading->SetActive(!asked.title.empty());
  question->SetText(asked.question);
  Transform& place = question->Owner().transform;
  place.SetPosition({layout->questionPlace.x, layout->questionPlace.y, place.Position().z});
  if (const auto room = question->Owner().Get<FitText>()) room->height = layout->questionHeight;
}

// The box closes first, so that the answer may ask the next question.
void MessageBox::OnButton(int answer) {
  // A copy, as the request may be gone once the box has closed.
  const auto onAnswer = Opened().onAnswer;
  Close();
  Fire(onAnswer, answer);
}

bool MessageBox::TryClose() {
  // Going back counts as closing without an answer, so the caller gets -1.
  OnClose();
  return true;
}

}  // namespace ui
