#pragma once

#include <functional>
#include <string>

#include "AdConfig.h"
#include "app/connection/IServerConnection.h"

namespace commerce {

enum class AdTrackType { Add, Start, Complete, Incomplete };
DESCRIBE_ENUM(AdTrackType, Add, Start, Complete, Incomplete)

// Tells the server which ads the player has watched. Each reply brings the configuration as it is then.
class VideoAdCommands : public engine::Object {
 public:
  using OnConfig = std::function<void(AdConfig::Link config)>;
  using OnError = std::function<void(const std::string& error)>;

  explicit VideoAdCommands(app::IServerConnection& serverConnection);

  void GetAdConfig(OnConfig onSuccess, OnError onError);
  void ClaimReward(OnConfig onComplete, OnError onError = nullptr);
  void AdTrack(AdTrackType trackType, OnConfig onComplete, const std::string& source,
               const std::string& providerId, const std::string& serverId = "", OnError onError = nullptr);

 private:
  auto ReadConfig();

  app::IServerConnection& _serverConnection;
  unsigned _questions = 0;
};

}  // namespace commerce
