#pragma once

#include <functional>
#include <initializer_list>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>

#include "Player.h"
#include "Projects.h"
#include "records/Clock.h"
#include "records/Json.h"

namespace backend {

class Game;

enum ErrorCode {
  UserNotFound = 303,
  SessionUnknown = 401,
  WrongRequest = 411,
  DeviceChanged = 450,
  Maintenance = 453,
  WrongSignature = 454,
  InternalError = 500,
};

// Refuses a command; nothing that it changed is kept.
class CommandError : public std::runtime_error {
 public:
  CommandError(int code, const std::string& message) : runtime_error(message), code(code) {}
  const int code;
};

// A command on its way. What its answer changes on the player is saved once the command has succeeded.
struct Call {
  Game& game;
  const Json& arguments;
  const std::string& time;  // as the client wrote it, which its signature covers
  Moment now = 0;           // by the client's clock
  Player player = {};       // who sent it; an empty record when the command needs no session

  // An argument that the player's record keeps. Too long a one is refused, since each save would write it.
  const std::string& TextToKeep(std::string_view name) const;
  // An argument that means one of a few things, such as a cell; -1 when it can be none of them.
  int Choice(std::string_view name) const;
};

// Makes a feature's commands known; stands in its own file in backend/commands:
//
//   static const Commands commands{{"hourlyBonus.claim", Claim}};
//
// Where a reply never changes, a JSON file in backend/answers gives it, and no code is needed, or in
// answers/cobbleton where only that project gets it; answers/empty.json lists those that may say nothing for
// now. Any other command is refused.
class Commands {
 public:
  using Answer = Json::Object (*)(Call& call);
  enum class Needs { Session, Nothing, Tester };

  Commands(std::initializer_list<std::pair<std::string_view, Answer>> answers, Needs needs = Needs::Session,
           std::source_location where = std::source_location::current());

  struct Command {
    Answer answer;
    Needs needs;
  };
  // None for a command that no code of this project answers. Projects may answer one each in its own way.
  static const Command* Find(std::string_view name, Project project);
};

}  // namespace backend
