#pragma once

#include "engine/World.h"
#include "events/kit/TimedEvent.h"

namespace sibling::canal {

// A list without what this game can't read, such as a kind of task that is newer than it. The log tells.
template <class Record>
std::vector<Record> ReadKnown(const framework::JsonArray& records) {
  std::vector<Record> known;
  for (const framework::JsonObject& record : records.AsObjects())
    engine::World::Current().Guard([&] { known.push_back(record.ToObject<Record>()); });
  return known;
}

// Holds what the server tells of the canal's park, such as tasks or collections. The park opens without it:
// then it doesn't run yet.
template <std::derived_from<events::EventState> Record>
class DuskwaterServiceWithServer : public events::EventOf<Record> {
 public:
  using events::EventOf<Record>::EventOf;

  bool IsInitialized() const override { return true; }
  // For what begins with this service and ends with it, such as the way from one window to the next.
  engine::TaskHandle Run(engine::Task<> task) { return _tasks.Run(std::move(task)); }

 private:
  engine::Tasks _tasks;
};

}  // namespace sibling::canal
