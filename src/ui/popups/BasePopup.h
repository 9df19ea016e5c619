#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "app/slot/IAction.h"
#include "engine/Event.h"
#include "engine/SceneObject.h"
#include "engine/motion/Tween.h"
#include "engine/sound/AudioClip.h"
#include "ui/hints/IHintView.h"

namespace ui {

// A small panel that slides in from outside the screen, stays a while and slides out again. The game goes on
// meanwhile. Those of a group wait for each other, if they ask the hints' manager for their turn.
class BasePopup : public engine::Component, public app::IStoppableAction, public IHintView {
 public:
  void Init();           // closed and hidden, for a popup that was just made
  void Play() override;  // while it slides out it comes back afterwards
  void Stop() override { StopWithCallback(nullptr); }
  void StopWithCallback(std::function<void()> onComplete);
  void StopImmediately();
  bool InProgress() override { return _slide.IsPlaying() || _openSince; }
  HintGroup Group() const override { return group; }
  uint32_t HintPriority() const override { return uint32_t(priority); }
  float Patience() const override { return patience; }

  engine::Event<> OnHintOpened;
  engine::Event<> OnHintClosed;

  float openAnimationDuration = 1, closeAnimationDuration = 1;
  int popupShowDuration = 0;            // seconds for which it stands open
  engine::Curve openCurve, closeCurve;  // smooth at both ends unless set
  engine::Vector3 closedPosition, openedPosition;
  engine::Ref<engine::SceneObject> transformToAnimate;  // the part that slides
  engine::Ref<engine::AudioClip> openSound;
  std::vector<engine::Ref<engine::SceneObject>> additionalObjectsToShow;
  bool stopable = false;  // the next popup that plays takes its place at once
  bool locked = false;    // nothing moves, shows or hides it
  HintGroup group = HintGroup::Default;
  int priority = 1;
  float patience = 0;

  void OnCreate() override;
  void OnUpdate() override;
  DESCRIBE(BasePopup, (Component), openAnimationDuration, closeAnimationDuration, popupShowDuration,
           openCurve, closeCurve, closedPosition, openedPosition, transformToAnimate, openSound,
           additionalObjectsToShow, stopable, locked, group, priority, patience, Play, Stop, StopImmediately)

 protected:
  virtual void OnPlay() {}
  virtual void PlaySound();
  virtual void OnShow(bool /*show*/) {}

 private:
  void PlayOpenAnimation();
  void PlayCloseAnimation(std::function<void()> onComplete);
  void Opened();
  void Closed();
  void TellWhoWaits();
  void Show(bool show);

  engine::Tween _slide;
  bool _isClosing = false;  // what the slide does
  bool _isWanted = false;   // open; the end of a slide turns to what is wanted
  std::optional<double> _openSince;
  std::vector<std::function<void()>> _onCloseComplete;
};

}  // namespace ui
