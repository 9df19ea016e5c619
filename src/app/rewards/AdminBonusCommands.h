/*
 * Splits the operators' gift into a query and a claim, each an interface with one command behind
 * it that sends through a server connection. Both answer through callbacks: one for success, one
 * for an error with its text.
 */
#pragma once

#include <functional>

#include "Bonus.h"
#include "app/connection/IServerConnection.h"

namespace app {

// Asks for the gift that waits for the player; there may be none.
class IGetAdminBonusConfiguration {
 public:
  virtual ~IGetAdminBonusConfiguration() = default;
  virtual void GetAdminBonusConfiguration(std::function<void(Bonus::Link)> onSuccess,
                                          std::function<void(const std::string& error)> onError) = 0;
};

// Success carries no data, so whoever claims must keep the Bonus::Link from the query to know what
// was in the gift.
class IClaimAdminBonus {
 public:
  virtual ~IClaimAdminBonus() = default;
  virtual void ClaimAdminBonus(std::function<void()> onSuccess,
                               std::function<void(const std::string& error)> onError) = 0;
};

class GetAdminBonusConfigurationCommand : public IGetAdminBonusConfiguration {
 public:
  explicit GetAdminBonusConfigurationCommand(IServerConnection& serverConnection)
      : _serverConnection(serverConnection) {}
  void GetAdminBonusConfiguration(std::function<void(Bonus::Link)> onSuccess,
                                  std::function<void(const std::string& error)> onError) override;

 private:
  // Held by reference: the connection must outlive the command.
  IServerConnection& _serverConnection;
};

class ClaimAdminBonusCommand : public IClaimAdminBonus {
 public:
  explicit ClaimAdminBonusCommand(IServerConnection& serverConnection)
      : _serverConnection(serverConnection) {}
  void ClaimAdminBonus(std::function<void()> onSuccess,
                       std::function<void(const std::string& error)> onError) override;

 private:
  IServerConnection& _serverConnection;
};

}  // namespace app
