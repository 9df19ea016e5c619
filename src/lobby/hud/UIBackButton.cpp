#include "UIBackButton.h"

#include "IDisplayFeatures.h"
#include "framework/log/Log.h"

namespace lobby {

REGISTER(UIBackButton)

void UIBackButton::TryGoToLobby() {
  if (ui->IsTutorialBusy()) return framework::Log::Warning("Tuttorial exit");
  const auto leave = [loader = Owner().Get<SceneLoader>()] {
    if (loader && !loader->IsLoading()) loader->StartLoadScene();
  };
  const auto& machine = ui->GetPresenter().SlotMachine();
  if (machine)
    IDisplayFeatures::Leave(machine->Name(), leave);
  else
    leave();
}

}  // namespace lobby
