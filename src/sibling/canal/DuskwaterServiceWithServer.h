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

// Holds what the server tells of the canal's park, such as tasks or collections. Each time it is asked for
// until it is there, and the park opens without it: then it doesn't run yet.
template <std::derived_from<events::EventState> Record>
class DuskwaterServiceWithServer : public events::EventOf<Record> {
 public:
  using events::EventOf<Record>::EventOf;

  bool IsInitialized() const override { return true; }
  void RequestInitialConfig() override { RequestConfig(); }
  void RequestConfig() override {
    _asking.Stop();  // its next try may be seconds away
    _asking = _tasks.Run(this->Refresh());
  }
  using events::EventOf<Record>::RequestConfig;
  // For what begins with this service and ends with it, such as the way from one window to the next.
  engine::TaskHandle Run(engine::Task<> task) { return _tasks.Run(std::move(task)); }

 private:
  engine::TaskHandle _asking;
  engine::Tasks _tasks;
};

}  // namespace sibling::canal
