#pragma once

#include "JourneyEvent.h"
#include "events/kit/EventWindow.h"
#include "ui/hints/DescriptionHint.h"
#include "ui/rewards/RewardsRow.h"

namespace events::journey {

// Tells about the chest at the end of the road, which the statistics want to know.
class JourneyChestHint : public ui::DescriptionHint {
 public:
  DESCRIBE(JourneyChestHint, (DescriptionHint))

 protected:
  void OnShow(bool show) override;

 private:
  bool _isShown = false;
};

// That chest.
class JourneyRewardWindow : public EventWindow<ui::WindowType::JourneyRewardWindow, JourneyEvent> {
 public:
  static constexpr std::string (*Path)() = nullptr;  // it comes with the app
  void ClaimReward();
  void OpenChestInfo() { chestInfo->Show(); }

  engine::Ref<ui::RewardsRow> rewards;
  engine::Ref<engine::SceneObject> claimButton;  // from which they fly
  engine::Ref<JourneyChestHint> chestInfo;
  DESCRIBE(JourneyRewardWindow, (EventWindow), rewards, claimButton, chestInfo, ClaimReward, OpenChestInfo)

 protected:
  void Update(const JourneyEventsConfig& now) override;

 private:
  engine::Task<> Claim();
};

}  // namespace events::journey
