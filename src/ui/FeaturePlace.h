#pragma once

#include <string>

#include "engine/Component.h"

namespace ui {

// A place in a scene or on the display where features of folders above show themselves:
//
//   {"name": "Offers", "FeaturePlace": "LobbyOffers"}
//
// Each of them tells in its .cpp which template it puts there:
//
//   static const PartOfPlace starterOffer("LobbyOffers", "promo/starter-offer");
class FeaturePlace : public engine::Component {
 public:
  std::string place;

  void OnCreate() override;
  DESCRIBE(FeaturePlace, (Component), place)
};

// Several in one place come in the order of their templates' names.
class PartOfPlace {
 public:
  PartOfPlace(const std::string& place, const std::string& templateName);
};

}  // namespace ui
