#pragma once

#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "engine/picture/TextMesh.h"
#include "engine/sound/AudioClip.h"

namespace themes::notredame {

// Cards fly from the reels to a counter; once it is full, they are played for. A label tells the average bet
// that the game will pay on.
class ExtraSpinActionNotreDameCardsForBonusGame : public app::ExtraSpinActionsParserAbstract,
                                                  public app::IExtraActionApplyState {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  void ApplyState(const app::SpinInfo& info) override { ShowNumbers(info); }

  engine::Ref<engine::TextMesh> cards;
  engine::Ref<engine::SceneObject> betInfoObj;  // hidden without a bet
  engine::Ref<engine::TextMesh> betLabel;
  engine::Ref<engine::SceneObject> flyingCard;  // a model
  float flyTime = 0.8f;                         // seconds
  engine::Ref<engine::AudioClip> cardFlySound;
  DESCRIBE(ExtraSpinActionNotreDameCardsForBonusGame, (ExtraSpinActionsParserAbstract), cards, betInfoObj,
           betLabel, flyingCard, flyTime, cardFlySound)

 private:
  engine::Task<> Collect(app::SpinInfo info);
  void ShowNumbers(const app::SpinInfo& info) const;
};

}  // namespace themes::notredame
