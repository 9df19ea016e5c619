#pragma once

#include <functional>
#include <string>

#include "engine/Component.h"
#include "engine/motion/Tween.h"
#include "engine/picture/ITextView.h"

namespace ui {

// Lets the number on a label run to its new value in place of a jump. TextRunnerExtension counts in all the
// usual ways:
//
//   TextRunnerExtension::Animate(coins, 0, reward, IfAlive(this, &WinPopup::ShowButton), 2);
class TextRunner : public engine::Component {
 public:
  using Generator = std::function<std::string(float progress)>;

  const std::string& Value() const { return Label().Text(); }
  void SetValue(const std::string& text) { Label().SetText(text); }
  // Shows the texts from 0 to 1. A hidden label is at the end at once. Counting anew breaks off what runs,
  // whose callback isn't called.
  void Animate(Generator generator, std::function<void()> callback = nullptr, float seconds = 1);

  // The one on an object, made where there is none yet, for any label.
  static TextRunner& AttachTo(const Component& component, engine::Ref<engine::ITextView> label);

  engine::Ref<engine::ITextView> label;                   // the one on its own object unless set
  engine::Curve interpolation = engine::Curve::Linear();  // the progress over the time from 0 to 1

  void OnDisable() override;
  DESCRIBE(TextRunner, (Component), label, interpolation)

 private:
  engine::ITextView& Label() const;
  void End();

  Generator _generator;  // none unless it counts
  std::function<void()> _callback;
  engine::Tween _counting;
};

}  // namespace ui
