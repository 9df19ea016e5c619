/*
 * Sends the e-mail requests over the server connection and turns each reply into an EmailConfig.
 * All share Read, so the answer to a change brings the new state in the same form as a plain
 * query.
 */
#include "EmailCommands.h"

#include "framework/values/StringConverter.h"

namespace social {

using app::CommandReply::Ask;
using framework::JsonObject;

int ExpBooster::Multiplier() const {
  // Drops the first character and reads the rest: "x8" gives 8. An empty type is caught before, as
  // substr(1) would throw on it.
  return type.empty() ? 0 : framework::StringConverter::TryToInt32(std::string_view(type).substr(1), 0);
}

static std::shared_ptr<const EmailConfig> Read(const JsonObject& data) {
  // A reply without "config" counts as a success with a null pointer, not as an error.
  const JsonObject config = data.GetObject("config");
  return config ? std::make_shared<const EmailConfig>(config.ToObject<EmailConfig>()) : nullptr;
}

void EmailCommands::GetConfig(OnSuccess onSuccess, OnError onError) {
  Ask(_connection, "email.config", {}, Read, std::move(onSuccess), std::move(onError));
}
void EmailCommands::SetEmail(const std::string& email, bool isPromo, OnSuccess onSuccess, OnError onError) {
  Ask(_connection, "email.set", {{"email", email}, {"is_promo", isPromo}, {"is_purchase", false}}, Read,
      std::move(onSuccess), std::move(onError));
}
void EmailCommands::CollectReward(OnSuccess onSuccess, OnError onError) {
  Ask(_connection, app::Change("email.reward"), {}, Read, std::move(onSuccess), std::move(onError));
}

}  // namespace social
