#include <algorithm>
#include <vector>

#include "../Commands.h"

namespace backend {

// What only testers may ask, beyond the commands that stand beside what they change.
//
// record["split"] is the group of players that the tester wants to belong to. This server treats all alike.

namespace {

struct Split {
  int id;
  const char* name;
};
constexpr Split splits[] = {{1, "A"}, {2, "B"}};

Json::Object ListSplits(Call&) {
  Json::Array all;
  for (const Split& split : splits) all.push_back(Json::Object{{"id", split.id}, {"name", split.name}});
  return {{"splits", all}};
}

Json::Object ChooseSplit(Call& call) {
  const int64_t id = call.arguments["split_id"].Integer();
  if (!std::ranges::count(splits, id, &Split::id)) throw CommandError(WrongRequest, "No such split");
  call.player.record["split"] = id;
  return {};
}

const Commands forTesters{{{"test.availableSplits", ListSplits}, {"test.updateProfile", ChooseSplit}},
                          Commands::Needs::Tester};

}  // namespace

}  // namespace backend
