#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/connection/IServerConnection.h"
#include "engine/Describe.h"

namespace events::wheel_of_fortune {

// What the player gives for a spin of a wheel: nothing, money or a look at an ad.
enum class WheelSpinType { free, paid, ad };
DESCRIBE_ENUM(WheelSpinType, free, paid, ad)

struct WOFMakeSpinResult {
  std::vector<int> activeSectors;
  std::vector<int> sectors;  // on which it stops
  int64_t totalReward = 0;
  float multiplier = 0;
  DESCRIBE(WOFMakeSpinResult, (), activeSectors, sectors, totalReward, multiplier)
};
using IWOFMakeSpinResult = const WOFMakeSpinResult;

class IWOFMakeSpin {
 public:
  virtual ~IWOFMakeSpin() = default;
  // Without a type the server chooses.
  virtual void WOFMakeSpin(std::optional<WheelSpinType> type,
                           std::function<void(std::shared_ptr<IWOFMakeSpinResult>)> onSuccess,
                           std::function<void(const std::string& error)> onError) = 0;
};

class WOFMakeSpinCommand : public IWOFMakeSpin {
 public:
  WOFMakeSpinCommand(app::IServerConnection& serverConnection, std::string command)
      : _serverConnection(serverConnection), _command(std::move(command)) {}
  void WOFMakeSpin(std::optional<WheelSpinType> type,
                   std::function<void(std::shared_ptr<IWOFMakeSpinResult>)> onSuccess,
                   std::function<void(const std::string& error)> onError) override;

 private:
  app::IServerConnection& _serverConnection;
  const std::string _command;
};

}  // namespace events::wheel_of_fortune
