/*
 * Reads the text of a failed command as JSON. CodeOf takes the code out of it, IsAnswerLost judges
 * that code by its range, and Explain makes a sentence of it for the player.
 */
#include "CommandReply.h"

#include "framework/texts/Locale.h"

namespace app {

int64_t CommandReply::CodeOf(std::string_view error) {
  const auto result = framework::Json::Parse(error);
  if (!result || !result->AsObject()) return framework::ERR_UNDEFINED;
  const auto fatalError = framework::BackEndResult(result->AsObject()).FatalError();
  return fatalError ? fatalError.Code() : framework::ERR_UNDEFINED;
}

bool CommandReply::IsAnswerLost(std::string_view error) {
  const auto result = framework::Json::Parse(error);
  if (!result || !result->AsObject()) return true;  // what reading it has thrown
  const int64_t code = CodeOf(error);
  return code >= framework::ERR_NETWORK_ERROR && code <= framework::ERR_RESPONCE_FORMAT_NOT_OBJECT;
}

std::string CommandReply::Explain(std::string_view error, std::string_view otherwise) {
  // FindText gives null for a code without a sentence of its own; only then is the text called
  // otherwise looked up.
  const auto* text =
      framework::Locale::CurrentLocale().FindText("command_error_" + std::to_string(CodeOf(error)));
  return text ? *text : framework::Locale::GetText(otherwise);
}

}  // namespace app
