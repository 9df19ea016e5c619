/*
 * Asks the bonus game for its data in the spin and, if there is any, appends the intro, the game
 * and the win celebration.
 */
#include "BonusGameSpinExtraParser.h"

namespace slot_machine {

REGISTER(BonusGameSpinExtraParser)

bool BonusGameSpinExtraParser::TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) {
  const auto data = bonusGame ? bonusGame->TryParse(info) : nullptr;
  if (!data) return false;
  context.AppendAction(MakeBonusGameSequence(this, *bonusGame, data, info, emotionsController));
  return true;
}

}  // namespace slot_machine
