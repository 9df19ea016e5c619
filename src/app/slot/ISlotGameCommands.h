#pragma once

#include <functional>
#include <memory>
#include <string>

#include "SlotSpinResponse.h"

namespace app {

// Where a slot machine gets its configuration and its spins: as a rule from the server.
class ISlotGameCommands {
 public:
  using OnConfiguration =
      std::function<void(bool initialRequest, std::shared_ptr<SlotConfigurationResult> result)>;
  using OnSpin = std::function<void(std::shared_ptr<const SlotSpinResponse> response)>;
  using OnChoice = std::function<void(const framework::JsonObject& data)>;
  using OnError = std::function<void(const std::string& error)>;

  struct Spin {
    std::string slot = {};
    int bet = 0;  // for one line
    bool userChangeBet = false;
    bool autoSpin = false;
    std::string token = {};
    framework::JsonObject extra = {};
  };
  struct Choice {
    std::string slotName = {};
    std::string keyName = {};
    int value = 0;
    std::string token = {};
  };

  virtual ~ISlotGameCommands() = default;
  virtual std::shared_ptr<ISlotXQuest> Quest() const = 0;  // in which it is played, or none
  virtual void ParseAndApplyQuestProgressIfNeeded(const framework::JsonObject& reply) = 0;

  virtual void GetSlotConfiguration(const std::string& slot, std::shared_ptr<ISlotXQuest> quest,
                                    bool initialRequest, OnConfiguration onSuccess, OnError onError) = 0;
  // Asks for it before the slot opens, which then needn't wait so long.
  virtual void CacheSlotConfig(const std::string& /*slot*/, const ISlotXQuest& /*quest*/) {}
  virtual void SlotMakeSpin(const Spin& spin, OnSpin onSuccess, OnError onError) = 0;
  virtual void SlotChoose(const Choice& choice, OnChoice onSuccess, OnError onError) = 0;
};

}  // namespace app
