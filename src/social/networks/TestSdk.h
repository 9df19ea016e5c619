/*
 * Stands in for a real SDK in tests, with its behaviour set through public fields. Log-in, log-out
 * and requests write a line to the log and then wait in Answers, which decides by name whether
 * they succeed, fail or hang. Only a successful log-in sets the token, and only a successful
 * log-out clears it.
 */
#pragma once

#include <set>
#include <string>

#include "ISocialSdk.h"

namespace social {

// A network that answers as the test says.
struct TestSdk : ISocialSdk {
  std::map<std::string, std::string> answers;     // as JSON, by path
  std::string lastPage;                           // of a list that goes on
  std::set<std::string> failing, silent;          // paths, "init", "login", "logout"
  Token player{"secret", "11", "n@example.org"};  // who logs in
  bool isInitialized = false;
  std::optional<Token> token;
  std::string log;  // of all that the network was asked for

  bool IsInitialized() const override { return isInitialized; }
  std::optional<Token> CurrentToken() const override { return token; }
  std::string AppId() const override { return "slots"; }
  std::string PictureOf(const std::string& userId) const override { return "picture of " + userId; }

  engine::Task<bool> Answers(std::string what) {
    co_await engine::NextFrame();
    // A silent name never gets past this line, which lets a test see what happens when a task has
    // to be stopped from outside.
    if (silent.contains(what)) co_await engine::Until([] { return false; });
    co_return !failing.contains(what);
  }
  engine::Task<> Initialize(std::vector<std::string>) override { isInitialized = co_await Answers("init"); }
  engine::Task<> LogIn(std::vector<std::string> permissions) override {
    log += "login";
    for (const std::string& permission : permissions) log += " " + permission;
    log += "\n";
    if (co_await Answers("login")) token = player;
  }
  engine::Task<> LogOut() override {
    log += "logout\n";
    if (co_await Answers("logout")) token.reset();
  }
  engine::Task<Reply> Ask(Request request) override {
    // A deletion is logged without its path, but the path still decides below whether it fails and
    // what it answers.
    log += (request.isDelete ? "delete" : request.path);
    for (const auto& [key, value] : request.parameters) log += " " + key + "=" + value;
    log += "\n";
    if (!co_await Answers(request.path)) co_return Reply{.error = "failed", .code = 15};
    const auto after = request.parameters.find("after");
    // A request with a non-empty "after" is for a further page and gets lastPage, whatever its
    // path.
    if (after != request.parameters.end() && !after->second.empty())
      co_return Reply{.data = framework::Json::Parse(lastPage).value()};
    const auto answer = answers.find(request.path);
    // Without a prepared answer the reply is 1, which VKNetwork takes as a yes from IsTrue and
    // SendRequest, and as no data where it expects a list.
    co_return Reply{.data = framework::Json::Parse(answer == answers.end() ? "1" : answer->second).value()};
  }
  engine::Task<std::vector<std::string>> Invite(SNInviteParams invitation) override {
    log += "invite " + invitation.postingMessage + "\n";
    co_return std::vector<std::string>{"26"};
  }
};

}  // namespace social
