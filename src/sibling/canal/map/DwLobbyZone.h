#pragma once

#include "engine/touch/Grid.h"
#include "lobby/tiles/LobbyItem.h"
#include "sibling/canal/DwSlots.h"

namespace sibling::canal {

// One thing that a closed slot wants: keys, or a level. It shines once the player has enough.
class ItemLockKeysAndStars : public engine::Component {
 public:
  enum class ItemType { Undefined, Star, KeySilver, KeyGold };
  void Set(ItemType type, int64_t userCount, int needCount);

  engine::Ref<engine::SceneObject> checkMarkIcon, keyGoldIcon, keySilverIcon, starIcon;
  engine::Ref<engine::ITextView> valueLabel;
  DESCRIBE(ItemLockKeysAndStars, (Component), checkMarkIcon, keyGoldIcon, keySilverIcon, starIcon, valueLabel)
};

// Where things stand at the canal, by the shape of the screen. Basins lie on the left and on the right bank
// by turns; what has an x counts it from its basin's middle towards the other bank.
struct DwBankLayout {
  float side = 0;   // of the basins, from the middle of the map
  float apart = 1;  // from one basin to the next one up
  float house = 0;
  engine::Vector2 lock, lockScale{1, 1}, boat;
  bool isOneFlight =
      false;  // the locks pass beside the basins, each of which has a sluice; else between them
  DESCRIBE(DwBankLayout, (), side, apart, house, lock, lockScale, boat, isOneFlight)
};

// What a slot's tile at the canal shows besides what every tile does: who plays there, how far the quest is,
// and what still keeps it closed. Only the next one to open tells that; the others name the one before them.
class DwLobbyZone : public lobby::LobbyItemElement {
 public:
  void Setup(const app::SlotAvailabilityInfo& info, bool isComingSoon, bool noInteractionState) override;
  void Place(float bank, const DwBankLayout& layout);  // -1 is the left bank, 1 the right one
  void PlayGlow() { animator->SetTrigger("Glow"); }

  engine::Ref<engine::Animator> animator;
  engine::Ref<engine::SpriteRenderer> hero;
  engine::Ref<engine::SceneObject> board;  // with the name
  engine::Ref<engine::ITextView> nameLabel, hint;
  engine::Ref<engine::ProgressBar> questProgress;
  engine::Ref<engine::ITextView> questLabel;
  engine::Ref<engine::Grid> locks;
  std::vector<engine::Ref<ItemLockKeysAndStars>> itemLocks;
  engine::Ref<engine::SceneObject> house, sluice;
  DESCRIBE(DwLobbyZone, (LobbyItemElement), animator, hero, board, nameLabel, hint, questProgress, questLabel,
           locks, itemLocks, house, sluice)

 private:
  void ShowQuest(const DwSlot& slot);
  void ShowLocks(const DwSlot& slot);
  std::string HintFor(const DwSlot& slot) const;
};

}  // namespace sibling::canal
