#pragma once

#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "engine/motion/Animator.h"
#include "engine/sound/AudioClip.h"
#include "ui/texts/TextRunner.h"

namespace themes::musketeers {

// The chest beside the reels, whose coins grow until the player finds it in the house of doors.
class MusketeersChest : public engine::Component {
 public:
  void SetChestValue(int64_t value);
  int64_t Coins() const;
  std::string Text() const;

  engine::Ref<ui::TextRunner> chestText;
  engine::Ref<engine::Animator> chestAnimator;
  DESCRIBE(MusketeersChest, (Component), chestText, chestAnimator)

 private:
  int64_t _value = -1;  // none has been told yet
};

// Icons of chests send sparks to the large one. "musketeers.chest" has its coins then.
class ExtraSpinActionMusketeersChest : public app::ExtraSpinActionsParserAbstract,
                                       public app::IExtraActionApplyState {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  void ApplyState(const app::SpinInfo& info) override;

  engine::Ref<MusketeersChest> chest;
  engine::Ref<engine::SceneObject> flyParticlePrefab;
  int chestItemId = 11;
  engine::Ref<engine::AudioClip> flySound;
  DESCRIBE(ExtraSpinActionMusketeersChest, (ExtraSpinActionsParserAbstract), chest, flyParticlePrefab,
           chestItemId, flySound)

 private:
  engine::Task<> Fill(engine::Ref<app::ISlotMachine> machine, int64_t value);
  engine::Task<> FlyFrom(engine::Vector3 place);
};

}  // namespace themes::musketeers
