/*
 * Adds a testers' menu item that lists the splits the server offers and moves the player's profile
 * to the chosen one. The list is asked for on start and kept sorted by id; GetChilds builds the
 * menu from what has arrived by then, so it is empty before the reply.
 */
#include <algorithm>

#include "app/connection/CommandReply.h"
#include "app/services/ServiceProvider.h"
#include "debug/TestersMenu.h"

namespace debug {

using namespace engine;
using namespace framework;
using app::ServiceProvider::serverConnection;

namespace {

struct Split {
  int64_t id = 0;
  std::string name;
  DESCRIBE(Split, (), id, name)
};

// The groups of players whom the server treats differently.
class ChangeSplit : public TestMenuItem {
 public:
  ChangeSplit() : TestMenuItem("Change split", yellow, "F1") {}
  void OnStart() override { Run(AskForSplits()); }

  DebugMenuItems GetChilds() override {
    constexpr int firstKey = 5;
    DebugMenuItems items;
    for (size_t i = 0; i < _splits.size(); ++i) {
      const auto choose = [id = _splits[i].id] {
        serverConnection->CallWithSession("test.updateProfile", JsonObject{{"split_id", id}}, nullptr,
                                          nullptr);
      };
      // Keys count up from F5 in id order, so the third split gets F7.
      items.push_back(Action(_splits[i].name, choose, yellow, "F" + std::to_string(firstKey + i)));
    }
    return items;
  }

 private:
  Task<> AskForSplits() {
    co_await app::ServiceProvider::WaitForInitialization();
    const auto read = [this](const JsonObject& reply) {
      const JsonArray splits = reply.GetArray("splits");
      // A reply without the array leaves the list as it was.
      if (!splits) return;
      _splits = splits.ParseAsArray([](const JsonObject& split) { return split.ToObject<Split>(); });
      std::ranges::sort(_splits, {}, &Split::id);
    };
    serverConnection->CallWithSession("test.availableSplits", JsonObject(), IfAlive(this, read), nullptr);
  }

  std::vector<Split> _splits;
};
const TestersEntry<ChangeSplit> entry;

}  // namespace

}  // namespace debug
