#pragma once

#include <string>

#include "engine/Event.h"
#include "engine/SceneObject.h"
#include "engine/motion/Tween.h"
#include "engine/picture/ITextView.h"
#include "engine/touch/ProgressBar.h"

namespace ui {

// Lets a progress bar run to its new value, with the percentage beside it. Values go from 0 to 1.
class AnimatedProgressBar : public engine::Component {
 public:
  float Value() const { return _targetValue; }
  void SetValue(float value);  // what still runs is at its end at once
  void Reset(float value);     // shows it at once
  float RawValue() const { return _value; }
  bool IsRunning() const { return _tween.IsPlaying(); }

  engine::Event<float> onProgressUpdate;  // with each value that is shown
  engine::Event<> onProgressComplete;     // the bar has come to rest: once for each value that was set

  engine::Ref<engine::ProgressBar> progressBar;
  engine::Ref<engine::ITextView> textLabel;  // none is possible
  std::string textLabelSuffix = "%";
  int tweenDurationMilliseconds = 500;
  DESCRIBE(AnimatedProgressBar, (Component), progressBar, textLabel, textLabelSuffix,
           tweenDurationMilliseconds, SetValue)

 protected:
  virtual std::string FormLabelText(float value) const;

 private:
  void Show(float value);
  void Complete();

  float _value = 0, _targetValue = 0;
  int _running = 0;  // values that were set since the bar last rested
  engine::Tween _tween;
};

// Rides on the end of a bar while it runs.
class AnimatedProgressFollower : public engine::Component {
 public:
  engine::Ref<AnimatedProgressBar> progress;
  void OnCreate() override;
  DESCRIBE(AnimatedProgressFollower, (Component), progress)

 private:
  void UpdatePosition();

  engine::Connections _connections;
};

}  // namespace ui
