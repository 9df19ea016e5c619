/*
 * Reads the map of slots and special levels from the server's reply and answers what lies at a
 * given level. The reply is put in order once, and IslandAt relies on that order for its search.
 * SlotXMap asks for the map, drops the cached reply when it may be out of date, and starts the
 * chosen quest in its slot. The map also tells the slot preloader which slot comes next.
 */
#include "SlotXMap.h"

#include <algorithm>

#include "app/connection/RequireMembers.h"
#include "app/services/Game.h"
#include "app/services/ISlotGameInterface.h"
#include "app/services/Projects.h"
#include "app/services/ServiceInitializer.h"
#include "app/slot_list/SlotGameSlotsInfo.h"
#include "app/slot_list/SlotPreloader.h"
#include "engine/World.h"
#include "slot_machine/machine/SlotMachineDriver.h"

namespace sibling::quest_map {

using namespace app::ServiceProvider;
using app::SlotGameSlotsInfo, app::SlotXQuestTypes;
using events::quests::SlotXQuest;
using framework::JsonObject;

static const app::OnlyIn projects{app::ProjectType::CobbletonSlots};
static constexpr auto command = "x_slots.map";
static const events::AddEvent<SlotXMap> map(app::PresenterInitializer::behindAll,
                                            {.configuration = command, .answer = ""});

// A kind that this game doesn't know makes an island like any other.
void SlotXMapSpecialLevels::OnRead(const JsonObject& reply) {
  for (const JsonObject& island : reply.GetArray("new", {}).AsObjects())
    for (const auto& known : NamedValues(SlotXQuestTypes()))
      if (known.name == island.GetString("type")) newQuests[island.GetInt("level")] = known.value;
}

void SlotXMapInfo::OnRead(const JsonObject& reply) {
  app::RequireMembers(reply, {"quests", "map"});
  const auto isKnown = [](const std::string& slot) { return SlotGameSlotsInfo::Current().GetInfo(slot); };
  for (auto& quest : SlotXQuest::ParseArray(reply.GetArray("quests")))
    if (isKnown(quest->Now().slot))
      quests.push_back(std::move(quest));
    else
      framework::Log::Error("A quest in an unknown slot: {0}", quest->Now().slot);
  // IslandAt searches by halves, which needs rising levels.
  std::ranges::sort(map, {}, &SlotXMapSlotLevelPair::level);
  // Taken before unknown slots are dropped, so that these don't shorten the map. With slots at 1,
  // 6 and 12, the last of them unknown, the map still reaches level 12, while the search knows
  // just 1 and 6.
  if (!map.empty()) lastLevel = map.back().level;
  std::erase_if(map, [&](const auto& island) { return !isKnown(island.slot); });
  endIn = always;
}

IslandData SlotXMapInfo::IslandAt(int level) const {
  IslandData island;
  island.level = level;
  // Finds the first slot above the level, so the one before it is at the level or below. With
  // slots at 1 and 6, level 8 gets the slot of 6 as bigSlot and no slot of its own; level 6 gets
  // it as both. Below the first slot both stay empty.
  const auto next = std::ranges::upper_bound(map, level, {}, &SlotXMapSlotLevelPair::level);
  if (next != map.begin()) {
    island.bigSlot = std::prev(next)->slot;
    island.bigIslandLevel = std::prev(next)->level;
    if (island.bigIslandLevel == level) island.slot = island.bigSlot;
  }
  island.isHard = std::ranges::count(specialLevels.hard, level) > 0;
  island.isBonus = std::ranges::count(specialLevels.bonus, level) > 0;
  const auto news = specialLevels.newQuests.find(level);
  if (news != specialLevels.newQuests.end()) island.newQuestType = news->second;
  return island;
}

int SlotXMapInfo::IslandCount(int64_t userLevel) const {
  constexpr int ahead = 10, most = 10'000;
  // At least ten islands lie ahead of the player: a map up to 40 gives 40 at level 12, but 45 at
  // level 35. The upper limit holds for the server's number, not for the player's level.
  return std::max(std::min(lastLevel, most), int(userLevel) + ahead);
}

namespace {

// The map tells which slot the player comes to next.
class CobbletonNextSlotName : public app::INextSlotNameProvider {
 public:
  std::optional<std::string> NextSlot() const override {
    // Before the first reply there is no state, and then no name either, just as when the server
    // names no slot.
    const auto* const now = SlotXMap::Current().GetState().get();
    return now && !now->nextAvailableSlot.empty() ? std::optional(now->nextAvailableSlot) : std::nullopt;
  }
  std::vector<std::string> AvailableSlots() const override { return {}; }
  void RefreshInfo(std::function<void()> onComplete) override {
    // The caller wants to know just that the reply has come; NextSlot reads the content from the
    // state.
    SlotXMap::Current().RequestConfig([onComplete](const auto&) { engine::Fire(onComplete); }, nullptr);
  }
};

}  // namespace

constexpr app::Service<bool> nextSlotName{"nextSlotName"};
static const app::ServiceInitializer nextSlotNameInitializer(nextSlotName,
                                                             app::Needs(app::ServiceProvider::slotPreloader),
                                                             [](engine::Ref<app::ISlotPreloader> preloader) {
                                                               // The replacement is what counts here. The service's
                                                               // own value merely shows that it has been done, and
                                                               // the preloader has to exist before.
                                                               preloader->ReplaceNameProvider(
                                                                   std::make_shared<CobbletonNextSlotName>());
                                                               return true;
                                                             });

SlotXMap::SlotXMap(events::EventNames names) : EventOf(std::move(names)) {
  auto& reply = serverConnection->Cache().GetOrCreateEntryForCommand(command);
  // These commands can change the quests or the level, so the cached map is dropped with them and
  // the next request goes to the server.
  reply.clearOnCommands.insert({app::SlotCommand("spin"), app::SlotCommand("choose"), "x_slots.debug.set"});
}

void SlotXMap::RequestInitialConfig() { Update(); }

void SlotXMap::Update() {
  // While a request is under way a further call is dropped, so the lobby and the start may both
  // ask.
  if (!IsUpdating()) _asking = _tasks.Run(Refresh());
}

void SlotXMap::OnPlayerChanged() {
  // Forgotten first, so that nothing in the base's handling can come upon the former player's map.
  serverConnection->Cache().Forget(command);
  EventOf::OnPlayerChanged();
}

std::vector<SlotXMapInfo::Quest> SlotXMap::OpenQuests() const {
  if (!Running()) return {};
  // A copy of the list, so that taking out finished quests leaves the state as it is. The quests
  // themselves are shared.
  auto quests = Now().quests;
  std::erase_if(quests, [](const auto& quest) { return quest->IsFinished(); });
  return quests;
}

void SlotXMap::StartQuest(const SlotXQuest& quest) {
  const app::SlotInfo* const slot = SlotGameSlotsInfo::Current().GetInfo(quest.Now().slot);
  if (!slot) return framework::Log::Error("No such slot: {0}", quest.Now().slot);
  // The quest gets an owner of its own, because loading a scene may outlast the caller's
  // reference.
  const auto played = std::make_shared<SlotXQuest>(quest);
  const engine::SceneObject& scene = engine::World::Current().scenes.Active();
  if (scene.name != slot->sceneName)
    return app::Game::LoadSlotScene(slot->sceneName, slot->bundleName, played);
  // The player is in the right slot already, so nothing is loaded. The quest is set before the
  // machine updates its configuration, which would otherwise go by the earlier one.
  app::Game::SetupQuest(played);
  slot_machine::SlotMachineDriver::FindSlotMachineInScene(scene)->UpdateConfiguration();
}

}  // namespace sibling::quest_map
