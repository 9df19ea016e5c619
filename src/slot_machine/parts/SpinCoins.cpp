#include "SpinCoins.h"

namespace slot_machine {

namespace ServiceProvider = app::ServiceProvider;

void SpinCoins::Pay(int64_t bet) {
  const auto& user = ServiceProvider::userServices;
  user->NoteSpin();
  if (bet > 0) user->DecreaseMoney(bet);
  _version = user->Version();
}

// A profile that was taken over before doesn't know of the coins that the player has won or spent since; one
// that came before other news may lack them.
void SpinCoins::TakeOver(const app::ISlotMachineSpinParameters& spin) {
  const auto& user = ServiceProvider::userServices;
  const auto profile = spin.GetUserProfile();
  if (!profile || profile == std::exchange(_takenOver, profile)) return;
  if (user->Version() == _version)
    user->UpdateUserData(std::make_shared<app::SlotUserProfile>(*profile));
  else
    user->RefreshUserData();
  user->ExpectWin();  // by a pick
}

}  // namespace slot_machine
