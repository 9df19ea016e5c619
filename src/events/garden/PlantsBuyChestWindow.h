#pragma once

#include "PlantsOpenChestView.h"
#include "app/shop/BankCard.h"
#include "ui/widgets/Pages.h"

namespace events::garden {

// Boxes that can be bought: how many, and what the best plants in them bear.
class PlantsBuyChestWindowItem : public engine::Component {
 public:
  void ShowPurchase(const app::BankCard& card);
  void Buy();

  engine::Ref<engine::SpriteRenderer> box;
  engine::Ref<engine::ITextView> countLabel, priceLabel, levelLabel, speedLabel;
  DESCRIBE(PlantsBuyChestWindowItem, (Component), box, countLabel, priceLabel, levelLabel, speedLabel, Buy)

 private:
  std::string _productId;
};

class PlantsBuyChestWindow : public PlantsPanel {
 public:
  engine::Ref<PlantsBuyChestWindowItem> chestItemPrefab;
  engine::Ref<engine::SceneObject> grid;
  void OnEnable() override;
  void OnDisable() override;
  DESCRIBE(PlantsBuyChestWindow, (PlantsPanel), chestItemPrefab, grid)

 private:
  void ShowCards();

  engine::Connection _cards;
};

// All plants there are, page by page. Those that the player never had are a riddle.
class PlantsPayTable : public PlantsPanel {
 public:
  engine::Ref<ui::Pages> pages;  // each has its own part of the plants
  void OnEnable() override;
  DESCRIBE(PlantsPayTable, (PlantsPanel), pages)
};

}  // namespace events::garden
