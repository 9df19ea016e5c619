#pragma once

#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "engine/motion/Animator.h"
#include "engine/picture/TextMesh.h"
#include "engine/sound/AudioClip.h"
#include "slot_machine/bonus_room/FlyingFXController.h"
#include "ui/texts/TextRunner.h"

namespace themes::gangsters {

struct GangstersCashbackData {
  int icons = 0;      // collected so far...
  int limit = 0;      // ...of so many that open the bag
  int64_t coins = 0;  // in it
  float rate = 0;     // how much of a bet goes into it, in percent
  bool IsFull() const { return limit > 0 && icons >= limit; }
  DESCRIBE(GangstersCashbackData, (), icons, limit, coins, rate)
};

// A bag beside the reels takes a share of each bet, and money clips that land. Enough of them pay it out:
// "cashback". It is away during free spins.
class GangstersCashbackSpinParser : public app::ExtraSpinActionsParserAbstract,
                                    public app::IExtraActionApplyState {
 public:
  bool OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnFreeSpinsStart(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnFreeSpinsEnd(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  void ApplyState(const app::SpinInfo& info) override;

  const GangstersCashbackData& Shown() const { return _shown; }

  int cashbackItemId = 10;
  engine::Ref<engine::SceneObject> view;  // the meter
  engine::Ref<ui::TextRunner> coinsLabel;
  engine::Ref<engine::TextMesh> progressLabel;
  engine::Ref<engine::Animator> iconBagAnimation;          // "Splash"
  engine::Ref<engine::Animator> bagAnimation;              // of the payout: "Appear"
  engine::Ref<engine::TextMesh> bagCoinsLabel;             // on it
  engine::Ref<slot_machine::FlyingFXController> flyingFX;  // of the clips
  engine::Ref<engine::SceneObject> flyingClip;             // a model
  // In seconds. The coins take one to their counter.
  float delayBetweenFly = 0.1f, delayAfterFlyAnim = 0.1f, rewardAnimLength = 3, delayBeforeCoinFly = 1.8f;
  engine::Ref<engine::AudioClip> flySound, splashAnimSound, rewardAnimSound;
  DESCRIBE(GangstersCashbackSpinParser, (ExtraSpinActionsParserAbstract), cashbackItemId, view, coinsLabel,
           progressLabel, iconBagAnimation, bagAnimation, bagCoinsLabel, flyingFX, flyingClip,
           delayBetweenFly, delayAfterFlyAnim, rewardAnimLength, delayBeforeCoinFly, flySound,
           splashAnimSound, rewardAnimSound)

 private:
  void ShowData(const GangstersCashbackData& data);
  engine::Task<> Update(engine::Ref<app::ISlotMachine> machine, GangstersCashbackData data);
  engine::Task<> PayOut(GangstersCashbackData data);

  GangstersCashbackData _data;  // as the server has told last, and the bets since
  GangstersCashbackData _shown;
};

}  // namespace themes::gangsters
