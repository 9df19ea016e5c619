#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "Bonus.h"
#include "ILevelUpProcessing.h"
#include "LevelUpData.h"
#include "app/services/Replaceable.h"
#include "engine/Event.h"
#include "engine/Geometry.h"

namespace app {

// How rewards look to the player: windows, and icons that fly to their counters. Where nothing is overridden,
// the player just has them.
class IRewardsUI : public Replaceable<IRewardsUI> {
 public:
  // For a reward that the player has asked for in vain: tells them why. The server may have booked it all the
  // same, so their coins are asked for anew. The text is for a failure that doesn't say why.
  static void ExplainFailure(const std::string& error, std::string_view text = "command_error");
  // For what comes again by itself: the player needn't try again at once.
  static constexpr auto waitsForNextVisit = "claim_waits";

  // A new level. Each may have no action.
  virtual std::shared_ptr<IAction> ShowLevelUpHints(const LevelUpToProcess&) { return nullptr; }
  // One window after another: of the slots that the new level opens, and of its journey.
  virtual std::shared_ptr<IAction> ShowNewSlots(const std::vector<std::string>& /*slots*/,
                                                std::shared_ptr<const LevelUpData>, bool /*hasQuest*/) {
    return nullptr;
  }
  virtual void UnlockInLobby(const std::string& /*slot*/) {}  // as soon as the player sees it there

  // A gift. The player takes it by a button, whose place is told.
  virtual void ShowBonus(Bonus::Link, std::function<void(const engine::Vector3& button)> /*onClaim*/) {}
  virtual void ShowMessage(const std::string& /*text*/) {}
  virtual void Fly(const ResourcesBonusReward& /*reward*/, const engine::Vector3& /*from*/,
                   std::function<void()> onLanded) {
    engine::Fire(onLanded);
  }
  // The player has got more of it: whoever shows it asks the server again.
  virtual void Refresh(ResourceType) {}
};

}  // namespace app
