/*
 * Shows the plants on the shelves and on the bench as the presenter's config has them, and hands
 * the player's drags and taps to the window above. Nothing here changes the config: a place hides
 * or greys its own plant when it is taken, puts it back on release, then asks the window for the
 * move or the merge. Cells also gather what their plants bear and let coins rise; the bench keeps
 * its slots sorted and slides them frame by frame.
 */
#include "PlantsField.h"

#include <algorithm>

#include "PlantsEventWindow.h"
#include "engine/World.h"
#include "ui/texts/ShortNumber.h"
#include "ui/texts/TextWith.h"

namespace events::garden {

using namespace engine;

REGISTER(PlantsButtons)
REGISTER(PlantsFieldItemView)
REGISTER(PlantsEventWindowFieldView)
REGISTER(PlantsInventoryItemView)
REGISTER(PlantsEventWindowInventoryView)

void PlantsButtons::UpdateData(bool canUpgrade, int count) {
  upgradeIcon->SetActive(canUpgrade);
  if (!countRoot) return;
  countRoot->SetActive(count > 1);
  countLabel->SetText("×" + std::to_string(count));
}

// --- Cells

void PlantsFieldItemView::UpdateData(int level, bool canUpgrade, bool canDrag) {
  // A refresh in the middle of a drag must not swap the plant that the finger holds, so the cell
  // stays as it is.
  if (_plant.Get() && _plant.Get()->IsDragged()) return;
  // Another plant starts from nothing: the part of a coin left by the former one isn't its own.
  if (_plant.Level() != level) _sixtieths = 0;
  if (const auto& plant = _plant.Show(*plantViewRoot, level)) {
    plant->SetSeen(true);
    plant->ShowData({.canDrag = canDrag, .isAlive = true, .canUpgrade = canUpgrade});
  }
  plantsButtons->UpdateData(canUpgrade, 1);
}

void PlantsFieldItemView::OnTake() {
  _plant.Get()->SetSeen(false);
  plantsButtons->UpdateData(false, 1);
}
void PlantsFieldItemView::OnReturn() {
  _plant.Get()->SetSeen(true);
  plantsButtons->UpdateData(TheEvent().Now().CanUpgrade(_plant.Level()), 1);
}

// The plant is seen again first, so a drop on its own cell needs nothing more. No cell means the
// bench.
void PlantsFieldItemView::OnDrop(PlantsFieldItemView* cell) {
  OnReturn();
  if (cell == this) return;
  Owner().FindAbove<PlantsEventWindow>()->MovePlant(_plant.Level(), fieldId,
                                                    cell ? cell->fieldId : PlantsConfig::inventoryId);
}

void PlantsFieldItemView::UpgradePlant() {
  Owner().FindAbove<PlantsEventWindow>()->UpgradePlant(_plant.Level(), fieldId);
}

void PlantsFieldItemView::OnDragOverEnter(SceneObject&) { dragOverFX->SetActive(true); }
void PlantsFieldItemView::OnDragOverExit() { dragOverFX->SetActive(false); }

// Coins per minute times seconds gives sixtieths of a coin. A plant with 50 a minute shows nothing
// after one second; after two it has 100, so one coin rises and 40 are kept.
void PlantsFieldItemView::Bear(int64_t sixtieths) {
  _sixtieths += sixtieths;
  if (_sixtieths >= 60) PlayCoinAnimation(_sixtieths / 60);
  _sixtieths %= 60;
}

void PlantsFieldItemView::PlayCoinAnimation(int64_t value) {
  // Levels below 4 show the first picture, 4 to 6 the second, and 7 and above the third.
  const size_t shown = _plant.Level() < 4 ? 0 : _plant.Level() < 7 ? 1 : 2;
  for (size_t i = 0; i < coins.size(); ++i) coins[i]->SetActive(i == shown);
  coinsValueLabel->SetText("+" + ui::ShortNumber(value));
  animator->SetTrigger("Play");
}

void PlantsEventWindowFieldView::UpdateData(bool canDrag) {
  const PlantsConfig& now = TheEvent().Now();
  for (const auto& cell : fieldCells) {
    const int level = now.GetFieldCell(cell->fieldId);
    cell->UpdateData(level, now.CanUpgrade(level), canDrag);
  }
}

// Goes by the plants that are shown, not by the config, so coins rise from what the player sees.
void PlantsEventWindowFieldView::PlayCoinAnimation(int seconds) {
  for (const auto& cell : fieldCells)
    if (const PlantInfo* const plant = TheEvent().GetPlantInfo(cell->Plant().Level()))
      cell->Bear(plant->coinsPerMin * seconds);
}

// --- The bench

void PlantsInventoryItemView::UpdateData() {
  const PlantsConfig& now = TheEvent().Now();
  const auto& plant = _plant.Show(*plantViewRoot, _level);
  // The config needs an entry for this level, even one of zero, as at() throws without it. With
  // one plant, and that one at the finger, the count is 0 and the slot turns grey.
  const int count = now.inventory.at(_level) - _taken;
  const bool canUpgrade = count > 0 && now.CanUpgrade(_level);
  if (plant)
    plant->ShowData({.isThere = count > 0,
                     .canDrag = count > 0,
                     .canUpgrade = canUpgrade,
                     .isKnown = now.IsPlantKnown(_level)});
  plantsButtons->UpdateData(canUpgrade, count);
  levelLabel->SetText(ui::TextWith("plant_lvl", {{"lvl", int64_t(_level)}}));
}

void PlantsInventoryItemView::OnTake() {
  _taken = 1;
  UpdateData();
}
// OnReturn comes here too, with no cell. The taken plant is counted again before the window is
// asked, so the slot is whole whatever comes of the move.
void PlantsInventoryItemView::OnDrop(PlantsFieldItemView* cell) {
  _taken = 0;
  UpdateData();
  if (cell)
    Owner().FindAbove<PlantsEventWindow>()->MovePlant(_level, PlantsConfig::inventoryId, cell->fieldId);
}

void PlantsInventoryItemView::UpgradePlant() {
  Owner().FindAbove<PlantsEventWindow>()->UpgradePlant(_level, PlantsConfig::inventoryId);
}

PlantsInventoryItemView* PlantsEventWindowInventoryView::Slot(int level) const {
  for (const auto& slot : _slots)
    if (slot->Level() == level) return slot.Get();
  return nullptr;
}

// Slots are added but not removed: a level that has run out stays, grey, behind those that have
// plants.
void PlantsEventWindowInventoryView::UpdateData() {
  const auto& inventory = TheEvent().Now().inventory;
  for (const auto& [level, count] : inventory) {
    PlantsInventoryItemView* slot = Slot(level);
    if (!slot) {
      slot = &SceneObject::Clone(*inventoryItemPrefab, Owner());
      // A new slot starts at the end of the bench and slides from there once sorted.
      slot->Owner().transform.SetPosition(PlaceOf(_slots.size()));
      slot->_level = level;
      _slots.push_back(slot);
    }
    slot->UpdateData();
  }
  // False sorts before true. With no plants of level 1, three of level 2 and one of level 3, the
  // order is 2, 3, 1.
  std::ranges::sort(_slots, {}, [&](const auto& slot) {
    return std::pair(inventory.at(slot->Level()) <= 0, slot->Level());
  });
}

Vector2 PlantsEventWindowInventoryView::PlaceOf(size_t index) const {
  // Rows are centred on x = 0 and grow downwards. With 10 columns of 1.6, index 12 is column 2 of
  // row 1, at (-4, -1.6).
  const int column = int(index) % columns, row = int(index) / columns;
  return {(float(column) - float(columns - 1) / 2) * cellSize.x, -float(row) * cellSize.y};
}

void PlantsEventWindowInventoryView::OnUpdate() {
  // The cap at 1 keeps a slot from shooting past its place after a long frame.
  const float part = std::min(float(GetWorld().Now().delta) * 12, 1.f);
  for (size_t i = 0; i < _slots.size(); ++i) {
    Transform& slot = _slots[i]->Owner().transform;
    slot.SetPosition(slot.Position().Flat() + (PlaceOf(i) - slot.Position().Flat()) * part);
  }
}

}  // namespace events::garden
