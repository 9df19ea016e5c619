#pragma once

#include "engine/Describe.h"

namespace ui {

// What can fly to a counter on the screen.
enum class ESlotResources {
  Money,
  Bonus,
  WinInSlot,
  CollectionPack,
  Xp,
  Dice,
  X2,
  WofUp,
  None,
  Plant,
  DWCollectionItem,
  DWGoldKey,
  DWSilverKey,
  DWToken,
  DWBooster,
  PrizeTime
};
DESCRIBE_ENUM(ESlotResources, Money, Bonus, WinInSlot, CollectionPack, Xp, Dice, X2, WofUp, None, Plant,
              DWCollectionItem, DWGoldKey, DWSilverKey, DWToken, DWBooster, PrizeTime)

}  // namespace ui
