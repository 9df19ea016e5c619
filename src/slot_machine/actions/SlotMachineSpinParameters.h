#pragma once

#include "SlotMachineSpinParametersAbstract.h"
#include "app/slot/ISlotMachine.h"

namespace slot_machine {

// A spin that is asked of the server, or one of the respins that came with its answer. The first spin of
// such a chain owns its respins; whoever holds one of the chain holds all. Made with std::make_shared.
class SlotMachineSpinParameters : public SlotMachineSpinParametersAbstract,
                                  public std::enable_shared_from_this<SlotMachineSpinParameters> {
 public:
  SlotMachineSpinParameters(engine::Ref<app::ISlotMachine> machine,
                            engine::Ref<app::ISlotGameCommands> spinDataProvider, bool isFreeSpin);
  // A spin whose result is known.
  SlotMachineSpinParameters(engine::Ref<app::ISlotMachine> machine,
                            std::shared_ptr<const app::SlotSpinResult> spinResult, bool isFreeSpin,
                            bool isReSpin);

  void MakeRequest(const framework::JsonObject& extra, OnSpin onSuccess, OnError onError) override;
  void MakeChoice(const std::string& keyName, int value, OnChoice onSuccess, OnError onError) override;

  int FreeSpinsLeft() const override { return _reply.freeSpinsLeft; }
  Link Previous() const override { return _number > 0 ? HoldOn(_number - 1) : nullptr; }
  Link NextReSpin() const override { return HoldOn(_number + 1); }
  std::shared_ptr<const app::SlotUserProfile> GetUserProfile() const override { return _reply.userProfile; }
  framework::JsonArray Notifications() const override { return _reply.notifications; }
  int GetIntrigue(int reelNumber) const override;
  std::vector<app::ItemLocation> GetIntrigueIconsForReel(int reelNumber) const override;
  engine::Ref<app::ISlotGameCommands> GetSpinDataProvider() const override { return _spinDataProvider; }

 protected:
  std::shared_ptr<const app::SlotSpinResult> GetSpinResult() const override { return _spinResult; }
  std::shared_ptr<const app::SlotSpinChoice> GetSpinChoice() const override { return _reply.choice; }

 private:
  // What the answer tells of the whole chain.
  struct Reply {
    std::shared_ptr<const app::SlotSpinChoice> choice;
    int freeSpinsLeft = 0;
    framework::JsonArray notifications;
    std::shared_ptr<const app::SlotUserProfile> userProfile;
  };

  std::shared_ptr<SlotMachineSpinParameters> HoldOn(size_t number) const;
  void SetupSpinResult(std::shared_ptr<const app::SlotSpinResult> result);
  void TakeResponse(const app::SlotSpinResponse& response);
  void SetupReSpins(const std::vector<std::shared_ptr<const app::SlotSpinResult>>& spins);
  void TakeChoiceReply(const framework::JsonObject& data);

  engine::Ref<app::ISlotMachine> _machine;
  engine::Ref<app::ISlotGameCommands> _spinDataProvider;
  Reply _reply;
  std::shared_ptr<const app::SlotSpinResult> _spinResult;
  bool _isRequested = false;

  SlotMachineSpinParameters* _head = this;  // of the chain
  size_t _number = 0;                       // in the chain
  std::vector<std::unique_ptr<SlotMachineSpinParameters>> _reSpins;
};

}  // namespace slot_machine
