#pragma once

#include <optional>

#include "Phone.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/picture/TextMesh.h"
#include "engine/touch/TouchItem.h"

namespace game {

// The sheet on which the phone asks the player something. Phone::Show makes one for each question.
class PhoneCard : public engine::Component {
 public:
  engine::Ref<engine::TextMesh> title, text;
  engine::Ref<engine::SpriteRenderer> time;                // on its bar, fills up while the card closes by itself
  engine::Ref<engine::TouchItem> mainButton, otherButton;  // to copy, for the first one and the others
  DESCRIBE(PhoneCard, (Component), title, text, time, mainButton, otherButton)

  void Fill(const Phone::Card& card);
  bool IsDone() const { return _answer.has_value(); }
  std::string Answer() const { return _answer.value_or(""); }

  void OnUpdate() override;
  void OnLateUpdate() override;

 private:
  void AddButton(const engine::TouchItem& model, const std::string& name);

  std::optional<std::string> _answer;
  std::vector<engine::Ref<engine::TouchItem>> _buttons;  // that can't be pressed yet
  double _seconds = 0, _passed = 0;
  engine::Connections _touches;
};

}  // namespace game
