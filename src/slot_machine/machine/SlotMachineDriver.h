#pragma once

#include "SlotMachineSetup.h"
#include "slot_machine/actions/AbstractMakeSpinExtraProvider.h"

namespace slot_machine {

// The slot machine on the player's screen. It takes the bet, asks the server for each spin and shows what
// came of it. All that a spin shows waits in the queue of SlotMachineDriverBase. Each class between the two
// has a job of its own: SlotMachineScreen, SlotMachineSeries and SlotMachineSetup.
//
// Whatever goes wrong with a spin, the machine ends it, asks the server for the player's coins and for its
// own state, and goes on from there.
class SlotMachineDriver : public SlotMachineSetup {
 public:
  // The only one in a scene; none when there are several.
  static engine::Ref<SlotMachineDriver> FindSlotMachineInScene(const engine::SceneObject& scene);

  std::shared_ptr<app::ISpinAction> Spin(bool withAutoSpin) override;
  std::shared_ptr<app::ISpinAction> MakeSpin(Parameters parameters) override;
  void Stop() override;

  engine::Ref<AbstractMakeSpinExtraProvider> makeSpinExtraProvider;
  bool animateBonusIconBeforeRespin = true;
  DESCRIBE(SlotMachineDriver, (SlotMachineSetup), makeSpinExtraProvider, animateBonusIconBeforeRespin)

 protected:
  // The server takes the same. Its word counts once the spin is over.
  virtual void DecrementMoneyIfNeeded(const app::ISlotMachineSpinParameters& parameters);
  void OnSlotBecomeIdle() override;

 private:
  class SpinAction;

  // Up to the stop of the reels.
  bool CanSpin(const app::ISlotMachineSpinParameters& parameters) const;
  bool IsQuestForFree() const;
  auto IfOpen(auto callback);
  void ProcessSpin(const std::shared_ptr<SpinAction>& action);
  void OfferCoins(const std::shared_ptr<SpinAction>& action);
  void StartReels(const std::shared_ptr<SpinAction>& action);
  void ReportSpin() const;
  void PlayStartSound(const app::ISlotMachineSpinParameters& parameters);
  void OnReply(const Parameters& parameters);
  void OnNetworkError(const std::shared_ptr<SpinAction>& action, const std::string& error);
  void OnReelsStopped(const std::shared_ptr<SpinAction>& action);
  void GiveUp(const std::shared_ptr<SpinAction>& action);

  // What the spin has won.
  void ShowResult(const Parameters& parameters);
  void ProcessSpinHandlers(const Parameters& parameters);
  void ApplySpinResult(const app::ISlotMachineSpinParameters& parameters);
};

}  // namespace slot_machine
