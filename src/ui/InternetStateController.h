#pragma once

#include <vector>

#include "app/connection/NetworkStateProvider.h"
#include "engine/Component.h"

namespace ui {

// Tells the player in the lobby and in slots how the way to the server is: by a sign while answers are slow,
// and by a window when nothing gets through. Both go as soon as that is over. Where the game loads, a
// TroubleNotice tells more.
class InternetStateController : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> warningIcon;
  std::vector<app::InternetState> showIconWhen{app::InternetState::LongWaitWarning,
                                               app::InternetState::Timeout, app::InternetState::HostNotFound};
  // A ping soon tells what a timeout means, and whoever has asked tells of a refusal.
  std::vector<app::InternetState> resetWhen{app::InternetState::NoInternet};
  void OnStart() override { Run(Follow()); }
  DESCRIBE(InternetStateController, (Component), warningIcon, showIconWhen, resetWhen)

 private:
  engine::Task<> Follow();
  void OnNetworkStateChanged(app::NetworkStateProvider& network);
  void ShowResetWindow(bool isShown, const std::string& debugInfo);

  bool _isResetWindowShown = false;
  engine::Connection _stateChanged;
};

}  // namespace ui
