#pragma once

#include "PlantsPresenter.h"
#include "engine/picture/ITextView.h"
#include "engine/touch/ProgressBar.h"
#include "events/kit/EventView.h"

namespace events::garden {

// The garden in the lobby: how full its store is, how many boxes wait, and when the next free one comes.
class PlantsLobbyButton : public EventViewOf<PlantsPresenter> {
 public:
  engine::Ref<ui::BaseTimer> nextBox;
  engine::Ref<engine::ProgressBar> progressBar;
  engine::Ref<engine::SceneObject> coinsReadyController;  // the store is full
  engine::Ref<engine::SceneObject> chestsCountRoot;
  engine::Ref<engine::ITextView> chestsCountLabel;
  void OnStart() override { Run(TheEvent().KeepUpToDate()); }
  void OnUpdate() override;
  DESCRIBE(PlantsLobbyButton, (EventViewOf), nextBox, progressBar, coinsReadyController, chestsCountRoot,
           chestsCountLabel)

 protected:
  void Update(const PlantsConfig& now) override;
};

}  // namespace events::garden
