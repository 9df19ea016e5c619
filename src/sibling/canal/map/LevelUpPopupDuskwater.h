#pragma once

#include "ui/popups/LevelUpPopup.h"

namespace sibling::canal {

// A new level also makes the mill wheel better. It takes the place of the display's own popup.
class LevelUpPopupDuskwater : public ui::LevelUpPopup {
 public:
  void SetData(const app::LevelUpData& data, const app::ISlotMachine& machine) override;

  engine::Ref<engine::TextMesh> upgrades;
  void OnStart() override;
  DESCRIBE(LevelUpPopupDuskwater, (LevelUpPopup), upgrades)
};

}  // namespace sibling::canal
