/*
 * Fills one tile of the canal from two sources: what the lobby says about a slot, and what DwSlots
 * knows of it. Setup first hides the quest bar and the locks, then shows only what fits the slot's
 * state: the quest of an open one, the locks of the next one, a hint on a closed one. Place is
 * independent of that and only mirrors the tile for its bank.
 */
#include "DwLobbyZone.h"

#include <algorithm>

#include "app/player/User.h"
#include "ui/texts/Progress.h"
#include "ui/texts/TextWith.h"

namespace sibling::canal {

REGISTER(ItemLockKeysAndStars)
REGISTER(DwLobbyZone)

using framework::Locale;

// The count stops at what is needed: 7 keys of 5 read "5/5" with the check mark, 3 of 5 read "3/5"
// without it.
void ItemLockKeysAndStars::Set(ItemType type, int64_t userCount, int needCount) {
  Owner().SetActive(true);
  for (const auto& [icon, kind] : {std::pair(keyGoldIcon, ItemType::KeyGold),
                                   {keySilverIcon, ItemType::KeySilver},
                                   {starIcon, ItemType::Star}})
    icon->SetActive(kind == type);
  checkMarkIcon->SetActive(userCount >= needCount);
  valueLabel->SetText(std::to_string(std::min<int64_t>(userCount, needCount)) + "/" +
                      std::to_string(needCount));
}

void DwLobbyZone::Setup(const app::SlotAvailabilityInfo& info, bool isComingSoon, bool) {
  const DwSlot* const slot = isComingSoon ? nullptr : DwSlots::Current().Find(info.name);
  // A tile without a slot must not count as the next one if Next() is null too, hence the first
  // test.
  const bool isNext = slot && slot == DwSlots::Current().Now().Next();
  board->SetActive(slot && (info.isAvailable || isNext));
  questProgress->Owner().SetActive(false);
  for (const auto& lock : itemLocks) lock->Owner().SetActive(false);
  if (!slot) return;
  nameLabel->SetText(slot->displayName);
  hero->ShowNamed("heroes/" + slot->name + "/hero");
  if (slot->isAvailable) ShowQuest(*slot);
  if (isNext && !info.isAvailable) ShowLocks(*slot);
  if (!slot->isAvailable) hint->SetText(HintFor(*slot));
}

// The sign turns offsets towards the other bank: on the left bank (-1) a house offset of 2 gives x
// = 2, on the right one -2. The sluice is mirrored in the same way.
void DwLobbyZone::Place(float bank, const DwBankLayout& layout) {
  house->transform.SetPosition(engine::Vector2{-bank * layout.house, 0});
  sluice->SetActive(layout.isOneFlight);
  sluice->transform.SetScale({-bank, 1, 1});
}

void DwLobbyZone::ShowQuest(const DwSlot& slot) {
  const auto& quest = slot.quest->Now();
  questProgress->Owner().SetActive(quest.progress > 0);
  questProgress->SetValue(slot.quest->Part());
  questLabel->SetText(ui::ShortProgress(quest.progress, quest.goal) + " / " + ui::ShortNumber(quest.goal));
}

// Locks are filled from the front, so a slot that wants silver keys but no gold ones has silver in
// the first lock and the level in the second, while a third stays hidden as Setup left it. The
// level is shown even if no keys are wanted, so itemLocks needs room for three.
void DwLobbyZone::ShowLocks(const DwSlot& slot) {
  using enum ItemLockKeysAndStars::ItemType;
  const app::SlotUserProfile* const user = app::User::UserData();
  if (!user) return;
  auto lock = itemLocks.begin();
  if (slot.keysGold > 0) (*lock++)->Set(KeyGold, user->keysGold, slot.keysGold);
  if (slot.keysSilver > 0) (*lock++)->Set(KeySilver, user->keysSilver, slot.keysSilver);
  (*lock)->Set(Star, user->level, slot.level);
  locks->Reposition();
}

std::string DwLobbyZone::HintFor(const DwSlot& slot) const {
  const auto& slots = DwSlots::Current().All();
  const auto place = std::ranges::find(slots, slot.id, &DwSlot::id);
  // The first slot has none before it, so this test also keeps std::prev below from stepping in
  // front of the list.
  if (&slot == DwSlots::Current().Now().Next() || place == slots.begin())
    return Locale::GetText(slot.CanOpen() ? "park_ready_slot" : "park_next_slot");
  return ui::TextWith("open_first", {{"slot", std::prev(place)->displayName}});
}

}  // namespace sibling::canal
