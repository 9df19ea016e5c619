#pragma once

#include <source_location>
#include <string>
#include <vector>

#include "engine/Component.h"

namespace ui {

// A place in a scene or on the display where features of folders above show themselves:
//
//   {"name": "Offers", "FeaturePlace": "LobbyOffers"}
//
// Each of them tells in its .cpp which template it puts there:
//
//   static const PartOfPlace starterOffer("LobbyOffers", "promo/starter-offer");
//
// The lobby has "LobbyFeatures" for what there is today and "LobbyLevel" for what the player is. In four
// places buttons take turns (lobby::LobbyEventButtonsViewController): "LobbyUpperBanner" and
// "LobbyLowerBanner" for what can be played for, "LobbyOffers" for what can be bought and "LobbyEvents" for
// what else is on. "Lobby" is for what only opens windows. Each slot has "Slot", over its reels "BetChooser",
// on the edge of its bet "Bet", and while it is played for a quest "Quest". The display has "SpinButton", and
// "ShopButton" wherever it leads into the bank. Each slot's tile has "Tile".
//
// They come once all services are there, the player's profile and the bundles' list among them, so that none
// waits for these.
class FeaturePlace : public engine::Component {
 public:
  std::string place;
  std::vector<std::string> order;  // of the templates; all others come behind, in the order of their names

  void OnEnable() override;
  DESCRIBE(FeaturePlace, (Component), place, order)

 private:
  engine::Task<> FillOnceServicesStand();
  void Fill();

  bool _isFilled = false;
};

class PartOfPlace {
 public:
  PartOfPlace(const std::string& place, const std::string& templateName,
              std::source_location where = std::source_location::current());
};

}  // namespace ui
