#pragma once

#include <set>

#include "AchievementsViews.h"
#include "ui/widgets/TileStrip.h"
#include "ui/windows/WindowOf.h"

namespace events::achievements {

// All achievements of the player, by slot, and what their stars are good for.
class AchievementsWindow : public ui::WindowOf<ui::WindowType::AchievementsWindow> {
 public:
  static std::string Path() { return "achievements:AchievementsWindow"; }

  engine::Ref<ui::TileStrip> tabs, cards;
  engine::Ref<AchievementWindowStarsProgressPanel> starsProgressPanel;
  engine::Ref<engine::SceneObject> flyingStar;  // a model
  DESCRIBE(AchievementsWindow, (WindowOf), tabs, cards, starsProgressPanel, flyingStar)

 protected:
  void Fill(const ui::Nothing&) override;
  void OnClosed() override;

 private:
  void ReadTabs();
  void ShowTab(engine::SceneObject& tab, size_t index);
  void ShowCards();
  void ShowCard(engine::SceneObject& card, const AchievementData& achievement);
  void Update();
  engine::Task<> Claim(AchievementData achievement, engine::Ref<AchievementWindowSlot> card);
  engine::Task<> FlyStars(int count, engine::Vector2 from);

  std::vector<AchievementTabSlotData> _tabs;
  size_t _tab = 0;
  std::vector<AchievementData> _achievements;  // of this tab
  std::set<int> _claimed;                      // whose reward is on its way
  engine::Connection _change;
};

}  // namespace events::achievements
