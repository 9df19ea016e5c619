/*
 * Reports to the server whether the player is signed in with Apple, and trades an identity token
 * for a link between the accounts. Init and Login ask the Apple behaviour first, and its answer
 * goes on to SendStatus or SendLogin, which make the server calls.
 */
#include "SignInWithAppleService.h"

#include "app/connection/NetworkProblemByResponse.h"
#include "framework/log/Log.h"

namespace social {

using namespace app;
using framework::JsonObject;

void SignInWithAppleService::Init(std::function<void()> onComplete) {
  // Without Apple this completes before Init returns, and the server is told nothing.
  if (!_apple) return onComplete();
  _apple->Init(engine::IfAlive(this, [=, this](bool isSignedIn) { SendStatus(isSignedIn, onComplete); }));
}

void SignInWithAppleService::SendStatus(bool isSignedIn, const std::function<void()>& onComplete) const {
  framework::Log::Trace("[SignInWithApple]: Signed in: {0}", isSignedIn);
  const JsonObject args = isSignedIn ? JsonObject{{"apple_uid", _apple->AppleUserId()}} : JsonObject();
  // Failure ends in onComplete as well, so that whoever waits for Init can go on.
  CommandReply::Tell(*_connection, "ios.status", args, onComplete,
                     [onComplete](const std::string&) { onComplete(); });
}

void SignInWithAppleService::Login(std::function<void(int64_t reward)> onComplete) {
  if (!_apple) return;
  _apple->Login(engine::IfAlive(this, [=, this](const std::string& identityToken) {
    if (!identityToken.empty()) SendLogin(identityToken, onComplete);
  }));
}

void SignInWithAppleService::SendLogin(const std::string& identityToken,
                                       std::function<void(int64_t reward)> onComplete) const {
  const auto read = [](const JsonObject& data) {
    const bool isNew = data.GetString("status") == "new";
    // Any status but "new" gives 0 coins, and onComplete still gets that 0.
    return isNew ? data.GetObject("info", {}).GetInt64("reward") : 0;
  };
  CommandReply::Ask(*_connection, "ios.login", {{"jwtoken", identityToken}}, read, std::move(onComplete),
                    NetworkProblemByResponse::LogError);
}

}  // namespace social
