#include "OpenToAllWindow.h"

#include "framework/texts/Locale.h"

namespace events::open_to_all {

using framework::Locale;

REGISTER_EVENT_WINDOW(OpenToAllWindow, "openSlot", OpenToAllWindow::Open())
REGISTER_EVENT_WINDOW(OpenToAllEndWindow, "openSlot",
                      OpenToAllEndWindow::Show(Locale::GetText("open2all_end_available_message")))
REGISTER(OpenToAllLobbyButton)

// Follows the downloads of the tile's slot.
static std::shared_ptr<lobby::LobbyProgressManager> FollowDownloads(const engine::Ref<lobby::LobbyItem>& tile,
                                                                    engine::Connections& connections) {
  auto manager = std::make_shared<lobby::LobbyProgressManager>();
  const auto update = [tile] {
    if (tile) tile->UpdateItem();
  };
  connections += manager->BundleLoadStart.Connect(update);
  connections += manager->BundleLoadComplete.Connect(update);
  return manager;
}

void OpenToAllWindow::OnCreate() { _progressManager = FollowDownloads(lobbyItem, _connections); }
void OpenToAllWindow::Update(const OpenToAllConfig& now) {
  TheEvent().ShowSlot(*lobbyItem, _progressManager);
  timer->StartTimer(now.endIn);
}

void OpenToAllLobbyButton::OnCreate() { _progressManager = FollowDownloads(lobbyItem, _connections); }
void OpenToAllLobbyButton::Update(const OpenToAllConfig&) {
  app::PresenterOf<OpenToAllEvent>().ShowSlot(*lobbyItem, _progressManager);
}

}  // namespace events::open_to_all
