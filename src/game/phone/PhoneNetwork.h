#pragma once

#include "social/networks/ISocialSdk.h"

namespace game {

// A social network on the phone. The game's local server knows its people, and the player logs in as one of
// them. `phone vk fail` lets the network fail, and `phone vk.login silent` one thing that it is asked for:
//   fail    the answer is an error      silent  it never comes
//   slow    it takes 8 seconds          ok      ends these
// These are "init", "login", "logout", "invite", "share", and the requests by their path.
class PhoneNetwork : public social::ISocialSdk {
 public:
  PhoneNetwork(app::SocialNetworkNames network, std::string server);

  bool IsInitialized() const override { return _isInitialized; }
  std::optional<Token> CurrentToken() const override { return _token; }
  std::string AppId() const override { return "slots"; }
  std::string PictureOf(const std::string& userId) const override;

  engine::Task<> Initialize(std::vector<std::string> permissions) override;
  engine::Task<> LogIn(std::vector<std::string> permissions) override;
  engine::Task<> LogOut() override;
  engine::Task<Reply> Ask(Request request) override;
  engine::Task<std::vector<std::string>> Invite(social::SNInviteParams invitation) override;
  engine::Task<bool> Share(social::SNPostData post) override;

 private:
  engine::Task<bool> Answers(std::string what);
  engine::Task<framework::Json> AskServer(std::string path, std::string body = "");
  engine::Task<> Enter(std::string person);
  engine::Task<> TellOfInvitation(std::string person);
  framework::JsonObject Find(const std::string& person) const;  // none when unknown
  framework::Json AnswerAsVk(const Request& request) const;
  framework::Json AnswerAsFacebook(const Request& request) const;
  std::vector<framework::JsonObject> FriendsOfPlayer(bool whoPlay) const;

  const std::string _name, _server;
  framework::JsonArray _people;
  bool _isInitialized = false;
  std::optional<Token> _token;
};

}  // namespace game
