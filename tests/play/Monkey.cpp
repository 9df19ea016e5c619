// Plays as somebody who presses anything at any moment, while all events run and the server has troubles of
// all kinds. After each stretch of it the troubles end, and the game has to be as good as new:
//
//   build/play/monkey [--project NAME] [--delay SECONDS] SEED [STRETCHES [ACTIONS]]
//
// With the number of actions in a stretch it plays in real time, in a window and over real connections.
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <random>
#include <set>
#include <stdexcept>

#include "Slots.h"
#include "Touch.h"
#include "app/player/User.h"
#include "app/player/UserServices.h"
#include "app/services/GlobalComponents.h"
#include "app/services/Projects.h"
#include "engine/Answer.h"
#include "engine/UntilOrAfter.h"
#include "engine/World.h"
#include "engine/content/PlayScript.h"
#include "engine/touch/TouchItem.h"
#include "events/kit/TimedEvent.h"
#include "framework/backend/NetworkServiceSettings.h"
#include "game/FreshFolder.h"
#include "game/Game.h"
#include "game/LocalBackend.h"
#include "lobby/tiles/LobbyItem.h"
#include "ui/windows/WindowClasses.h"

using namespace engine;
using play::TouchAt;
using Arguments = PlayScript::Arguments;
using slot_machine::SlotMachineDriver;

namespace {

// A player to whom all slots are open, and who can pay for them.
constexpr int64_t enoughExperience = 300'000'000;
const std::vector<std::string> oldHand{"money 1000000", "exp " + std::to_string(enoughExperience),
                                       "park.open [1,2,3]"};

// --- What the monkey does

class Monkey {
 public:
  explicit Monkey(uint64_t seed) : _random(seed) {}

  // Each stretch is about another slot.
  std::string WriteScript(int stretches, int actions) {
    std::string script = R"(
allow /fatalError|Bad internet|Purchase failed|isn't confirmed|Switched to fail|Session unknown|not JSON|Bad gateway|Time out!|connection|can't spin now/
)";
    for (const std::string& setting : oldHand) script += "backend set " + setting + "\n";
    for (const std::string& event : _events) script += "backend set events." + event + " 86400\n";
    // This one never ends: it would pay coins that the game has yet to hear of.
    script += "backend set events.garden 86400\nrestart\n";
    const auto slots = play::FindSlots();
    for (int i = 0; i < stretches * actions; ++i) {
      if (i % actions == 0) _slot = Any(slots);
      script += Act() + "\nwait " + std::to_string(std::pow(Part(), 4) * 10) + "\n";
      if (i % actions == actions - 1) script += Rest();
    }
    return script;
  }

 private:
  // The last requests fail within 15 seconds, and the game soon tries again.
  std::string Rest() const {
    return "\nbackend ok\nwait 20\nrest " + _slot + "\nbackend next " + _slot + " lose\nspin " + _slot +
           "\nrest " + _slot + "\n";
  }
  // By their names on the local server: those with windows, and one that is only a scene.
  static std::vector<std::string> FindEvents() {
    std::set<std::string> names{"holiday"};
    for (const ui::WindowClass& window : ui::WindowClasses())
      if (!window.eventSwitch.empty()) names.insert(window.eventSwitch);
    return {names.begin(), names.end()};
  }

  double Part() { return std::uniform_real_distribution<double>(0, 1)(_random); }
  std::string Any(const std::vector<std::string>& words) { return words.at(size_t(Part() * words.size())); }

  std::string Act() {
    const std::string act = Any({"press", "press", "press", "press", "touch", "trouble", "trouble", "ok",
                                 "next", "event", "leave", "leave"});
    if (act == "press") return "press " + std::to_string(Part());
    if (act == "touch") return "touch " + std::to_string(Part()) + " " + std::to_string(Part());
    if (act == "ok") return "backend ok";
    if (act == "next")
      return "backend next " + _slot + " " + Any({"win", "lose", "free", "respin", "choice"});
    if (act == "event") return "backend set events." + Any(_events) + " " + Any({"0", "5", "86400"});
    if (act == "leave")
      return Any({"load " + _slot, "load Lobby", "load Loading", "reset", "reset", "restart", "pause 2",
                  "pause 5000", "screen 720 1280", "screen 1280 720", "key Escape"});
    return "backend " + Any({"fail", "delay", "delay", "hang", "break", "drop", "lose"}) + " " +
           Any({"slot.spin", "slot.spin", "slot.configuration", "slot.choose", "user.profile",
                "session.start", "*"}) +
           " " + Any({"0.5", "1", "3", "401", "401", "453", "500"});
  }

  const std::vector<std::string> _events = FindEvents();
  std::mt19937_64 _random;
  std::string _slot;
};

// --- How the monkey does that

// A place on the screen, in parts of its size.
Task<> TouchAnywhere(Arguments place) {
  return TouchAt(Vector2{std::stof(place.at(0)), std::stof(place.at(1))} * World::Current().screen);
}

// Any button, by its place among all.
Task<> PressButton(Arguments place) {
  const auto buttons = World::Current().Root().FindAll<TouchItem>();
  if (buttons.empty()) co_return;
  const auto& button = buttons[size_t(std::stod(place.at(0)) * double(buttons.size()))];
  if (const auto middle = play::MiddleOf(*button)) co_await TouchAt(*middle);
}

Task<> Load(Arguments scene) {
  play::LoadScene(scene.at(0));
  co_return;
}

Task<> Reset(Arguments) {
  app::GlobalComponents::ResetGame();
  co_return;
}

// --- What has to hold

Ref<SlotMachineDriver> FindMachine(const std::string& slot) {
  const auto machine = World::Current().Root().Find<SlotMachineDriver>();
  return machine && machine->slotName == slot ? machine : nullptr;
}

// A log-in may have made the player somebody else.
Task<> BecomeOldHand() {
  const auto isOldHand = [] {
    const auto* player = app::User::UserData();
    return player && player->exp >= enoughExperience;
  };
  if (!app::User::UserData() || isOldHand()) co_return;
  Assets& assets = World::Current().assets;
  const auto server = assets.Find<framework::NetworkServiceSettings>("NetworkServiceSettings");
  const PlayScript::Word backend = game::BackendWord(server->ServerUrl());
  for (const std::string& setting : oldHand) co_await backend({"set", setting});
  app::GlobalComponents::ResetGame();
  co_await UntilOrAfter(60, isOldHand);
}

// The monkey may be anywhere: it goes to the lobby, and from there to the slot.
Task<> GoToSlot(std::string name) {
  const SceneObject& root = World::Current().Root();
  for (int seconds = 0; !FindMachine(name); ++seconds) {
    if (seconds > 300) throw std::runtime_error("There is no way to the slot");
    co_await BecomeOldHand();
    // The maps of the sibling games have other ways to their slots.
    if (seconds % 30 == 29 && app::CurrentProject() != app::ProjectType::VelmoraSlots) co_await Load({name});
    for (const SceneObject* back : root.FindTagged("LobbyButton")) back->Get<TouchItem>()->Click();
    for (const auto& tile : root.FindAll<lobby::LobbyItem>())
      if (tile->GetSlotName() == name) tile->Owner().Get<TouchItem>()->Click();
    co_await Seconds(1);
  }
}

// Purchases are cancelled, windows closed, free spins run out, and bonus games are played. Coins that fly
// have time to land. What ends meanwhile, such as a quest or a log-in, may lead out of the slot.
Task<> WaitUntilCalm(std::string slot) {
  const World& world = World::Current();
  const double end = world.Now().real + 600;
  for (int calmFrames = 0; calmFrames < 120; ++calmFrames) {
    if (!FindMachine(slot)) co_await GoToSlot(slot);
    if (!play::PlayOn()) calmFrames = 0;
    if (const auto machine = FindMachine(slot); machine && machine->IsAutoSpin()) machine->Stop();
    if (world.Now().real > end) throw std::runtime_error("The slot can't be played");
    co_await NextFrame();
  }
}

// A hint may lie over SPIN, or a window open below the finger: then it is pressed once more.
Task<> Spin(Arguments words) {
  const std::string slot = words.at(0);
  const auto isSpinning = [&slot] {
    const auto machine = FindMachine(slot);
    return machine && machine->CurrentReels()->InProgress();
  };
  for (int tries = 0; tries < 5 && !isSpinning(); ++tries) {
    co_await WaitUntilCalm(slot);
    const SceneObject* const button = World::Current().Root().FindNamed("SpinButton");
    if (const auto middle = play::MiddleOf(*button->Get<TouchItem>())) co_await TouchAt(*middle);
    co_await UntilOrAfter(2, isSpinning);
  }
  if (!isSpinning()) throw std::runtime_error("SPIN doesn't turn the reels");
}

Task<> Rest(Arguments words) {
  const std::string slot = words.at(0);
  co_await GoToSlot(slot);
  for (events::TimedEvent* event : events::TimedEvent::All()) co_await event->Refresh();
  co_await WaitUntilCalm(slot);
  const Answer<framework::JsonObject> answer;
  app::ServiceProvider::serverConnection->CallWithSession("user.profile", {}, answer.Success(),
                                                          answer.Failure());
  const auto user = co_await answer;
  const int64_t shown = app::ServiceProvider::userServices->Money();
  const int64_t money = user.value().GetInt64("money");
  if (shown != money)
    throw std::runtime_error("The player has " + std::to_string(money) + " coins and sees " +
                             std::to_string(shown));
}

}  // namespace

int main(int count, char** arguments) {
  game::Options options;
  for (; count > 2 && arguments[1][0] == '-'; count -= 2, arguments += 2) {
    if (arguments[1] == std::string_view("--project"))
      options.project = arguments[2];
    else if (arguments[1] == std::string_view("--delay"))
      options.delay = std::stod(arguments[2]);
  }
  const uint64_t seed = count > 1 ? std::stoull(arguments[1]) : 1;
  const int stretches = count > 2 ? std::stoi(arguments[2]) : 5;
  const int actions = count > 3 ? std::stoi(arguments[3]) : 50;
  const game::FreshFolder folder;
  options.headless = count <= 3;
  options.seed = seed;
  options.folder = folder.path;
  const game::LocalBackend backend(options);
  options.server = backend.Url();
  PlayScript script(Monkey(seed).WriteScript(stretches, actions));
  script.startsAgain = true;  // it may quit, too
  script.AddWord("backend", game::BackendWord(backend.Url()));
  script.AddWord("touch", TouchAnywhere);
  script.AddWord("press", PressButton);
  script.AddWord("load", Load);
  script.AddWord("reset", Reset);
  script.AddWord("spin", Spin);
  script.AddWord("rest", Rest);
  do game::Game(options).Run(script);
  while (script.WantsRestart());
  if (!script.Error().empty()) std::fprintf(stderr, "Seed %lu: %s\n", seed, script.Error().c_str());
  return script.Error().empty() ? 0 : 1;
}
