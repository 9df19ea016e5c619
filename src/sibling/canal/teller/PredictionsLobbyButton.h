#pragma once

#include "engine/Event.h"
#include "engine/SceneObject.h"

namespace sibling::canal {

// Leads to the fortune teller, and calls when the player has the tokens for her.
class PredictionsLobbyButton : public engine::Component {
 public:
  void OnPress();

  engine::Ref<engine::SceneObject> predictionAvailable;
  void OnEnable() override;
  void OnDisable() override { _changes.Drop(); }
  DESCRIBE(PredictionsLobbyButton, (Component), predictionAvailable, OnPress)

 private:
  void UpdatePredictionState();

  engine::Connection _changes;
};

}  // namespace sibling::canal
