#pragma once

#include "ExpBusterPresenter.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/sound/AudioClip.h"
#include "events/kit/EventView.h"

namespace events::exp_booster {

// A booster as players see it everywhere: a rocket on a stick, with as many stars as it multiplies by.
class ExpBusterView : public engine::Component {
 public:
  void Show(const ExpBusterConfig& config);
  void Launch();  // to the display's booster, which runs from now on

  engine::Ref<engine::SpriteRenderer> icon;
  engine::Ref<engine::ITextView> timeLabel;
  engine::Ref<engine::SceneObject> flight;  // the model of what flies
  engine::Ref<engine::AudioClip> launchSound;
  DESCRIBE(ExpBusterView, (Component), icon, timeLabel, flight, launchSound)
};

// In the lobby's corner: the strongest that waits.
class ExpBusterEventButton : public EventViewOf<ExpBusterPresenter> {
 public:
  engine::Ref<ExpBusterView> view;
  DESCRIBE(ExpBusterEventButton, (EventViewOf), view)

 protected:
  void Update(const WaitingBoosters& now) override { view->Show(now.waiting.front()); }
};

// The same in the panel of a slot, where the player can start it at once.
class X2InfoHintContentView : public EventHintPage {
 public:
  void ActivateBuster();

  engine::Ref<ExpBusterView> view;
  DESCRIBE(X2InfoHintContentView, (EventHintPage), view, ActivateBuster)

 protected:
  void Refresh() override;

 private:
  ExpBusterPresenter& Presenter() const { return dynamic_cast<ExpBusterPresenter&>(*_event); }

  int _multiplier = 0;        // of the booster that is shown
  double _takesTapsFrom = 0;  // a moment after it has taken the place of another one
};

}  // namespace events::exp_booster
