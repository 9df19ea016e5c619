#pragma once

#include "OpenToAllEvent.h"
#include "events/kit/EventView.h"
#include "events/kit/EventWindow.h"
#include "lobby/tiles/LobbyItem.h"

namespace events::open_to_all {

// The carpet is rolled out before one booth: its tile, by which it can be played at once.
class OpenToAllWindow : public EventWindow<ui::WindowType::OpenToAllWindow, OpenToAllEvent> {
 public:
  engine::Ref<lobby::LobbyItem> lobbyItem;
  engine::Ref<ui::BaseTimer> timer;
  engine::Ref<engine::ITextView> descriptionLabel;  // of the slot, or of the event where it has none
  DESCRIBE(OpenToAllWindow, (EventWindow), lobbyItem, timer, descriptionLabel)

 protected:
  void Update(const OpenToAllConfig& now) override;
};

// The banner in the lobby, with the same tile.
class OpenToAllLobbyButton : public EventViewOf<OpenToAllEvent> {
 public:
  engine::Ref<lobby::LobbyItem> lobbyItem;
  DESCRIBE(OpenToAllLobbyButton, (EventViewOf), lobbyItem)

 protected:
  void Update(const OpenToAllConfig& now) override;
};

// The rope is back: whether the player may stay.
class OpenToAllEndWindow : public ui::WindowOf<ui::WindowType::OpenToAllEndWindow, std::string> {
 public:
  static std::string Path() { return "open_to_all:OpenToAllEndWindow"; }

  engine::Ref<engine::ITextView> messageLabel;
  DESCRIBE(OpenToAllEndWindow, (WindowOf), messageLabel)

 protected:
  void Fill(const std::string& message) override { messageLabel->SetText(message); }
};

}  // namespace events::open_to_all
