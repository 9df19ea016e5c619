/*
 * Asks the service, if there is one, whether to announce the page, and tells it when the window is
 * filled.
 */
#include "SupportPageShowWindowComponent.h"

#include "SupportPageWindow.h"
#include "app/features/SupportPageService.h"

namespace ui {

REGISTER(SupportPageShowWindowComponent)

void SupportPageShowWindowComponent::OnEnable() {
  auto* const service = app::ServiceProvider::supportPage.Find();
  if (service && service->ShowWindow())
    SupportPageWindow::Show(engine::IfAlive(service, [service] { service->OnShowWindow(); }));
}

}  // namespace ui
