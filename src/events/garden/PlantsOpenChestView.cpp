/*
 * Runs the panels over the garden: a plant's card, the news of a new level, and the opening of a
 * box. The last two are tasks that wait for the player, so their caller goes on when the panel is
 * done with.
 */
#include "PlantsOpenChestView.h"

#include "PlantsPresenter.h"
#include "engine/Finally.h"
#include "engine/touch/Touches.h"
#include "ui/texts/Number.h"
#include "ui/texts/TextWith.h"

namespace events::garden {

using namespace engine;
using framework::Locale;

REGISTER(PlantsReceivePlantView)
REGISTER(NewPlantView)
REGISTER(PlantsOpenChestView)

void PlantsPanel::OnEnable() {
  // Goes through the virtual Close: the back key hides a plain panel, but counts as a tap on a
  // box.
  _backKey = Touches::OnBack([this] {
    Close();
    return true;
  });
}

void PlantsReceivePlantView::Show(int level, bool isNew) {
  Show(level, PlantsItem::Look{.isAlive = true});
  newPlantLabel->SetActive(isNew);
}
void PlantsReceivePlantView::ShowInTable(int level) {
  const bool isKnown = TheEvent().Now().IsPlantKnown(level);
  Show(level, PlantsItem::Look{.isThere = isKnown, .isKnown = isKnown});
}

void PlantsReceivePlantView::Show(int level, const PlantsItem::Look& look) {
  const PlantInfo* const info = TheEvent().GetPlantInfo(level);
  if (const auto& plant = _plant.Show(*plantRoot, level)) plant->ShowData(look);
  levelLabel->SetText(ui::TextWith("plant_level", {{"lvl", int64_t(level)}}));
  // A level without info leaves both values blank.
  incomeValueLabel->SetText(info ? ui::Number(info->coinsPerMin) + "/" + Locale::GetText("min") : "");
  bufferSizeValueLabel->SetText(info ? "+" + ui::Number(info->increaseMaxReward) : "");
}

Task<> NewPlantView::Show(int level) {
  // Opened before the wait, which would otherwise end at once on an inactive panel.
  Open();
  view->Show(level, true);
  co_await Until([this] { return !Owner().IsActive(); });
}

Task<> PlantsOpenChestView::UntilTapped() {
  // Forgets earlier taps, so that a new one is needed.
  _isTapped = false;
  co_await Until([this] { return _isTapped; });
}

Task<bool> PlantsOpenChestView::OpenChest(int type) {
  // Close doesn't hide this panel, so it is hidden here, whether a plant came out or not.
  const Finally hide([owner = Ref<SceneObject>(&Owner())] {
    if (owner) owner->SetActive(false);
  });
  box->ShowNamed(PictureOfBox(type));
  Open();
  animator->SetTrigger("Close");
  co_await UntilTapped();
  // The presenter is asked after the first tap; without a chest the box closes with no plant
  // shown.
  const auto chest = co_await TheEvent().OpenChest(type);
  if (!chest) co_return false;
  receivePlantView->Show(chest->plant, chest->first);
  animator->SetTrigger("Open");
  // Two seconds by default. Taps in that time are dropped by the next UntilTapped, so the plant
  // can't be skipped by accident.
  co_await Seconds(animationLength + 1);
  co_await UntilTapped();
  co_return true;
}

}  // namespace events::garden
