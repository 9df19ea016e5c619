/*
 * Drives the treasure hunt from a menu: it opens its mini games, plays tiles without the player
 * and logs the level. The mini games need just the presenter, while the other actions also need a
 * running event with a level.
 */
#include <algorithm>

#include "debug/TestersMenu.h"
#include "debug/offline/HuntText.h"
#include "engine/World.h"
#include "events/mini_games/MiniGameConfigs.h"
#include "events/mini_games/MiniGameWindow.h"
#include "events/treasure_hunt/TreasureHuntPresenter.h"
#include "framework/log/Log.h"

namespace debug {

using namespace engine;
using namespace framework;
using namespace events::mini_games;
using namespace events::treasure_hunt;
namespace Log = framework::Log;

namespace {

// Collects the cells that are still closed and opens one at random; with none left it does
// nothing.
void MakeRandomStep() {
  const TreasureHuntEventLevel& level = *TheEvent().Now().level;
  std::vector<Cell> closed;
  for (int y = 0; y < int(level.map.size()); ++y)
    for (int x = 0; x < int(level.map[size_t(y)].size()); ++x)
      if (level.At({x, y}) == CLOSED_ID) closed.push_back({x, y});
  if (closed.empty()) return;
  // The upper bound is the count itself, so three closed cells must give 0, 1 or 2.
  const Cell cell = closed[size_t(World::Current().random.Range(0, int(closed.size())))];
  Log::Trace("OpenCell {0};{1}", cell.x, cell.y);
  TheEvent().OpenTile(cell);
}

void FindFigures() {
  // A copy, since OpenTile is called inside the loops and may change the event's level while they
  // walk it.
  const TreasureHuntEventLevel level = *TheEvent().Now().level;
  for (const TreasureHuntTaskProgress& task : level.tasks)
    for (const Cell cell : task.cells)
      if (!task.IsOpen(cell)) TheEvent().OpenTile(task.PlaceOf(cell));
}

void PrintLevel() {
  const TreasureHuntEventConfig& now = TheEvent().Now();
  Log::Trace("{0}", WriteHuntLevel(*now.level, now.minigames));
}

class HuntMenu : public TestMenuItem {
 public:
  HuntMenu() : TestMenuItem("Treasure hunt") {}
  DebugMenuItems GetChilds() override {
    if (!app::FindPresenter<TreasureHuntPresenter>()) return {};
    DebugMenuItems items{Action("Wheel", [] { MiniGameWindow::Try(WOF_MINI_GAME_ID); }),
                         Action("Mystery picks", [] { MiniGameWindow::Try(MYSTERY_PICKS_MINI_GAME_ID); }),
                         Action("Reach the top", [] { MiniGameWindow::Try(REACH_THE_TOP_MINI_GAME_ID); })};
    // The three actions below dereference the level without a check, so they are offered only when
    // there is one.
    if (!TheEvent().Running() || !TheEvent().Now().level) return items;
    items.push_back(Action("Make random step", MakeRandomStep));
    items.push_back(Action("Find figures", FindFigures));
    items.push_back(Action("Print level", PrintLevel));
    return items;
  }
};
const TestersEntry<HuntMenu> entry;

}  // namespace

}  // namespace debug
