#pragma once

#include <map>

#include "GnomesFreeSpinsCrystalsInfoPanel.h"
#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "slot_machine/reels/ReelThinner.h"

namespace themes::gnomes {

// In free spins crystals are collected as they burst. The server tells of each kind, by its icon, how far the
// player is; a panel shows it.
class GnomesFreeSpinsParser : public app::ExtraSpinActionsParserAbstract, public app::IExtraActionApplyState {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnFreeSpinsStart(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnFreeSpinsEnd(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnBeforePlayLinesAnimation(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  void ApplyState(const app::SpinInfo& info) override;

  // The icon that a kind has on the reels now.
  int GetIconId(int kind) const;

  engine::Ref<GnomesFreeSpinsCrystalsInfoPanel> crystalsInfoPanel;
  float timeBeforeEndFreespins = 1;  // seconds
  DESCRIBE(GnomesFreeSpinsParser, (ExtraSpinActionsParserAbstract), crystalsInfoPanel, timeBeforeEndFreespins)

 private:
  void Read(const app::SpinInfo& info);

  std::map<int, CrystalInfo> _crystals;  // by kind
};

// Lets crystals of the level that the player has reached rush by.
class GnomesFreeSpinGemSubstitution : public slot_machine::ReelThinner {
 public:
  void SetupNotThinnableRegion(int, int, int) override {}
  std::shared_ptr<const app::IReel> GetThinnedReel(const app::IReel& reel, int reelNumber) override;

  engine::Ref<GnomesFreeSpinsParser> freeSpinsParser;
  DESCRIBE(GnomesFreeSpinGemSubstitution, (ReelThinner), freeSpinsParser)
};

}  // namespace themes::gnomes
