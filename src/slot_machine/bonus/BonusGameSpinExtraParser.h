#pragma once

#include "BonusGame.h"

namespace slot_machine {

// Starts a bonus game that the server has played to its end: all of it stands in the spin's extra data.
class BonusGameSpinExtraParser : public app::ExtraSpinActionsParserAbstract {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;

  engine::Ref<BonusGame> bonusGame;
  engine::Ref<AbstractSlotEmotionsController> emotionsController;
  DESCRIBE(BonusGameSpinExtraParser, (ExtraSpinActionsParserAbstract), bonusGame, emotionsController)
};

}  // namespace slot_machine
