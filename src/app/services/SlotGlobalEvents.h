#pragma once

#include <string>

#include "ServiceProvider.h"
#include "engine/Event.h"

namespace app {

class ISlotMachine;
struct AchievementData;
struct DailyChallengePopupData;
struct LevelUpData;

class ISocialNetworkLight {
 public:
  virtual ~ISocialNetworkLight() = default;
  // False for the stand-in after a change of account.
  virtual bool IsRealNetwork() const = 0;
};

// Moments that many parts of the game react to. Whoever brings one about fires its event.
class SlotGlobalEvents : public engine::Object {
 public:
  SlotGlobalEvents();

  engine::Event<const ISocialNetworkLight&> OnUserLoggedIn;
  engine::Event<> OnFirstTutorialComplete;
  engine::Event<const LevelUpData&, ISlotMachine&, bool /*showHint*/> OnLevelUp;
  engine::Event<const AchievementData&> OnAchievementGet;
  engine::Event<const DailyChallengePopupData&> OnDaillyChallengeComplete;
  engine::Event<> OnMissionComplete;
  engine::Event<> OnJackpotWin;
  engine::Event<> OnResume;  // the app comes back from the background
  engine::Event<const std::string& /*currencyCode*/, float /*price*/> OnPurchaseComplete;

 private:
  engine::Connection _resume;
};

}  // namespace app
