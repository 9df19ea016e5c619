#pragma once

#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "app/slot/ItemLocation.h"
#include "engine/motion/Animator.h"
#include "engine/picture/TextMesh.h"
#include "engine/sound/AudioClip.h"
#include "engine/touch/Collider.h"
#include "slot_machine/bonus_room/BonusGameHandHintController.h"

namespace themes::indians {

// On the wild: a wolf that may hold coins. It can be touched only while it is lit.
class IndiansWildIcon : public engine::Component {
 public:
  void SwitchToInteractState(std::function<void(IndiansWildIcon&)> onClick);
  void ClickOnWild();
  void ShowReward(int64_t reward);
  void HideLabel() { coinsLabelAnimator->SetTrigger("outer"); }

  engine::Ref<engine::Collider> collider;
  engine::Ref<engine::TextMesh> coinsLabel;
  engine::Ref<engine::Animator> coinsLabelAnimator;

  void OnEnable() override { collider->SetEnabled(false); }
  void OnDisable() override { _onClick = nullptr; }  // a finger may still lie on it
  DESCRIBE(IndiansWildIcon, (Component), collider, coinsLabel, coinsLabelAnimator, ClickOnWild)

 private:
  std::function<void(IndiansWildIcon&)> _onClick;
};

// Now and then the wolves have brought coins: night falls over the reels, and the player touches one wolf
// after another. "indians.wild" tells where they are and what they hold; it is a part of the spin's win.
class IndiansMainFeatureSpinParser : public app::ExtraSpinActionsParserAbstract {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  const std::vector<engine::Ref<IndiansWildIcon>>& LitWilds() const { return _lit; }

  engine::Ref<engine::Animator> darkThing;
  engine::Ref<engine::SceneObject> descriptionObject;
  engine::Ref<engine::TextMesh> descriptionLabel;
  float waitBeforeHide = 0.5f, hideAnimationLength = 0.5f;  // seconds
  engine::Ref<slot_machine::BonusGameHandHintController> hintController;
  engine::Ref<engine::AudioClip> startFeatureSound, clickWildSound;
  DESCRIBE(IndiansMainFeatureSpinParser, (ExtraSpinActionsParserAbstract), darkThing, descriptionObject,
           descriptionLabel, waitBeforeHide, hideAnimationLength, hintController, startFeatureSound,
           clickWildSound)

 private:
  engine::Task<> Collect(engine::Ref<app::ISlotMachine> machine, std::vector<app::ItemLocation> cells,
                         std::vector<int64_t> rewards);

  std::vector<engine::Ref<IndiansWildIcon>> _lit;
};

}  // namespace themes::indians
