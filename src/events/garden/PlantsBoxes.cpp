/*
 * Shows boxes of plants outside the garden's own scene: in flight, in the window of thanks and on
 * cards of the bank. The pictures and pieces come from one bundle, and PictureOfBox turns a type
 * into the name of its picture. For thanks and cards a PlantsBoxView is first loaded below its
 * place and then filled; loading takes time and may bring nothing, so its result is checked before
 * use.
 */
#include "PlantsBoxes.h"

#include "PlantsPresenter.h"
#include "engine/World.h"
#include "events/kit/EventCardsInBank.h"
#include "ui/FeaturePlace.h"
#include "ui/PieceOfBundle.h"

namespace events::garden {

using namespace engine;

REGISTER(PlantsBoxView)
REGISTER(ThanksWindowPlantsIconsProvider)
REGISTER(BankWindowSlotPlantsChestsController)
static const ui::PartOfPlace onCard("BankCard", "garden/card"),
    onHuntCard("TreasureHuntCard", "garden/card-of-hunt"), inThanks("Thanks", "garden/thanks");

static const std::string bundle = "events/plants/prefabs:";

// Types without a picture of their own, such as TUTOR_BOX_ID, look like the free box.
std::string PictureOfBox(int type) {
  switch (type) {
    case BRONZE_BOX_ID:
      return bundle + "crates/bronze";
    case SILVER_BOX_ID:
      return bundle + "crates/silver";
    case GOLD_BOX_ID:
      return bundle + "crates/gold";
    default:
      return bundle + "crates/free";
  }
}

void PlantsBoxView::ShowData(int boxType, int boxCount) {
  Owner().SetActive(boxCount > 0);
  box->ShowNamed(PictureOfBox(boxType));
  countLabel->SetText("×" + std::to_string(boxCount));
}

// The arguments are taken by value because they must last while the piece loads. The result is
// null if it didn't.
Task<Ref<PlantsBoxView>> PlantsBoxView::Load(Ref<SceneObject> place, std::string name) {
  const auto piece = co_await ui::LoadPiece(place, bundle + name);
  co_return piece ? piece->Get<PlantsBoxView>() : nullptr;
}

// For a plant the data is the type of the box. The model in the bundle is itself redrawn and
// returned, not a copy, so the next call changes its picture again.
SceneObject* PlantsFlyingItemProvider::GetFlyingObject(ui::ESlotResources type, int data) {
  if (type != ui::ESlotResources::Plant) return nullptr;
  const auto model = World::Current().assets.Find<SceneObject>(bundle + "FlyingChest");
  if (model) model->Get<SpriteRenderer>()->ShowNamed(PictureOfBox(data));
  return model.Get();
}

Task<Ref<SceneObject>> ThanksWindowPlantsIconsProvider::AddIcon(std::shared_ptr<const app::BankCard> card,
                                                                Ref<SceneObject> row) {
  // Null means that no icon is added.
  if (card->plantBoxNumber < 1 || !TheEvent().Running()) co_return nullptr;
  const auto view = co_await PlantsBoxView::Load(row, "ThanksWindowChest");
  if (!view) co_return nullptr;
  view->ShowData(card->plantBoxType, card->plantBoxNumber);
  co_return &view->Owner();
}

// Old boxes go first, or each update would add another. Type and count are passed on as numbers,
// since the card is only a reference and loading may outlast it.
void BankWindowSlotPlantsChestsController::UpdateData(const app::BankCard& card) {
  for (SceneObject* child : Owner().Children()) child->Destroy();
  if (card.plantBoxNumber > 0) Run(Show(card.plantBoxType, card.plantBoxNumber));
}
Task<> BankWindowSlotPlantsChestsController::Show(int boxType, int boxCount) {
  if (const auto view = co_await PlantsBoxView::Load(&Owner(), "BankChest"))
    view->ShowData(boxType, boxCount);
}

// Supplies just the event and the look of its cards; the rest is inherited from EventCardsInBank.
class PlantsEventBankWindowController : public EventCardsInBank {
 public:
  DESCRIBE(PlantsEventBankWindowController, (EventCardsInBank))

 protected:
  const TimedEvent& Event() const override { return TheEvent(); }
  std::string Look() const override { return "events/plants/bank:PlantsEventSlotPrefabsCollection"; }
};
REGISTER(PlantsEventBankWindowController)
static const ui::PartOfPlace inBank("Bank", "garden/bank");

}  // namespace events::garden
