/*
 * Builds and reads the results of commands on top of plain JSON objects, without a copy in fields
 * of their own. Each getter looks at the JSON anew and falls back to a default where a value is
 * missing or of the wrong type, so a malformed reply ends as an error code and not as an
 * exception.
 */
#include "BackEndResult.h"

#include "framework/values/StringConverter.h"

namespace framework {

CommandResult::CommandResult(CommandStatus status, int64_t code, std::string_view message) {
  // An undefined status leaves the field out, which Status reads as Undefined again.
  if (status != CommandStatus::Undefined) SetString("status", status == CommandStatus::Ok ? "ok" : "error");
  SetInt64("code", code);
  SetString("message", message);
}

CommandStatus CommandResult::Status() const {
  const Json status = (*this)["status"];
  if (status.AsText() == "ok") return CommandStatus::Ok;
  return status.AsText() == "error" ? CommandStatus::Error : CommandStatus::Undefined;
}

// Some commands put code and message into their data.
int64_t CommandResult::Code() const {
  // Success outweighs any number: a status of ok with a code of 7 gives 0.
  if (Status() == CommandStatus::Ok) return ERR_SUCCESS;
  if (const auto code = (*this)["code"].AsInteger()) return *code;
  const JsonObject data = Data();
  return data ? data["code"].AsInteger().value_or(ERR_UNDEFINED) : ERR_UNDEFINED;
}

std::string CommandResult::Message() const {
  if (ContainsNonNullValue("message")) return GetString("message");
  const JsonObject data = Data();
  // The data may call its text "message" or "msg"; the first wins if both are there.
  return data ? data.GetString("message", data.GetString("msg")) : "";
}

std::vector<CommandWarning> CommandResult::Warnings() const {
  std::vector<CommandWarning> warnings;
  if (const JsonArray list = (*this)["warnings"].AsArray())
    for (const Json& item : list)
      if (const JsonObject warning = item.AsObject())
        warnings.push_back(
            {warning["code"].AsInteger().value_or(ERR_UNDEFINED), warning.GetString("message")});
  return warnings;
}

CommandResult CommandsResult::GetResultById(int64_t id) const {
  for (const Json& item : *this)
    if (const JsonObject result = item.AsObject(); result && result["id"].AsInteger() == id)
      return CommandResult(result);
  return nullptr;
}

BackEndResult::BackEndResult(CommandStatus status, int64_t code, std::string_view message) {
  SetObject("fatalError", CommandResult(status, code, message));
}

double BackEndResult::TimeExecTotal() const {
  const Json time = (*this)["timeExecTotal"];
  // The time may come as a number or as text. Text that is no number counts as 0.
  if (!time.AsText()) return time.AsReal().value_or(0);
  try {
    return StringConverter::ToDouble(*time.AsText());
  } catch (const Error&) {
    return 0;
  }
}

}  // namespace framework
