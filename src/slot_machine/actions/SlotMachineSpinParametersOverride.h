#pragma once

#include "SlotMachineSpinParametersAbstract.h"

namespace slot_machine {

// Shows a spin in another way: with another result, on other strips, with some reels held. The spin has been
// asked for by somebody else; this wrapper sends nothing. Made with std::make_shared.
class SlotMachineSpinParametersOverride : public SlotMachineSpinParametersAbstract {
 public:
  explicit SlotMachineSpinParametersOverride(Link parameters);

  void SetSpinResult(std::shared_ptr<const app::SlotSpinResult> spin) { _spin = std::move(spin); }
  void SetReelsControl(bool needControlReels) { _needControlReels = needControlReels; }
  void SetReels(std::shared_ptr<app::SlotReels> reels) { _reels = std::move(reels); }

  void MakeRequest(const framework::JsonObject& extra, OnSpin onSuccess, OnError onError) override;

  Link Previous() const override { return _previous; }
  Link NextReSpin() const override { return _nextReSpin; }

  // The wrapped spin answers all the rest.
  void MakeChoice(const std::string& keyName, int value, OnChoice onSuccess, OnError onError) override {
    _parameters->MakeChoice(keyName, value, std::move(onSuccess), std::move(onError));
  }
  int FreeSpinsLeft() const override { return _parameters->FreeSpinsLeft(); }
  std::vector<app::SlotWinningPayLine> GetWinningPayLines() const override {
    return _parameters->GetWinningPayLines();
  }
  std::shared_ptr<const app::SlotUserProfile> GetUserProfile() const override {
    return _parameters->GetUserProfile();
  }
  framework::JsonArray Notifications() const override { return _parameters->Notifications(); }
  int64_t Reward() const override { return _parameters->Reward(); }
  int GetIntrigue(int reelNumber) const override { return _parameters->GetIntrigue(reelNumber); }
  std::vector<app::ItemLocation> GetIntrigueIconsForReel(int reelNumber) const override {
    return _parameters->GetIntrigueIconsForReel(reelNumber);
  }
  engine::Ref<app::ISlotGameCommands> GetSpinDataProvider() const override {
    return _parameters->GetSpinDataProvider();
  }

 protected:
  std::shared_ptr<const app::SlotSpinResult> GetSpinResult() const override;
  std::shared_ptr<const app::SlotSpinChoice> GetSpinChoice() const override { return _parameters->Choice(); }

 private:
  Link _parameters;
  Link _previous;
  Link _nextReSpin;
  std::shared_ptr<const app::SlotSpinResult> _spin;  // replaces the wrapped spin's result
};

}  // namespace slot_machine
