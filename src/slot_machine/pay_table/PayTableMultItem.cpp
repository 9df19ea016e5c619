/*
 * Fills a pay table page: the page finds all items below it, hands each the record for its id, and
 * then lets it copy its icon from the reel item factories of the scene.
 */
#include "PayTableMultItem.h"

#include "slot_machine/icons/SlotReelItemFactory.h"

namespace slot_machine {

REGISTER(DefaultPayTableMultItem)
REGISTER(MultyplayersPayTablePage)

using engine::SceneObject;

void PayTableMultItem::ShowIcon() {
  // A copy made earlier is kept, so opening the page again adds no second one.
  if (!icon || icon->Find<BaseReelItem>(SceneObject::Among::All)) return;
  for (const auto& factory : Owner().Scene()->FindAll<SlotReelItemFactory>(SceneObject::Among::All))
    if (const auto model = factory->FindModel(id)) {
      SceneObject& copy = model->Owner().Clone(*icon);
      copy.transform.SetPosition(engine::Vector3());
      copy.SetActive(true);
      return;
    }
}

void DefaultPayTableMultItem::UpdateData(const app::SlotPayTableRecord& record) {
  for (int matches = 0; matches < record.MaxMatches(); ++matches) {
    const int reward = record.GetRewardForMatch(matches);
    const auto at = [&](const auto& list) {
      // A list may be shorter than the record; matches without an entry are skipped.
      return size_t(matches) < list.size() ? list[size_t(matches)] : nullptr;
    };
    if (const auto label = at(valueLabes)) {
      label->Owner().SetActive(reward > 0);
      label->SetText(std::to_string(reward));
    }
    if (const auto object = at(additionalObjects)) object->SetActive(reward > 0);
  }
  if (!rows) return;
  rows->Reposition();
  // Measured from the first row to the last: three rows of 40 give 80, and the grid is placed at
  // 40.
  const float height = rows->cellHeight * float(rows->Items().size() - 1);
  engine::Transform& place = rows->Owner().transform;
  place.SetPosition(engine::Vector2{place.Position().x, height / 2});
}

void MultyplayersPayTablePage::UpdateData(const app::SlotConfiguration& configuration) {
  for (const auto& item : Owner().FindAll<PayTableMultItem>(SceneObject::Among::All)) {
    item->UpdateData(configuration.payTable.Item(item->id));
    item->ShowIcon();
  }
}

}  // namespace slot_machine
