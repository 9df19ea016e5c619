#pragma once

#include "ISlotGameContext.h"
#include "app/connection/IServerConnection.h"
#include "app/slot/ISlotGameCommands.h"
#include "engine/Ref.h"

namespace slot_machine {

// Asks the server for a slot's configuration, its spins and what the player's choices give, and reads the
// replies. A reply that can't be read counts as a failure.
class SlotGameCommandsBackendInterface : public engine::Object, public app::ISlotGameCommands {
 public:
  explicit SlotGameCommandsBackendInterface(
      app::IServerConnection& serverConnection,
      std::shared_ptr<ISlotGameContext> context = std::make_shared<ISlotGameContext>());

  std::shared_ptr<app::ISlotXQuest> Quest() const override { return _quest; }
  void ParseAndApplyQuestProgressIfNeeded(const framework::JsonObject& reply) override;

  void GetSlotConfiguration(const std::string& slot, std::shared_ptr<app::ISlotXQuest> quest,
                            bool initialRequest, OnConfiguration onSuccess, OnError onError) override;
  void CacheSlotConfig(const std::string& slot, const app::ISlotXQuest& quest) override;
  void SlotMakeSpin(const Spin& spin, OnSpin onSuccess, OnError onError) override;
  void SlotChoose(const Choice& choice, OnChoice onSuccess, OnError onError) override;

 protected:
  using Ok = app::IServerConnection::OnRequest;
  using Fail = app::IServerConnection::OnError;

  virtual void CallSlotConfiguration(const std::string& slot, std::shared_ptr<app::ISlotXQuest> quest,
                                     bool initialRequest, Ok ok, Fail fail);
  virtual void CallSlotSpin(const Spin& spin, Ok ok, Fail fail);
  virtual void CallSlotChoose(const Choice& choice, Ok ok, Fail fail);

  virtual std::shared_ptr<app::SlotConfigurationResult> ParseSlotConfigurationResult(
      const framework::JsonObject& reply);
  // The quest is that for which the spin was made: the player may be in another slot by now.
  virtual std::shared_ptr<const app::SlotSpinResponse> ParseSlotSpinResponce(
      const framework::JsonObject& reply, const std::shared_ptr<app::ISlotXQuest>& quest);
  virtual void OnSlotSpin();

 private:
  // A configuration that is on its way before its slot asks for it.
  struct AskedAhead {
    std::string arguments;
    framework::JsonObject reply = nullptr;
    bool hasFailed = false;
    Ok onReply = {};  // of the slot, once it waits
    std::function<void()> onFailure = {};
  };

  void Send(std::string_view deed, framework::JsonObject data, Ok ok, Fail fail);
  std::shared_ptr<app::SlotConfiguration> ReadConfiguration(const framework::JsonObject& data) const;

  app::IServerConnection& _serverConnection;
  std::shared_ptr<ISlotGameContext> _context;
  std::shared_ptr<AskedAhead> _askedAhead;
  std::shared_ptr<app::ISlotXQuest> _quest;      // none while the slot is played outside of quests
  std::shared_ptr<app::ISlotXQuest> _lastQuest;  // for which the last rules were
  std::shared_ptr<app::ISlotXQuest> _doubted;    // a spin in it told of no progress
  bool _tellsOfQuests = false;                   // the server, with the rules of their slots: some never do
  int _turns = 0;                                // spins and choices that were sent
};

}  // namespace slot_machine
