#pragma once

#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Curve.h"
#include "engine/picture/ITextView.h"
#include "engine/sound/AudioClip.h"
#include "slot_machine/machine/SlotMachineDriver.h"

namespace themes::cabaret {

class CabaretFanSelectController;

// What a feather holds: free spins, or coins.
struct FeatherContent {
  bool freespin = false;
  int64_t value = 0;
  void OnRead(const framework::JsonObject& data) { freespin = data.GetString("type") == "freeSpins"; }
  DESCRIBE(FeatherContent, (), value)
};

class CabaretFeather : public engine::Component {
 public:
  void Show() const { animator->SetTrigger("Show"); }
  void Close() const { animator->SetTrigger("Reset"); }
  void ShowContent(const FeatherContent& content, bool isPicked) const;
  void Open();  // the player picks it

  engine::Ref<engine::ITextView> valueLabel;
  engine::Ref<engine::Animator> animator;
  engine::Ref<CabaretFanSelectController> fan;
  float openCoinsAnimLength = 0.2f;  // seconds until its coins fly
  DESCRIBE(CabaretFeather, (Component), valueLabel, animator, fan, openCoinsAnimLength, Open)
};

// A fan of closed feathers flies out of the peacocks. The server tells what the one that the player picks
// holds.
class CabaretFanSelectController : public engine::Component {
 public:
  static constexpr auto choice = "cabaret.fan";
  using Parameters = std::shared_ptr<app::ISlotMachineSpinParameters>;

  // Ends once the fan is closed again. Free spins that were won follow.
  std::shared_ptr<app::IAction> CreateAction(engine::Ref<app::ISlotMachine> machine,
                                             std::vector<app::ItemLocation> peacocks, Parameters parameters);
  void Pick(CabaretFeather& feather);

  std::vector<engine::Ref<CabaretFeather>> feathers;
  engine::Ref<engine::SceneObject> view;   // all of it
  engine::Ref<engine::Animator> animator;  // "Open", "Close"
  engine::Ref<engine::SceneObject> loading;
  engine::Ref<slot_machine::SlotMachineDriver> slotMachine;
  engine::Ref<engine::AudioClip> openSound, freeSpinsFoundSound;
  float waitBeforeClose = 2;  // all in seconds
  float feathersSpawnDelay = 0.5f, flyAnimLength = 0.6f, delayBetweenFeathers = 0.1f, openSoundDelay = 0.3f;
  engine::Curve feathersFlyingEase = engine::Curve::Linear();
  DESCRIBE(CabaretFanSelectController, (Component), feathers, view, animator, loading, slotMachine, openSound,
           freeSpinsFoundSound, waitBeforeClose, feathersSpawnDelay, flyAnimLength, delayBetweenFeathers,
           openSoundDelay, feathersFlyingEase)

 private:
  enum class State { Closed, Waiting, Asking, Opened };

  engine::Task<> LetPick(engine::Ref<app::ISlotMachine> machine, std::vector<app::ItemLocation> peacocks,
                         Parameters parameters);
  engine::Task<> FlyOut(std::vector<engine::Vector3> sources);
  engine::Task<> PlayOpenSound();
  engine::Task<> Ask(engine::Ref<CabaretFeather> feather);
  engine::Task<> FlyCoins(engine::Ref<CabaretFeather> from, std::function<void()> land);
  void ShowPrizes(const framework::JsonObject& game, CabaretFeather& picked);

  State _state = State::Closed;
  Parameters _parameters;
  int _freeSpinsCount = 0;
};

}  // namespace themes::cabaret
