#pragma once

#include <string>

#include "engine/SceneObject.h"
#include "engine/motion/Animator.h"
#include "ui/hints/IHintView.h"

namespace ui {

// A hint that is on or off, and goes off by itself. While it is on, the next one takes its place at once.
class SwitchedHint : public engine::Component, public IHintView {
 public:
  float timeToClose = 2;  // in seconds

  void ToggleHint();
  void ShowHint();
  void StayOpened() { StopTasks(); }  // until it is stopped
  void Stop() override;
  bool InProgress() override { return _opened; }
  HintGroup Group() const override { return HintGroup::Default; }
  uint32_t HintPriority() const override { return _opened ? 1 : 0; }

  void OnDisable() override { Stop(); }
  DESCRIBE(SwitchedHint, (Component), timeToClose, ToggleHint, ShowHint, StayOpened, Stop)

 protected:
  virtual bool CanShow() const { return true; }
  virtual void Switch(bool on) = 0;

 private:
  void Open();
  engine::Task<> CloseLater();

  bool _opened = false;
};

// Its animator shows it.
class AnimatorHintView : public SwitchedHint {
 public:
  engine::Ref<engine::Animator> hintAnimator;
  std::string onTrigger = "On", offTrigger = "Off";
  bool hintEnabled = true;

  void OnDisable() override;
  DESCRIBE(AnimatorHintView, (SwitchedHint), hintAnimator, onTrigger, offTrigger, hintEnabled)

 protected:
  bool CanShow() const override { return hintEnabled && Owner().IsActiveInHierarchy(); }
  void Switch(bool on) override { hintAnimator->SetTrigger(on ? onTrigger : offTrigger); }
};

// Its object is there or not.
class SimpleOnOffHint : public SwitchedHint {
 public:
  DESCRIBE(SimpleOnOffHint, (SwitchedHint))

 protected:
  void Switch(bool on) override { Owner().SetActive(on); }
};

}  // namespace ui
