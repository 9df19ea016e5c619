#pragma once

#include <functional>
#include <string>

#include "IServerConnection.h"
#include "engine/Answer.h"
#include "framework/values/Errors.h"

namespace app {

// For tasks: gives what the parser makes of the reply, and throws what went wrong.
//
//   const auto offer = co_await CallWithSessionAsync<Offer>(connection, "gift.get", JsonObject(), ReadOffer);
template <class T>
engine::Task<T> CallWithSessionAsync(engine::Ref<IServerConnection> connection, CommandName command,
                                     framework::Json args,
                                     std::function<T(const framework::JsonObject&)> typeParser) {
  struct Outcome {
    framework::JsonObject data = nullptr;
    std::string error = "The game was reset";
  };
  if (command.empty()) throw framework::ArgumentError("Value cannot be null or empty.", "command");
  const engine::Answer<Outcome> answer;
  connection->CallWithSession(
      command, args,
      [finish = answer.Success()](const framework::JsonObject& data) {
        finish(Outcome{data, ""});
      },
      [finish = answer.Success()](const framework::BackEndResult& result) {
        finish(Outcome{nullptr, result.ToString()});
      });
  const Outcome outcome = (co_await answer).value_or(Outcome());
  if (!outcome.data) throw framework::Error(outcome.error);
  co_return typeParser(outcome.data);
}

}  // namespace app
