#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "WindowOf.h"
#include "engine/Geometry.h"
#include "engine/picture/TextMesh.h"

namespace ui {

// What a message box asks, in the player's language.
struct MessageBoxParameters {
  MessageBoxParameters() = default;
  MessageBoxParameters(std::string title, std::string question, std::vector<std::string> answers,
                       std::function<void(int)> onAnswer = nullptr, bool isUrgent = false,
                       bool showCloseBtn = true)
      : title(std::move(title)),
        question(std::move(question)),
        answers(std::move(answers)),
        onAnswer(std::move(onAnswer)),
        isUrgent(isUrgent),
        showCloseBtn(showCloseBtn) {}

  std::string title;  // none hides the heading
  std::string question;
  std::vector<std::string> answers;          // 1 to 6; the last is the one that we hope for
  std::function<void(int answer)> onAnswer;  // counted from 0; -1 if the player closes the box without one
  bool isUrgent = false;
  bool showCloseBtn = false;
  std::optional<int> windowPriority = {};
  std::optional<bool> showAfterSceneLoad = {};
};

// A question with a button for each answer:
//
//   MessageBox::Show({title, question, {no, yes}, [](int answer) { if (answer == 1) Quit(); }});
class MessageBox : public WindowOf<WindowType::MessageBox, MessageBoxParameters> {
 public:
  using Parameters = MessageBoxParameters;
  static void Show(Parameters parameters);
  // Answers what the player has pressed, also over the window that has the button.
  static void Tell(std::string title, std::string text);

  struct AnswerButton {
    engine::Ref<engine::SceneObject> button;
    engine::Ref<engine::TextMesh> text;
    DESCRIBE(AnswerButton, (), button, text)
  };
  // Where things stand with so many answers.
  struct AnswerButtonLayout {
    std::vector<engine::Vector2> places;  // of the buttons
    float buttonWidth = 3.4f;
    engine::Vector2 questionPlace;
    float questionHeight = 2.4f;
    DESCRIBE(AnswerButtonLayout, (), places, buttonWidth, questionPlace, questionHeight)
  };
  engine::Ref<engine::SceneObject> heading;  // with the title
  engine::Ref<engine::TextMesh> title, question;
  engine::Ref<engine::SceneObject> closeBtn;
  std::vector<AnswerButton> buttons;
  AnswerButton lastButton;  // stands out
  std::vector<AnswerButtonLayout> answerButtonLayouts;

  void OnButton(int answer);
  void OnLastButton() { OnButton(int(Opened().answers.size()) - 1); }
  void OnClose() { OnButton(-1); }
  bool TryClose() override;
  DESCRIBE(MessageBox, (WindowOf), heading, title, question, closeBtn, buttons, lastButton,
           answerButtonLayouts, OnButton, OnLastButton, OnClose)

 protected:
  void Fill(const Parameters& parameters) override;
  bool IsTrackable() const override { return false; }
};

}  // namespace ui
