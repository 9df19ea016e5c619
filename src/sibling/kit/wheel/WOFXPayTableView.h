#pragma once

#include "WOFUpgradeItem.h"
#include "WOFXCircleMarker.h"
#include "engine/touch/ToggleGroup.h"

namespace sibling {

// What a colour pays at its level and at the next ones, with a tab for each colour.
class WOFXPayTableView : public engine::Component {
 public:
  struct Row {
    engine::Ref<engine::ITextView> level;
    std::vector<engine::Ref<engine::ITextView>> sums;
    DESCRIBE(Row, (), level, sums)
  };

  void Refresh();
  void Close() { Owner().SetActive(false); }

  engine::Ref<engine::ToggleGroup> tabs;               // as the colours follow one another
  std::vector<engine::Ref<WOFXCircleMarker>> markers;  // of the tabs: how often the colour can be upgraded
  std::vector<Row> rows;                               // the first one is what the colour pays now
  engine::Ref<WOFUpgradeItem> upgrade;
  engine::Ref<engine::SceneObject> lackOfUpgradesHint;  // where upgrades come from
  void OnEnable() override;
  DESCRIBE(WOFXPayTableView, (Component), tabs, markers, rows, upgrade, lackOfUpgradesHint, Close)

 private:
  engine::Connection _tab;
};

}  // namespace sibling
