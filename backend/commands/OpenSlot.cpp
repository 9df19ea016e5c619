#include "../Events.h"
#include "../Game.h"
#include "../slots/SlotPass.h"
#include "../slots/SpinListener.h"
#include "OpenQuest.h"
#include "Park.h"
#include "Reminders.h"

namespace backend {

namespace {

// Opens one slot to a player whose level or keys don't. The event's state holds its "slotId", whether to
// "announce" it in a window, and whether the player "wasSpin" there. In Cobbleton it is played by quests.

std::string DrawSlot(const Playing& who) {
  std::vector<std::string> closed, all;
  for (const auto& [name, slot] : who.game.slots) {
    if (slot.vip) continue;
    all.push_back(name);
    if (slot.level > who.player.Level()) closed.push_back(name);
  }
  return DrawFrom(who.game.random, closed.empty() ? all : closed);
}

// At the canal whoever has all keys needs no event.
std::string DrawBasin(const Playing& who) {
  const std::vector<std::string> closed = park::FindClosed(who.player);
  return closed.empty() ? "" : DrawFrom(who.game.random, closed);
}

Json::Object Begin(const Playing& who) {
  const std::string slot = who.game.project == Project::Duskwater ? DrawBasin(who) : DrawSlot(who);
  return {{"slotId", slot}, {"announce", true}, {"wasSpin", false}};
}

Json::Object Describe(const Playing& who, const Json& state) {
  Json::Object event{
      {"slotId", state["slotId"]}, {"showWindow", state["announce"]}, {"wasSpin", state["wasSpin"]}};
  if (who.game.project == Project::Cobbleton) event.merge(open_quest::Describe(who, state));
  return event;
}

const TimedEvent openSlot{"openSlot", Begin, Describe};

// The window opens once. A question of the game itself, which shows nothing, doesn't count.
Json::Object Configure(Call& call) {
  const Json::Object reply = openSlot.Reply(call);
  Json* const state = openSlot.Find(call);
  if (state && (*state)["slotId"] == "") return {};
  if (state && !call.arguments["systemRequest"].Truth()) (*state)["announce"] = false;
  return reply;
}

// What was won there is played to its end, also where the player is still to choose.
bool IsOpen(Call& call, const Slot& slot) {
  const Json* const state = openSlot.Find(call);
  if (state && (*state)["slotId"] == slot.name) return true;
  const Json& left = std::as_const(call.player.record)["slots"][slot.name];
  return left["freeSpinsLeft"].Integer() > 0 || !left["bonusGame"].IsNull() ||
         !left["offers"].Members().empty();
}

void Notice(SpinOutcome& outcome) {
  Json* const state = openSlot.Find(outcome.call);
  if (!state || (*state)["slotId"] != outcome.slot.name || (*state)["wasSpin"].Truth()) return;
  (*state)["wasSpin"] = true;
  outcome.notifications.push_back(openSlot.News(outcome.call, "eventOpenSlotConf"));
}

const SlotPass pass(IsOpen);
const Commands commands{{"eventOpenSlot.configuration", Configure}};
const SpinListener listener(Notice);
const Reminders reminders{
    {"event_open2all_endingsoon_reminder",
     {"Open to all, but not for long (alarm_clock)", "Play on while the slot still lets everybody in."},
     {"Открыто для всех, но ненадолго (alarm_clock)", "Играйте, пока этот слот пускает каждого."}}};

}  // namespace

}  // namespace backend
