#include "WOFXPresenter.h"
#include "events/wheel_of_fortune/WOFButton.h"
#include "ui/FeaturePlace.h"

namespace sibling {

// The way to the wheel from each of the two maps.
class WOFXLobbyButton : public events::wheel_of_fortune::WheelLobbyButton<WOFXPresenter> {
 public:
  DESCRIBE(WOFXLobbyButton, (WheelLobbyButton))
};
REGISTER(WOFXLobbyButton)
static const ui::PartOfPlace onIslands("LobbyFeatures", "compass/button");
static const ui::PartOfPlace inPark("Park", "mill/button");

}  // namespace sibling
