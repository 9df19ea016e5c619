#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "app/connection/CommandReply.h"
#include "app/features/Countdown.h"

namespace social {

// More experience for a while.
struct ExpBooster {
  int seconds = 0;
  std::string type;        // "x8": so many times as much
  int Multiplier() const;  // 0 where the type tells none
  DESCRIBE(ExpBooster, (), seconds, type)
};

struct EmailReward {
  int64_t money = 0;
  std::optional<ExpBooster> exp;
  DESCRIBE(EmailReward, (), money, exp)
};

// Subscribing is worth more while this runs.
struct EmailPromo {
  app::Countdown endIn;
  EmailReward reward;
  DESCRIBE(EmailPromo, (), endIn, reward)
};

// Whether the player gets the game's letters.
struct EmailConfig {
  bool HasAddress() const { return !email.empty() && email != "0"; }

  std::string email;
  bool isSubscribed = false;
  bool isConfirmed = false;  // by the link in the first letter
  bool wasUnsubscribed = false;
  std::string error;                  // what is wrong with the address that was sent last
  std::optional<EmailReward> reward;  // for confirming; none once it is paid
  std::optional<EmailPromo> promo;
  DESCRIBE(EmailConfig, (), email, (isSubscribed, is_subscribed), (isConfirmed, is_confirmed),
           (wasUnsubscribed, was_unsubscribed), error, reward, promo)
};

class EmailCommands {
 public:
  // None when the server has switched the feature off.
  using OnSuccess = std::function<void(std::shared_ptr<const EmailConfig>)>;
  using OnError = app::CommandReply::OnError;

  explicit EmailCommands(app::IServerConnection& connection) : _connection(connection) {}

  void GetConfig(OnSuccess onSuccess, OnError onError);
  void SetEmail(const std::string& email, bool isPromo, OnSuccess onSuccess, OnError onError);
  void CollectReward(OnSuccess onSuccess, OnError onError);

 private:
  app::IServerConnection& _connection;
};

}  // namespace social
