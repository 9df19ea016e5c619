#pragma once

#include "engine/picture/ITextView.h"
#include "engine/touch/Grid.h"
#include "events/wheel_of_fortune/WheelEvent.h"
#include "ui/PressedLook.h"

namespace sibling {

// Adds up what the needles have pointed to, and lets the player take it.
class WOFXRewardView : public engine::Component {
 public:
  // Until the player has taken the coins. Those of the sectors are as the wheel shows them.
  engine::Task<> ShowResult(events::wheel_of_fortune::WOFResult result, std::vector<int64_t> coinsOfSectors);
  void OnButtonCollect();

  engine::Ref<engine::ITextView> mainSectorReward, purchaseBonus, socialConnectBonus, totalReward;
  engine::Ref<engine::SceneObject> socialPart;  // isn't there where nobody can sign in
  engine::Ref<engine::Grid> parts;
  engine::Ref<ui::PressedLook> collectButton;
  void OnDisable() override;
  DESCRIBE(WOFXRewardView, (Component), mainSectorReward, purchaseBonus, socialConnectBonus, totalReward,
           socialPart, parts, collectButton, OnButtonCollect)

 private:
  events::wheel_of_fortune::WOFResult _result;
};

}  // namespace sibling
