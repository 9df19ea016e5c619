#pragma once

#include <cstdio>
#include <filesystem>
#include <map>
#include <set>
#include <stdexcept>

#include "Touch.h"
#include "engine/content/PlayWords.h"
#include "slot_machine/machine/PlayedSlot.h"

// Plays as somebody who has no back key and pays for nothing. What the game offers them must soon lead to a
// slot that spins.
namespace play {

// The lower, the sooner: what leads out comes before what leads on.
inline int RankOf(const SceneObject& button) {
  static const std::vector<std::string> words{"SpinButton", "Leave", "Play",      "Tile",      "Go",
                                              "Close",      "Ok",    "Cancel",    "Later",     "Take",
                                              "Dark",       "Back",  "LobbyItem", "Content/1", "Row"};
  const std::string path = button.Path();
  const auto found =
      std::ranges::find_if(words, [&](const std::string& word) { return path.ends_with(word); });
  return button.tag == "LobbyButton" ? 11 : int(found - words.begin());
}

// Or would, if they had the coins. A machine that waits for a window doesn't.
inline bool IsSpinning() {
  World& world = World::Current();
  const auto machine = slot_machine::FindPlayedSlot();
  return machine && (machine->CurrentReels()->InProgress() || world.Root().FindNamed("NoCoins"));
}

inline double longest = 0;    // seconds that it took them
inline bool isAlone = false;  // each tap is told

// Where nothing has changed they touch the same again and again.
inline void Note(std::string& taps, const SceneObject& button) {
  const std::string name = " " + button.name;
  if (!taps.ends_with(name) && !taps.ends_with(name + " ..."))
    taps += name;
  else if (!taps.ends_with("..."))
    taps += " ...";
}

struct WayOn {
  const SceneObject* button = nullptr;
  Vector2 place;
};

// They try what they have tried least, buy nothing, lay no magnet on a quest, and watch no video.
inline WayOn FindWayOn(std::map<std::string, int>& tried) {
  static const std::set<std::string> costly{"Buy", "Pay", "Paid", "Watch", "Panel"};
  WayOn best;
  std::pair<int, int> least{1000, 1000};
  for (const auto& item : World::Current().Root().FindAll<TouchItem>()) {
    const SceneObject& button = item->Owner();
    const auto pixel = costly.contains(button.name) ? std::nullopt : FindTouchable(button);
    // A machine that has been left alone for a moment may spin after all.
    const int often = button.name == "SpinButton" ? 4 : 1;
    const std::pair order(tried[button.Path()] / often, RankOf(button));
    if (pixel && order < least) std::tie(best, least) = std::tuple(WayOn{&button, *pixel}, order);
  }
  if (best.button) ++tried[best.button->Path()];
  return best;
}

inline Task<> TellLockedIn(std::string taps) {
  if (isAlone) co_await PlayWords().at("shot")({std::filesystem::temp_directory_path() / "locked-in.png"});
  throw std::runtime_error("Locked in after" + taps);
}

inline Task<> GetOut(PlayScript::Arguments arguments) {
  const double patience = std::stod(arguments.at(0));
  World& world = World::Current();
  std::map<std::string, int> tried;
  const double begin = world.Now().real;
  std::string taps;
  for (bool hasPressedSpin = false; !hasPressedSpin || !IsSpinning();) {
    const double passed = world.Now().real - begin;
    longest = std::max(longest, passed);
    if (passed > patience) co_await TellLockedIn(taps);
    const auto [best, place] = FindWayOn(tried);
    hasPressedSpin = false;
    if (best) {
      Note(taps, *best);
      if (isAlone) std::printf("%5.1f s %s\n", passed, best->Path().c_str());
      hasPressedSpin = best->name == "SpinButton";
      co_await TouchAt(place);
    }
    co_await Seconds(0.5);
  }
}

}  // namespace play
