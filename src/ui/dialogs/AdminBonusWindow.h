#pragma once

#include <string>
#include <vector>

#include "app/rewards/ResourcesBonus.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/picture/TextMesh.h"
#include "ui/StackedParts.h"
#include "ui/widgets/AlignObjects.h"
#include "ui/windows/WindowOf.h"

namespace ui {

struct AdminBonusWindowInfo {
  std::string message;
  std::vector<app::ResourcesBonusReward> rewards;
  std::function<void(const engine::Vector3& button)> onClaim;
};

// A gift of the game's operators. The player leaves it by taking it.
class AdminBonusWindow : public WindowOf<WindowType::AdminBonusWindow, AdminBonusWindowInfo> {
 public:
  // Shows how much there is of one thing, and nothing where there is none.
  struct RewardItem {
    app::ResourceType type = app::ResourceType::None;
    engine::Ref<engine::SceneObject> itemObject;
    engine::Ref<engine::TextMesh> text;
    engine::Ref<engine::SpriteRenderer> icon;  // only of what comes in several looks
    std::vector<std::string> looks;            // by kind
    DESCRIBE(RewardItem, (), type, itemObject, text, icon, looks)
  };
  engine::Ref<engine::TextMesh> messageLabel;
  std::vector<RewardItem> items;
  engine::Ref<AlignObjects> grid;
  engine::Ref<engine::SceneObject> claimBtnTransf;
  engine::Ref<StackedParts> parts;

  void CollectReward();
  bool TryClose() override { return true; }
  DESCRIBE(AdminBonusWindow, (WindowOf), messageLabel, items, grid, claimBtnTransf, parts, CollectReward)

 protected:
  void Fill(const AdminBonusWindowInfo& gift) override;
};

}  // namespace ui
