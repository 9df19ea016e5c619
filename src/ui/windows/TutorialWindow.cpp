/*
 * Keeps a number per explained window in the preferences: at 0 TryShowOneTime asks for the
 * explanation, and closing it writes 1.
 */
#include "TutorialWindow.h"

#include "engine/platform/Preferences.h"

namespace ui {

using engine::Preferences;

REGISTER_WINDOW(TutorialWindow, TutorialWindow::Show(WindowType::MissionsWindow))

static std::string KeyOf(WindowType explained) {
  return "tutorialWindow_" + std::string(engine::NameOf(explained));
}

void TutorialWindow::TryShowOneTime(WindowType explained) {
  if (Preferences::GetInteger(KeyOf(explained)) == 0) Show(explained);
}

void TutorialWindow::Fill(const WindowType& explained) {
  for (const auto& page : config) page.container->SetActive(page.tutorialType == explained);
}

// Written at closing, so a request that is dropped while it waits leaves the key at 0.
void TutorialWindow::OnClosed() { Preferences::SetInteger(KeyOf(Opened()), 1); }

}  // namespace ui
