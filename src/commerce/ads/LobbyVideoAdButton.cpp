/*
 * Shows or hides the lobby's button as the ad controller's state changes, and opens the video
 * window from it.
 */
#include "LobbyVideoAdButton.h"

#include "ui/FeaturePlace.h"

namespace commerce {

using app::ServiceProvider::slotVideoAdController;

REGISTER(LobbyVideoAdButton)
static const ui::PartOfPlace inLobby("LobbyFeatures", "lobby/gift-by-video");

void LobbyVideoAdButton::OnStart() {
  _connections += slotVideoAdController->OnConfigChanged.Connect([this] { Update(); });
  _connections += slotVideoAdController->OnVideoAvailabilityChanged.Connect([this] { Update(); });
  // Sets the state known so far. The request after it brings a fresh config, whose event runs
  // Update again.
  Update();
  slotVideoAdController->UpdateAdsConfig();
}

void LobbyVideoAdButton::Update() {
  Owner().SetActive(slotVideoAdController->ShowBanner());
  // Videos below the first step keep the button, but not the call.
  call->SetActive(slotVideoAdController->Reward() > 0);
}

void LobbyVideoAdButton::Open() const { slotVideoAdController->ShowWindow("lobby", false); }

}  // namespace commerce
