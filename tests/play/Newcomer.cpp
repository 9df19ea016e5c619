// Plays a game's first minutes in the players' own world, with few coins and the events of the day, as
// somebody does who holds SPIN from the first spin on, until they spin in their second quest or slot. Nothing
// is wrong with the server, so nobody may say so; and who has spun needs no first steps any more:
//
//   build/play/newcomer [--project NAME] [--delay SECONDS] [SEED [COUNT]]
//
// The second number plays as many newcomers, each with a seed of its own. Of a single one each tap is told.
#include <cstdio>
#include <map>
#include <stdexcept>

#include "GetOut.h"
#include "framework/texts/Locale.h"
#include "game/FreshFolder.h"
#include "game/Game.h"
#include "game/LocalBackend.h"
#include "lobby/tutorial/Tutor.h"
#include "ui/TroubleNotice.h"

using namespace engine;
using slot_machine::FindPlayedSlot;

namespace {

// The quest, or the slot where there are none. Empty outside of slots.
std::string WhatIsPlayed() {
  const auto machine = FindPlayedSlot();
  if (!machine || !machine->CurrentReels() || !machine->CurrentReels()->InProgress()) return "";
  const auto quest = machine->CurrentQuest();
  return machine->slotName + (quest ? " " + std::to_string(quest->Id()) : "");
}

bool IsFirstStep(const std::string& words) {
  for (const auto* step : {"first_steps_welcome", "first_steps_island", "first_steps_quest",
                           "first_steps_spin", "ET_TUT_ZONE_OPEN_PH1", "ET_TUT_ZONE_OPEN_PH2",
                           "first_steps_play", "ET_TUT_PRESS_SPIN", "ET_TUT_QUEST_START_HINT"})
    if (framework::Locale::CurrentLocale().FindText(step) && framework::Locale::GetText(step) == words)
      return true;
  return false;
}

// What the player reads, frame by frame. Words that they have followed fade as the first reels turn.
class Reader {
 public:
  void Read(bool hasSpun) {
    const SceneObject& root = World::Current().Root();
    for (const auto& notice : root.FindAll<ui::TroubleNotice>())
      if (notice->place->IsActive()) throw std::runtime_error("They read: " + notice->text->Text());
    const auto tutor = root.Find<lobby::Tutor>();
    const std::string words = tutor && tutor->bubble->Owner().IsActive() ? tutor->text->Text() : "";
    if (words != std::exchange(_words, words) && hasSpun && IsFirstStep(words))
      throw std::runtime_error("Who has spun is told: " + words);
  }

 private:
  std::string _words;
};

Task<> PlayFirstMinutes(PlayScript::Arguments) {
  constexpr double patience = 1200, tap = 0.15, hold = 1.2, pause = 1.5, longestWait = 5;
  const World& world = World::Current();
  Reader reader;
  std::string first, taps;
  std::map<std::string, int> tried;
  double next = 0;
  for (const double end = world.Now().real + patience; world.Now().real < end; co_await NextFrame()) {
    reader.Read(!first.empty());
    if (const std::string played = WhatIsPlayed(); !played.empty()) {
      if (first.empty()) first = played;
      if (played != first) co_return;
      tried.clear();
      taps.clear();
      next = world.Now().real + (FindPlayedSlot()->IsAutoSpin() ? longestWait : pause);
    }
    if (world.Now().real < next) continue;
    const auto [button, place] = play::FindWayOn(tried);
    if (!button) continue;
    play::Note(taps, *button);
    if (play::isAlone) std::printf("%6.1f s %s\n", world.Now().real, button->Path().c_str());
    const double rest = button->name == "SpinButton" ? hold : tap;
    World::Current().Post([place] { Touches::Press(1, place); });
    co_await RealSeconds(rest);
    World::Current().Post([] { Touches::Release(1); });
    next = world.Now().real + pause;
  }
  co_await play::TellLockedIn(taps);
}

std::string Play(game::Options options) {
  const game::FreshFolder folder;
  options.folder = folder.path;
  const game::LocalBackend backend(options);
  options.server = backend.Url();
  PlayScript script("play");
  script.AddWord("play", PlayFirstMinutes);
  game::Game(options).Run(script);
  return script.Error();
}

}  // namespace

int main(int count, char** arguments) {
  game::Options options;
  options.headless = options.isPlayed = true;
  std::vector<uint64_t> numbers;
  for (int i = 1; i < count; ++i) {
    const std::string_view word = arguments[i];
    if (word == "--project")
      options.project = arguments[++i];
    else if (word == "--delay")
      options.delay = std::stod(arguments[++i]);
    else
      numbers.push_back(std::stoull(arguments[i]));
  }
  numbers.resize(2, 1);
  play::isAlone = numbers[1] == 1;
  int failures = 0;
  for (uint64_t seed = numbers[0]; seed < numbers[0] + numbers[1]; ++seed) {
    options.seed = seed;
    const std::string error = Play(options);
    if (error.empty()) continue;
    ++failures;
    std::fprintf(stderr, "Seed %lu: %s\n", seed, error.c_str());
  }
  return failures > 0 ? 1 : 0;
}
