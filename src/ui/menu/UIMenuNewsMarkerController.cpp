/*
 * Joins community news and the reward for joining into one count from 0 to 2. UpdateInfo connects
 * to both sources once and asks them again on each call, and their events then renew the marker.
 * Before its first call the count is 0 and TryOpenFanPage gives false.
 */
#include "UIMenuNewsMarkerController.h"

#include "app/features/FeatureManagersContainer.h"
#include "app/services/ISlotGameInterface.h"

namespace ui {

REGISTER(UIMenuNewsMarkerController)

void UIMenuNewsMarkerController::UpdateInfo() {
  // Connecting again on a later call would add a second set of handlers.
  if (!_communityNewsController) {
    _communityNewsController.emplace(app::ServiceProvider::slotGameInterface->Get<CommunityCommands>());
    _connections += _communityNewsController->OnUpdate.Connect([this] { UpdateNewsMarker(); });
    _joinCommunityController = &app::PresenterOf<JoinCommunityController>();
    _connections += _joinCommunityController->OnStateChanged.Connect([this](auto&) { UpdateNewsMarker(); });
  }
  _communityNewsController->GetSocialNews();
  _joinCommunityController->RequestConfig();
}

int UIMenuNewsMarkerController::FanPageNewsCount() const {
  const bool hasNews = _communityNewsController && _communityNewsController->HasNews();
  const bool hasReward = _joinCommunityController && _joinCommunityController->HasReward();
  return int(hasNews) + int(hasReward);
}

bool UIMenuNewsMarkerController::TryOpenFanPage() {
  return _communityNewsController &&
         TryOpenFanPageStatic(&*_communityNewsController, _joinCommunityController.Get());
}

// The reward comes first.
bool UIMenuNewsMarkerController::TryOpenFanPageStatic(CommunityNewsController* communityNews,
                                                      JoinCommunityController* joinCommunity) {
  // One press opens one thing. With both waiting, the news is left for a press when the reward is
  // gone.
  if (joinCommunity && joinCommunity->HasReward()) {
    joinCommunity->ShowCommunityReward();
    return true;
  }
  if (!communityNews || !communityNews->HasNews()) return false;
  communityNews->ShowCommunityNews();
  return true;
}

}  // namespace ui
