#pragma once

#include "JourneyEvent.h"
#include "events/kit/EventWindow.h"
#include "ui/rewards/RewardsRow.h"

namespace events::journey {

// The chest at the end of the road.
class JourneyRewardWindow : public EventWindow<ui::WindowType::JourneyRewardWindow, JourneyEvent> {
 public:
  static constexpr std::string (*Path)() = nullptr;  // it comes with the app
  void ClaimReward();

  engine::Ref<ui::RewardsRow> rewards;
  engine::Ref<engine::SceneObject> claimButton;  // from which they fly
  DESCRIBE(JourneyRewardWindow, (EventWindow), rewards, claimButton, ClaimReward)

 protected:
  void Update(const JourneyEventsConfig& now) override;

 private:
  engine::Task<> Claim();
};

}  // namespace events::journey
