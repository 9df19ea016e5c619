#include "StartTurns.h"

#include <algorithm>
#include <set>

#include "LobbyPromoController.h"
#include "engine/Finally.h"
#include "engine/World.h"
#include "engine/platform/Preferences.h"
#include "engine/touch/Touches.h"
#include "loading/BaseSceneLoader.h"
#include "tutorial/Tutor.h"
#include "tutorial/TutorialSystem.h"
#include "ui/windows/WindowManager.h"

namespace lobby {

using namespace engine;

namespace {

struct Start {
  std::multiset<StartGuest> waiting;
  bool isOver = false;  // one has come, or given way
};

}  // namespace

static const PerWorld<Start> start;
static constexpr auto lastGuest = "lastStartGuest", gaveWay = "startGuestGaveWay";

static StartGuest Next() {
  constexpr int64_t guests = 4;
  const int64_t last = Preferences::GetInteger(lastGuest, guests - 1);
  return *std::ranges::min_element(
      start->waiting, {}, [=](StartGuest guest) { return (int64_t(guest) - last - 1 + guests) % guests; });
}

// Nothing opens below a finger that rests on a slot.
static bool IsFree(const LobbyPromoController& lobby) {
  return ui::WindowManager::Current().CanOpenWindows() && Touches::Count() == 0 && Tutor::IsQuiet() &&
         !TutorialSystem::IsBusy() && !lobby.IsShowingFirst();
}

// By itself, or because the player has opened it.
static bool HasAnotherCome() { return ui::WindowManager::Current().HasOpenedAny() || !Tutor::IsQuiet(); }

// Who leaves the lobby before has more to do than to read offers.
Task<bool> TakeTurnAtStart(StartGuest guest) {
  constexpr double moment = 1;  // seconds, in which the server has told all who ask what they can offer
  if (!BaseSceneLoader::IsPrevSceneLoading()) co_return guest == StartGuest::Event && !HasAnotherCome();
  start->waiting.insert(guest);
  const Finally leave([guest] { start->waiting.extract(guest); });
  World& world = World::Current();
  Ref<LobbyPromoController> lobby;
  co_await Until([&] {
    lobby = world.scenes.Active().Find<LobbyPromoController>();
    return bool(lobby);
  });
  double freeSince = world.Now().real;
  co_await Until([&] {
    if (lobby && !IsFree(*lobby)) freeSince = world.Now().real;
    return start->isOver || !lobby || world.Now().real - freeSince >= moment;
  });
  if (start->isOver || !lobby || Next() != guest) co_return false;
  start->isOver = true;
  const bool givesWay = HasAnotherCome() && !Preferences::GetInteger(gaveWay);
  Preferences::SetInteger(gaveWay, givesWay);
  if (!givesWay) Preferences::SetInteger(lastGuest, int64_t(guest));
  co_return !givesWay;
}

}  // namespace lobby
