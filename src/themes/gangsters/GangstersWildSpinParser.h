#pragma once

#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "engine/sound/AudioClip.h"

namespace themes::gangsters {

// Wilds that multiply what they win: "wilds", as [reel, row, multiplier]. They open, and then stand there.
class GangstersWildSpinParser : public app::ExtraSpinActionsParserAbstract {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;

  int x2ItemAnimId = 12, x3ItemAnimId = 13, x4ItemAnimId = 14;
  int x2ItemId = 15, x3ItemId = 16, x4ItemId = 17;
  float animLength = 4;  // seconds
  engine::Ref<engine::AudioClip> animSound;
  DESCRIBE(GangstersWildSpinParser, (ExtraSpinActionsParserAbstract), x2ItemAnimId, x3ItemAnimId,
           x4ItemAnimId, x2ItemId, x3ItemId, x4ItemId, animLength, animSound)

 private:
  struct WildMultInfo {
    app::ItemLocation position;
    int multItem, multAnimItem;
  };
  engine::Task<> ShowMultipliers(engine::Ref<app::ISlotMachine> machine, std::vector<WildMultInfo> wilds);
};

// Shots in free spins: "icons", as [reel, row, change]. A hit icon turns wild, or keeps a hole.
class GangstersFreeSpinsSpinParser : public app::ExtraSpinActionsParserAbstract {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;

  // From an icon's id to those that show it hit, turning wild, and with its hole.
  int iconToIconOffset = 20, iconToWildOffset = 30, iconWithHoleOffset = 40;
  int wildAppearAnimItem = 11;  // lies over an icon that turns wild
  int wildItemId = 9;
  float iconChangeAnimLength = 1.667f;  // seconds
  float iconChangeDelay = 0.5f;         // seconds between the shots and the hits
  engine::Ref<engine::SceneObject> bulletsAnim;
  engine::Ref<engine::AudioClip> shootSound, bulletHitSound;
  DESCRIBE(GangstersFreeSpinsSpinParser, (ExtraSpinActionsParserAbstract), iconToIconOffset, iconToWildOffset,
           iconWithHoleOffset, wildAppearAnimItem, wildItemId, iconChangeAnimLength, iconChangeDelay,
           bulletsAnim, shootSound, bulletHitSound)

 private:
  struct Hit {
    app::ItemLocation position;
    bool turnsWild;
  };
  engine::Task<> Shoot(engine::Ref<app::ISlotMachine> machine, std::vector<Hit> hits);
};

}  // namespace themes::gangsters
