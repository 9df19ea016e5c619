#pragma once

#include <string>

#include "ServiceProvider.h"
#include "engine/Event.h"

namespace app {

class ISlotMachine;
struct LevelUpData;

// What the display of a slot tells of an achievement that was just reached.
struct AchievementPopupData {
  std::string icon, title, slotName;  // the slot's as players read it
};

// The same for a task of the day.
struct DailyChallengePopupData {
  std::string icon, description;
  int64_t goal = 0;
  int tasksComplete = 0;    // of today, with this one
  bool canCollect = false;  // it was the last one, and these are its rewards
  int64_t coinsReward = 0;
  int upgradesReward = 0;
};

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
  engine::Event<const AchievementPopupData&> OnAchievementGet;
  engine::Event<const DailyChallengePopupData&> OnDaillyChallengeComplete;
  engine::Event<> OnMissionComplete;
  engine::Event<> OnJackpotWin;
  engine::Event<> OnResume;  // the app comes back from the background
  engine::Event<const std::string& /*currencyCode*/, float /*price*/> OnPurchaseComplete;

 private:
  engine::Connection _resume;
};

}  // namespace app
