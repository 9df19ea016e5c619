/*
 * Fills the event's window and lobby button with the opened slot, and registers the windows, the
 * one for the end with a sample message.
 */
#include "OpenToAllWindow.h"

#include "framework/texts/Locale.h"
#include "framework/texts/LocaleExtension.h"

namespace events::open_to_all {

using framework::Locale;

REGISTER_EVENT_WINDOW(OpenToAllWindow, "openSlot", OpenToAllWindow::Open())
REGISTER_EVENT_WINDOW(OpenToAllEndWindow, "openSlot",
                      OpenToAllEndWindow::Show(Locale::GetText("open2all_end_available_message")))
REGISTER(OpenToAllLobbyButton)

void OpenToAllWindow::Update(const OpenToAllConfig& now) {
  using namespace framework;
  lobbyItem->ShowAlone(now.slotId);
  timer->StartTimer(now.endIn);
  // For a slotId "abc" the key is "open2all_slot_abc"; if the current locale lacks it, the general
  // text is shown.
  const std::string key = "open2all_slot_" + now.slotId;
  const bool isKnown = LocaleExtension::Contains(Locale::CurrentLocale(), key);
  descriptionLabel->SetText(Locale::GetText(isKnown ? key : "open2all_text"));
}

void OpenToAllLobbyButton::Update(const OpenToAllConfig& now) { lobbyItem->ShowAlone(now.slotId); }

}  // namespace events::open_to_all
