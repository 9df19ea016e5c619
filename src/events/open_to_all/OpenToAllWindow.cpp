#include "OpenToAllWindow.h"

#include "framework/texts/Locale.h"

namespace events::open_to_all {

using framework::Locale;

REGISTER_EVENT_WINDOW(OpenToAllWindow, "openSlot", OpenToAllWindow::Open())
REGISTER_EVENT_WINDOW(OpenToAllEndWindow, "openSlot",
                      OpenToAllEndWindow::Show(Locale::GetText("open2all_end_available_message")))
REGISTER(OpenToAllLobbyButton)

void OpenToAllWindow::Update(const OpenToAllConfig& now) {
  lobbyItem->ShowAlone(now.slotId);
  timer->StartTimer(now.endIn);
}

void OpenToAllLobbyButton::Update(const OpenToAllConfig& now) { lobbyItem->ShowAlone(now.slotId); }

}  // namespace events::open_to_all
