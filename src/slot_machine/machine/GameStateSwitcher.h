/*
 * Declares the switcher that shows one group of objects and components for the reels and another
 * for the bonus game, with covers over both while loading. Empty entries in the lists are skipped.
 */
#pragma once

#include <vector>

#include "AbstractGameStateSwitcher.h"
#include "engine/Event.h"

namespace slot_machine {

// Shows the objects of each state.
class GameStateSwitcher : public AbstractGameStateSwitcher {
 public:
  void ExitLoadingState() override;
  void Switch(bool bonusGame) override;
  std::shared_ptr<app::IAction> HideLoading(float additionalWaitTime) override;

  void OnCreate() override;
  void OnUpdate() override;

  std::vector<engine::Ref<engine::SceneObject>> slots, bonusGame, loading;
  std::vector<engine::Ref<engine::Component>> slotsEnable, bonusGameEnable;
  DESCRIBE(GameStateSwitcher, (AbstractGameStateSwitcher), slots, bonusGame, loading, slotsEnable,
           bonusGameEnable)

 private:
  engine::Task<> LiftCover(float additionalWaitTime);
  void UpdateCurState();

  // Game time at creation, from which the cover's time is counted.
  double _startTime = 0;
  // Once true it stays so, and LiftCover then leaves screen and windows locked.
  bool _isLeaving = false;
  engine::Connection _sceneLoadBegin;
  // The value of state that Switch last carried out.
  bool _lastState = false;
};

}  // namespace slot_machine
