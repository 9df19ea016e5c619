#pragma once

#include "ReSpinAction.h"
#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "engine/picture/TextMesh.h"
#include "engine/sound/AudioClip.h"

namespace slot_machine {

// A step of the ladder: how many free spins it gives, or a skull for none.
class PiratesMultiplierPanel : public engine::Component {
 public:
  void SetValue(int value);
  int Value() const { return _value; }
  void SetLit(bool isLit) { lit->SetActive(isLit); }
  bool IsLit() const { return lit->IsActive(); }

  engine::Ref<engine::TextMesh> number;
  engine::Ref<engine::SceneObject> skull, lit;
  DESCRIBE(PiratesMultiplierPanel, (Component), number, skull, lit)

 private:
  int _value = 0;
};

// A ladder beside the reels: each respin of a cascade climbs a step, which may give free spins. The slot's
// rules tell them in "pirates.freeSpinsOnRespins".
class PiratesFreeSpinCounter : public app::ExtraSpinActionsParserAbstract,
                               public app::IExtraActionApplyConfig {
 public:
  void ApplyConfig(const app::SpinInfo& info) override;
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnEndAllRespins(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnFreeSpinsStart(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnFreeSpinsEnd(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  void IncrementCounter();

  std::vector<engine::Ref<PiratesMultiplierPanel>> panels;  // from the lowest step up
  engine::Ref<engine::SceneObject> grade;                   // shown outside of free spins; none is possible
  engine::Ref<engine::AudioClip> fireSound, numberSound;    // of a step without free spins, and with some
  DESCRIBE(PiratesFreeSpinCounter, (ExtraSpinActionsParserAbstract), panels, grade, fireSound, numberSound)

 private:
  void SetPoint(size_t step);  // counted from 1; 0 is the ground

  size_t _currentPointIdx = 0;
};

// Among the respin actions of a slot: lets the ladder climb.
class PiratesFreeSpinCounterIncrementer : public ReSpinAction {
 public:
  std::shared_ptr<app::IAction> Create(engine::Ref<app::ISlotMachine> machine, Respin respin) override;

  engine::Ref<PiratesFreeSpinCounter> counter;
  DESCRIBE(PiratesFreeSpinCounterIncrementer, (ReSpinAction), counter)
};

}  // namespace slot_machine
