#pragma once

#include "lobby/windows/NewSlotWindow.h"

namespace events::journey {

// Announces the journey that a new level has opened, and what else the level brings.
class NewJourneyWindow
    : public ui::WindowOf<ui::WindowType::NewJourneyWindow, std::shared_ptr<const app::LevelUpData>> {
 public:
  void OpenJourney() { Run(Go()); }

  engine::Ref<engine::ITextView> rewardLabel;
  engine::Ref<lobby::NewSlotWindowLevelInfoView> levelInfoView;
  engine::Ref<engine::SceneObject> busyIndicator;
  DESCRIBE(NewJourneyWindow, (WindowOf), rewardLabel, levelInfoView, busyIndicator, OpenJourney)

 protected:
  void Fill(const std::shared_ptr<const app::LevelUpData>& level) override;

 private:
  engine::Task<> Prepare();
  engine::Task<> Go();
};

}  // namespace events::journey
