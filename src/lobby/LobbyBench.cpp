/*
 * Measures the frames, allocations and memory of a whole lobby and of a slot opened from it. Each
 * measure first builds its game and lets it settle, so that loading and first use don't count.
 * Only what is handed to Limit or Allocations is measured, or, for the memory, what is in use
 * after the visits.
 */
#include <malloc.h>

#include "LobbyItemsController.h"
#include "OpenLobby.h"
#include "engine/Bench.h"
#include "engine/touch/ScrollArea.h"
#include "engine/touch/TouchItem.h"

namespace lobby {
namespace {

using namespace engine;

struct ScrolledLobby : OpenLobby {
  Ref<ScrollArea> row = world.Root().Find<ScrollArea>();
  float value = 0;

  ScrolledLobby() {
    std::vector<app::SlotAvailabilityInfo> slots(60, *app::User::Slots().GetSlotInfo("Starter"));
    world.Root().Find<LobbyItemsController>()->ShowItems(slots);
    for (int i = 0; i < 1000; ++i) Step();  // until all that moves there has found its room
  }
  void Step() {
    // A pass over the row takes about 990 steps, so the 1000 in the constructor have shown all of
    // it once.
    value = value > 0.99f ? 0 : value + 0.001f;
    row->SetValue(value);
    world.Step(1. / 60);
  }
};

MEASURE(FrameOfScrollingLobby, 1) {
  ScrolledLobby lobby;
  return Limit([&] { lobby.Step(); }, 0.0003);
}

// The limit is none at all, so whatever a scrolled tile needs must have been allocated during the
// constructor's steps.
MEASURE(AllocationsOfScrollingLobby, 0) {
  ScrolledLobby lobby;
  return Allocations([&] {
    for (int i = 0; i < 100; ++i) lobby.Step();
  });
}

// On a day with many events.
struct LobbyWithEvents : OpenLobby {
  LobbyWithEvents()
      : OpenLobby({"challenge", "journey", "giveaway", "treasureHunt", "cardPick", "duel", "holiday",
                   "garden", "endlessSale", "discount"}) {
    WaitFor("the events", [&] { return world.Root().FindNamed("eventDiscount"); });
    // A minute of the game's time.
    for (int i = 0; i < 3600; ++i) world.Step(1. / 60);  // until each has had its turn
  }
};

MEASURE(FrameOfLobbyWithEvents, 1) {
  LobbyWithEvents lobby;
  return Limit([&] { lobby.world.Step(1. / 60); }, 0.0003);
}
MEASURE(FrameOfSlotWithEvents, 1) {
  LobbyWithEvents game;
  game.Tile("Starter")->Owner().Get<TouchItem>()->Click();
  game.WaitFor("the slot", [&] { return game.IsIn("Starter"); });
  // Ten seconds in the slot, so that its opening isn't measured.
  for (int i = 0; i < 600; ++i) game.world.Step(1. / 60);
  return Limit([&] { game.world.Step(1. / 60); }, 0.0003);
}

// In megabytes, against what it was after the tenth visit.
MEASURE(MemoryAfterAHundredVisits, 1.05) {
  OpenLobby game;
  double atFirst = 0;
  // uordblks counts the bytes in use in malloc's arenas, without what has been freed.
  const auto used = [] { return double(mallinfo2().uordblks) / (1 << 20); };
  for (int visit = 1; visit <= 100; ++visit) {
    game.Tile("Starter")->Owner().Get<TouchItem>()->Click();
    game.WaitFor("the slot", [&] { return game.IsIn("Starter"); });
    game.world.Root().FindNamed("Back")->Get<TouchItem>()->Click();
    game.WaitFor("the lobby again", [&] { return game.IsIn("Lobby"); });
    // What the first ten visits load and keep is in both figures, so only later growth shows.
    if (visit == 10) atFirst = used();
  }
  return {used(), atFirst, "MB"};
}

}  // namespace
}  // namespace lobby
