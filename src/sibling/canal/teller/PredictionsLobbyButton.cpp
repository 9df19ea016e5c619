/*
 * Marks the lobby's button while the player can pay for the next prediction, and opens the booth
 * when it is pressed.
 */
#include "PredictionsLobbyButton.h"

#include "DwPredictionsWindow.h"
#include "ui/FeaturePlace.h"

namespace sibling::canal {

REGISTER(PredictionsLobbyButton)

static const ui::PartOfPlace inPark("Park", "predictions/button");

// Whoever comes from a slot may have found tokens there.
void PredictionsLobbyButton::OnEnable() {
  // Connected before asking, so that the answer isn't missed; until it comes, the last line shows
  // what is already known.
  _changes = DwFortuneTeller::Current().OnChange.Connect([this] { UpdatePredictionState(); });
  DwFortuneTeller::Current().RequestConfig();
  UpdatePredictionState();
}

void PredictionsLobbyButton::UpdatePredictionState() {
  predictionAvailable->SetActive(DwFortuneTeller::Current().CanMadeNextPrediction());
}

void PredictionsLobbyButton::OnPress() { DwPredictionsWindow::Show(); }

}  // namespace sibling::canal
