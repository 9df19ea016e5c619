/*
 * Adds the cabaret's own touches to the searching game and to the parser that starts it. Things
 * that held a value fade and are switched off, while one shared mark moves to the latest thing
 * that held none.
 */
#include "CabaretBonusGame.h"

#include "app/slot/Actions.h"
#include "engine/motion/Tween.h"
#include "engine/picture/Drawable.h"

namespace themes::cabaret {

REGISTER(CabaretBonusItem)
REGISTER(CabaretBonusGame)
REGISTER(CabaretBonusGameSpinExtraParser)

void CabaretBonusGame::Prepare(const Data& data) {
  FindingGame::Prepare(data);
  collectItem->SetActive(false);
}

engine::Task<> CabaretBonusGame::ShowStep(int value, int thing) {
  const auto found = things[size_t(thing)];
  // Not awaited, so the half second of fading runs while the base shows the step; the thing is
  // switched off only after that.
  if (value > 0) engine::Tween::Fade(*found->Get<engine::Drawable>(), 0, 0.5);
  co_await FindingGame::ShowStep(value, thing);
  if (value > 0) found->SetActive(false);
}

engine::Task<> CabaretBonusGame::ShowOther(engine::Ref<engine::SceneObject> thing) {
  const auto& point = thing->Get<CabaretBonusItem>()->pointForCollect;
  collectItem->transform.SetWorldPosition(point->transform.WorldPosition());
  collectItem->SetActive(true);
  co_return;
}

bool CabaretBonusGameSpinExtraParser::TryParse(const app::SpinInfo& info,
                                               app::IExtraSpinActionsContext& context) {
  // Appended before the base parser adds its own actions, so the frame's reaction precedes them.
  context.AppendAction(std::make_shared<app::AnonymousAction>(
      [frame = cabaretFrameController] { frame->OnBonusIconsPlay(); }));
  return BonusGameSpinExtraParser::TryParse(info, context);
}

}  // namespace themes::cabaret
