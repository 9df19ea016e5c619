#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Describe.h"
#include "framework/json/Json.h"

namespace framework {

enum class CommandStatus { Undefined, Ok, Error };
DESCRIBE_ENUM(CommandStatus, Undefined, Ok, Error)

// What the server answers with, besides codes of its own that only one command knows. The client makes those
// up to 5 itself, and at times the ones for maintenance and for a missing parameter.
enum CommandCode : int64_t {
  ERR_UNDEFINED = -1,
  ERR_SUCCESS = 0,
  ERR_NETWORK_ERROR = 1,
  ERR_RESPONCE_FORMAT_NOT_JSON = 2,
  ERR_RESPONCE_FORMAT_CMD_ID = 3,
  ERR_RESPONCE_FORMAT_DATA_NOT_SET = 4,
  ERR_RESPONCE_FORMAT_NOT_OBJECT = 5,
  ERR_BUILDING = 300,
  ERR_QUEST_NOT_FOUND = 301,
  ERR_NOTICE_NOT_FOUND = 302,
  ERR_USER_NOT_FOUND = 303,
  ERR_OS = 304,
  ERR_VERSION = 400,
  ERR_AUTHORIZATION_REQUIRED_FOR_METHOD = 401,
  ERR_REQUEST_FORMAT = 411,
  ERR_DEVICE_CHANGED = 450,
  ERR_SESSION_EXPIRED = 451,
  ERR_OLD_API_VERSION = 452,
  ERR_MAINTENANCE_MODE = 453,
  ERR_USER_CREATE_SIGN = 454,
  ERR_USER_CREATE_EXISTS = 455,
  ERR_CMD_EXISTS = 550,
  ERR_AUTH_REQUIRED = 551,
  ERR_INVALID_METHOD = 552,
  ERR_NO_PARAM = 553,
};

struct CommandWarning {
  int64_t code;
  std::string message;
};

// What became of one command, or of a whole request that failed. Replies come from outside: what isn't as it
// should be reads as missing.
class CommandResult : public JsonObject {
 public:
  CommandResult(std::nullptr_t) : JsonObject(nullptr) {}
  explicit CommandResult(JsonObject reply) : JsonObject(std::move(reply)) {}
  CommandResult(CommandStatus status, int64_t code, std::string_view message);

  CommandStatus Status() const;
  int64_t Code() const;
  std::string Message() const;
  JsonObject Data() const { return (*this)["data"].AsObject(); }
  std::vector<CommandWarning> Warnings() const;
};

// The results of a pack's commands.
class CommandsResult : public JsonArray {
 public:
  explicit CommandsResult(JsonArray results) : JsonArray(std::move(results)) {}
  CommandResult GetResultById(int64_t id) const;  // none when the server didn't answer that command
};

// The reply to one request: a result for each of its commands, or a fatal error for all. What fails on this
// side looks the same.
class BackEndResult : public JsonObject {
 public:
  BackEndResult(std::nullptr_t) : JsonObject(nullptr) {}
  explicit BackEndResult(JsonObject reply) : JsonObject(std::move(reply)) {}
  BackEndResult(CommandStatus status, int64_t code, std::string_view message);

  CommandsResult Result() const { return CommandsResult((*this)["commands"].AsArray()); }
  CommandResult FatalError() const { return CommandResult((*this)["fatalError"].AsObject()); }
  double TimeExecTotal() const;  // seconds that the server took
};

}  // namespace framework
