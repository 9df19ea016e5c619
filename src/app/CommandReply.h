#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/World.h"
#include "framework/Json.h"

// The two ends of a command, for callers that want a record or a text.
namespace app::CommandReply {

using OnError = std::function<void(const std::string& error)>;

// Reads the reply as a record. One that can't be read is reported and counts as a failure.
template <class Read, class Record>
auto Success(Read read, std::function<void(Record)> onSuccess, OnError onError) {
  return [=](const framework::JsonObject& data) {
    if (!onSuccess) return;
    std::optional<Record> record;
    try {
      record = read(data);
    } catch (const std::exception& error) {
      engine::World::Current().ReportError();
      return engine::Fire(onError, error.what());
    }
    onSuccess(std::move(*record));
  };
}

inline auto Failure(OnError onError) {
  return [=](const framework::JsonObject& result) { engine::Fire(onError, result.ToString()); };
}

}  // namespace app::CommandReply
