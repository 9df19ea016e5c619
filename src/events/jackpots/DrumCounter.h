#pragma once

#include <vector>

#include "engine/SceneObject.h"
#include "engine/motion/Tween.h"
#include "engine/picture/TextMesh.h"

namespace events::jackpots {

// One digit of a mechanical counter. The next one rolls down from above.
class Drum : public engine::Component {
 public:
  void Show(const std::string& digit);

  engine::Ref<engine::SceneObject> face;  // has both digits and rolls
  engine::Ref<engine::TextMesh> shown, next;
  float height = 0.6f;
  float rollSeconds = 0.35f;
  DESCRIBE(Drum, (Component), face, shown, next, height, rollSeconds)

 private:
  std::string _digit;
  engine::Tween _roll;
};

// A number as a mechanical counter shows it: each digit on a drum.
class DrumCounter : public engine::Component, public engine::ITextView {
 public:
  const std::string& Text() const override { return _text; }
  void SetText(const std::string& text) override;

  engine::Ref<Drum> drum;                      // the model of all
  engine::Ref<engine::SceneObject> separator;  // what stands between thousands
  float drumWidth = 0.4f, separatorWidth = 0.14f;
  float width = 3;  // longer numbers get smaller
  void OnCreate() override;
  DESCRIBE(DrumCounter, (Component), drum, separator, drumWidth, separatorWidth, width, SetText)

 private:
  void Arrange(const std::vector<std::string>& letters);

  std::string _text;
  engine::Ref<engine::SceneObject> _row;
  std::vector<engine::Ref<Drum>> _drums;
  std::string _pattern;  // where its digits stand
};

}  // namespace events::jackpots
