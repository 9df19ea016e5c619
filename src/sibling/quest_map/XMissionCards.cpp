/*
 * Fills the cards from which the player chooses a quest, and lays them out around their owner's
 * centre. The row of cards copies one template for each quest, drops those whose slot is unknown,
 * and arranges the rest. It does so again when the screen turns. Each card hands its quest on to
 * the feature components below it.
 */
#include "XMissionCards.h"

#include "app/slot_list/SlotGameSlotsInfo.h"
#include "engine/World.h"
#include "ui/UprightLook.h"
#include "ui/widgets/Rows.h"

namespace sibling::quest_map {

using namespace engine;

REGISTER(IXMissionChooseWindowItemComponent)
REGISTER(XMissionChooseWindowItem)
REGISTER(XMissionCards)

// They may come after the card has its quest.
void IXMissionChooseWindowItemComponent::OnStart() {
  // Without a quest yet there is nothing to do here: the card's Show finds this component later
  // and gives it the data.
  const auto card = Owner().FindAbove<XMissionChooseWindowItem>();
  if (card && card->_quest) ShowData(*card->_quest);
}

void XMissionChooseWindowItem::Show(SlotXMapInfo::Quest quest, OpenQuest open) {
  _quest = std::move(quest);
  const std::string& slot = _quest->Now().slot;
  const app::SlotInfo* const known = app::SlotGameSlotsInfo::Current().GetInfo(slot);
  // A card for an unknown slot is switched off and left unfilled, and XMissionCards then drops it.
  // Switching on matters too, since a reused card may have been off.
  Owner().SetActive(known);
  if (!known) return framework::Log::Error("Trying to show mission of unknown slot " + slot);
  slotName->SetText(known->SlotName());
  icon->ShowIcon(*_quest);
  descriptionLabel->SetText(_quest->Description());
  if (progress) progress->Show(*_quest);
  if (!open) open = [](const SlotXMapInfo::Quest& chosen) { SlotXMap::Current().StartQuest(*chosen); };
  // The callback holds its own pointer to the quest, so it still opens the one shown when it was
  // made.
  slotItem->ShowAlone(slot, [open = std::move(open), quest = _quest] { open(quest); });
  for (const auto& component : Owner().FindAll<IXMissionChooseWindowItemComponent>())
    GetWorld().Guard([&] { component->ShowData(*_quest); });
}

void XMissionCards::Show(const std::vector<SlotXMapInfo::Quest>& quests, const OpenQuest& open) {
  constexpr int most = 3;
  _cards = ui::ShowRows(Owner(), *card, quests | std::views::take(most),
                        [&](XMissionChooseWindowItem& item, const auto& quest) { item.Show(quest, open); });
  // Hidden cards must go before Arrange, which counts the cards to centre them and to see whether
  // one is alone.
  std::erase_if(_cards, [](const auto& item) { return !item->Owner().IsActive(); });
  Arrange();
}

void XMissionCards::OnUpdate() {
  const Vector2 screen = GetWorld().screen;
  // The comparison of the sides binds tighter than !=, so this asks whether the orientation
  // differs from the one last arranged.
  if (_isUpright != screen.y > screen.x) Arrange();
}

void XMissionCards::Arrange() {
  const Vector2 screen = GetWorld().screen;
  _isUpright = screen.y > screen.x;
  const Vector2 step = _isUpright ? Vector2{0, -apartUpright} : Vector2{apart, 0};
  const bool isLone = !_isUpright && loneScale > 0 && _cards.size() == 1;
  for (const auto& one : _cards) {
    // The scale and look are set back for the others as well, since a card may have been alone
    // before.
    one->Owner().transform.SetScale(isLone ? loneScale : 1);
    if (const auto look = one->Owner().Get<ui::UprightLook>()) look->SetForWide(isLone);
  }
  // Offsets are centred on zero: with 4 apart, three cards stand at -4, 0 and 4, two at -2 and 2.
  // Upright, the step is negative, so the first card gets the highest y.
  for (size_t i = 0; i < _cards.size(); ++i)
    _cards[i]->Owner().transform.SetPosition(step * (float(i) - float(_cards.size() - 1) / 2));
}

}  // namespace sibling::quest_map
