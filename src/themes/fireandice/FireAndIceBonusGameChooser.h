#pragma once

#include "FireAndIceBonusGame.h"
#include "app/slot/ExtraSpinActionsParserAbstract.h"

namespace themes::fireandice {

// Two gates, of which the player takes one.
class FireAndIceBonusChooseWindow : public engine::Component {
 public:
  void SetRanges(const FireAndIceSlotConfigWrapper& rules);  // of the free spins behind them
  engine::Task<bool> Show();                                 // whether it is that of fire
  void ChooseFire() { Choose(true); }
  void ChooseIce() { Choose(false); }

  engine::Ref<engine::TextMesh> fireDescriptionLabel, iceDescriptionLabel;
  engine::Ref<engine::Animator> animator;  // "Fire" and "Ice"
  engine::Ref<engine::AudioClip> chooseSound;
  engine::Ref<slot_machine::BonusGameHandHintController> handHintController;
  float choosingTime = 0.8f;  // seconds for which the gate opens
  DESCRIBE(FireAndIceBonusChooseWindow, (Component), fireDescriptionLabel, iceDescriptionLabel, animator,
           chooseSound, handHintController, choosingTime, ChooseFire, ChooseIce)

 private:
  void Choose(bool fire);

  std::optional<bool> _isFire;
};

// Who plays both halves chooses whose wheel he turns, and the free spins that it brings belong to that half.
class FireAndIceBonusGameChooser : public app::ExtraSpinActionsParserAbstract,
                                   public app::IExtraActionChoose {
 public:
  bool TryParse(const app::SpinInfo&, app::IExtraSpinActionsContext&) override { return false; }
  void Choose(const app::SpinInfo& info, app::IExtraSpinActionsContext& context,
              std::shared_ptr<const app::SlotState> slotState) override;

  engine::Ref<FireAndIceBonusChooseWindow> chooseWindow;
  engine::Ref<FireAndIceBonusGame> bonusGame;
  engine::Ref<slot_machine::AbstractSlotEmotionsController> emotionsController;
  DESCRIBE(FireAndIceBonusGameChooser, (ExtraSpinActionsParserAbstract), chooseWindow, bonusGame,
           emotionsController)

 private:
  engine::Task<> Offer(app::SpinInfo info);
  engine::Task<> Play(app::SpinInfo info, FireAndIceSlotState side, framework::JsonObject reply);

  std::weak_ptr<const app::IExtraContainer> _offered;  // the choices that were shown last
};

}  // namespace themes::fireandice
