#pragma once

#include "CabaretFrameController.h"
#include "slot_machine/bonus/BonusGameSpinExtraParser.h"
#include "slot_machine/bonus/FindingGame.h"
#include "slot_machine/bonus_room/BonusGameFoundAnimation.h"

namespace themes::cabaret {

// A thing of the dressing room, and where a mark is put on it when it hid nothing.
class CabaretBonusItem : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> pointForCollect;
  DESCRIBE(CabaretBonusItem, (Component), pointForCollect)
};

// The player searches a dressing room. What hid coins is gone then; the rest stays, and the last such thing
// is marked.
class CabaretBonusGame : public slot_machine::FindingGame {
 public:
  engine::Ref<engine::SceneObject> collectItem;  // the mark
  DESCRIBE(CabaretBonusGame, (FindingGame), collectItem)

 protected:
  void Prepare(const Data& data) override;
  engine::Task<> ShowStep(int value, int thing) override;
  engine::Task<> ShowOther(engine::Ref<engine::SceneObject> thing) override;
};

// The stage lights up with the icons that start the game.
class CabaretBonusGameSpinExtraParser : public slot_machine::BonusGameSpinExtraParser {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;

  engine::Ref<CabaretFrameController> cabaretFrameController;
  DESCRIBE(CabaretBonusGameSpinExtraParser, (BonusGameSpinExtraParser), cabaretFrameController)
};

}  // namespace themes::cabaret
