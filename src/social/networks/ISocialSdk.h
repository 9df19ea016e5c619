#pragma once

#include <map>
#include <memory>
#include <optional>

#include "SocialRecords.h"
#include "app/accounts/SocialNetworkArgs.h"
#include "engine/Task.h"
#include "framework/json/Json.h"

namespace social {

// The software of a social network on the device. It keeps the player logged in from run to run. Where
// nothing is overridden, the device hasn't got it.
class ISocialSdk : public engine::Object {
 public:
  // That of the running game.
  static ISocialSdk& Current(app::SocialNetworkNames network);
  static void SetCurrent(app::SocialNetworkNames network, std::shared_ptr<ISocialSdk> sdk);

  struct Token {
    std::string text;  // a secret
    std::string userId, email;
  };
  struct Request {
    std::string path;  // or the method's name
    std::map<std::string, std::string> parameters = {};
    bool isDelete = false;
  };
  struct Reply {
    framework::Json data = {};
    std::string error = {};  // empty for a good one
    int code = 0;            // of the error
  };

  virtual bool IsInitialized() const { return false; }
  virtual std::optional<Token> CurrentToken() const { return {}; }  // none while nobody is logged in
  virtual std::string AppId() const { return ""; }                  // by which the network knows the game
  virtual std::string PictureOf(const std::string& /*userId*/) const { return ""; }  // its address

  // A second call waits for the end of the first one.
  virtual engine::Task<> Initialize(std::vector<std::string> /*permissions*/) { co_return; }
  virtual engine::Task<> LogIn(std::vector<std::string> /*permissions*/) { co_return; }
  virtual engine::Task<> LogOut() { co_return; }
  virtual engine::Task<Reply> Ask(Request request);  // sends the token by itself
  // The network's own dialogs. Inviting gives whom the player chose; sharing, whether they did.
  virtual engine::Task<std::vector<std::string>> Invite(SNInviteParams /*invitation*/) { co_return {}; }
  virtual engine::Task<bool> Share(SNPostData /*post*/) { co_return false; }
};

}  // namespace social
