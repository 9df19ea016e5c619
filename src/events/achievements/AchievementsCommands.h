/*
 * Declares the two requests to the server about achievements, each as an interface with one
 * command that implements it. Callers pass a success and an error callback and get nothing back
 * directly. The result arrives as a shared pointer to const data, so whoever holds it can read but
 * not change it.
 */
#pragma once

#include "AchievementsConfiguration.h"
#include "app/connection/CommandReply.h"

namespace events::achievements {

class IGetAchievementsConfiguration {
 public:
  using OnSuccess = std::function<void(std::shared_ptr<IAchievementsConfiguration>)>;

  virtual ~IGetAchievementsConfiguration() = default;
  virtual void GetAchievementsConfiguration(OnSuccess onSuccess, app::CommandReply::OnError onError) = 0;
};

// How the coins of the hour stand after a reward was taken.
struct ClaimAchievementResult {
  explicit ClaimAchievementResult(const framework::JsonObject& data);

  int level = 0;
  int64_t current = 0;
  int64_t next = 0;
  int starsCurrent = 0;
  int starsRequire = 0;
};
using IClaimAchievementResult = const ClaimAchievementResult;

// The id is that of an AchievementData. What comes back is only the new hourly bonus, not the list
// of achievements.
class IAchievementClaim {
 public:
  using OnSuccess = std::function<void(std::shared_ptr<IClaimAchievementResult>)>;

  virtual ~IAchievementClaim() = default;
  virtual void ClaimAchievement(int id, OnSuccess onSuccess, app::CommandReply::OnError onError) = 0;
};

class GetAchievementsConfigurationCommand : public IGetAchievementsConfiguration {
 public:
  explicit GetAchievementsConfigurationCommand(app::IServerConnection& serverConnection)
      : _serverConnection(serverConnection) {}
  void GetAchievementsConfiguration(OnSuccess onSuccess, app::CommandReply::OnError onError) override;

 private:
  // Held by reference, not owned: the connection must outlive the command.
  app::IServerConnection& _serverConnection;
};

class AchievementClaimCommand : public IAchievementClaim {
 public:
  explicit AchievementClaimCommand(app::IServerConnection& serverConnection)
      : _serverConnection(serverConnection) {}
  void ClaimAchievement(int id, OnSuccess onSuccess, app::CommandReply::OnError onError) override;

 private:
  app::IServerConnection& _serverConnection;
};

}  // namespace events::achievements
