#pragma once

#include "commerce/bank/BankWindowSlot.h"
#include "engine/picture/ITextView.h"
#include "ui/dialogs/ThanksWindow.h"
#include "ui/flights/ResourcesAnimationManager.h"

namespace events::garden {

// The picture of a box, in a bundle that all have who show the garden.
std::string PictureOfBox(int type);

// Boxes that come with something else: which, and how many.
class PlantsBoxView : public engine::Component {
 public:
  void ShowData(int boxType, int boxCount);
  // Puts one of them below an object, with the garden's bundle.
  static engine::Task<engine::Ref<PlantsBoxView>> Load(engine::Ref<engine::SceneObject> place,
                                                       std::string name);

  engine::Ref<engine::SpriteRenderer> box;
  engine::Ref<engine::ITextView> countLabel;
  DESCRIBE(PlantsBoxView, (Component), box, countLabel)
};

// Lets a box fly as it looks. Who counts boxes has the bundle with their pictures.
class PlantsFlyingItemProvider : public ui::FlyingItemProvider {
 public:
  engine::SceneObject* GetFlyingObject(ui::ESlotResources type, int data) override;
};

// In the window that thanks for a purchase.
class ThanksWindowPlantsIconsProvider : public ui::ThanksWindowDonateAdditionalIconsProvider {
 public:
  engine::Task<engine::Ref<engine::SceneObject>> AddIcon(std::shared_ptr<const app::BankCard> card,
                                                         engine::Ref<engine::SceneObject> row) override;
  DESCRIBE(ThanksWindowPlantsIconsProvider, (ThanksWindowDonateAdditionalIconsProvider))
};

// On a card of the bank.
class BankWindowSlotPlantsChestsController : public commerce::AbstractBankWindowSlotComponent {
 public:
  void UpdateData(const app::BankCard& card) override;
  DESCRIBE(BankWindowSlotPlantsChestsController, (AbstractBankWindowSlotComponent))

 private:
  engine::Task<> Show(int boxType, int boxCount);
};

}  // namespace events::garden
