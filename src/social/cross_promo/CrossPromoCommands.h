#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "app/connection/IServerConnection.h"

namespace social {

// Another game that the player is invited to try, and the coins for it.
struct CrossPromoConfig {
  std::string image;
  std::string message;
  int64_t reward = 0;
  std::string link;
  bool canAutoShowWindow = true;
  DESCRIBE(CrossPromoConfig, (), image, message, reward, link)
};
using ICrossPromoConfig = const CrossPromoConfig;

class ICrossPromoFeature {
 public:
  using OnError = std::function<void(const std::string& error)>;

  virtual ~ICrossPromoFeature() = default;
  // Gives nothing when there is no invitation.
  virtual void GetConfig(std::function<void(std::shared_ptr<ICrossPromoConfig>)> onSuccess,
                         OnError onError) = 0;
  // What the player did: "show" or "link".
  virtual void Track(const std::string& action, std::function<void()> onSuccess, OnError onError) = 0;
};

class CrossPromoCommands : public engine::Object, public ICrossPromoFeature {
 public:
  explicit CrossPromoCommands(app::IServerConnection& serverConnection);
  void GetConfig(std::function<void(std::shared_ptr<ICrossPromoConfig>)> onSuccess, OnError onError) override;
  void Track(const std::string& action, std::function<void()> onSuccess, OnError onError) override;

 private:
  app::IServerConnection& _serverConnection;
};

}  // namespace social
