#pragma once

#include <optional>

#include "OptionsWindowFunPageNewsMarker.h"
#include "ui/community/CommunityNewsController.h"
#include "ui/community/JoinCommunityController.h"

namespace ui {

// Counts on the menu's button what waits for the player in the game's community.
class UIMenuNewsMarkerController : public engine::Component {
 public:
  void UpdateInfo();  // asks the server; the player has to be known
  int FanPageNewsCount() const;
  bool TryOpenFanPage();  // false when nothing is new there
  static bool TryOpenFanPageStatic(CommunityNewsController* communityNews,
                                   JoinCommunityController* joinCommunity);

  engine::Ref<OptionsWindowFunPageNewsMarker> marker;
  DESCRIBE(UIMenuNewsMarkerController, (Component), marker)

 private:
  void UpdateNewsMarker() { marker->ShowMarker(FanPageNewsCount()); }

  std::optional<CommunityNewsController> _communityNewsController;
  engine::Ref<JoinCommunityController> _joinCommunityController;
  engine::Connections _connections;
};

}  // namespace ui
