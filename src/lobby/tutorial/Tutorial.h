#pragma once

#include <functional>
#include <limits>
#include <map>
#include <source_location>
#include <string>
#include <vector>

#include "engine/Task.h"

namespace lobby {

// Teaches something, step by step. It stands in a .cpp beside the window or scene that it explains, and
// nowhere else is it mentioned:
//
//   static Task<> ShowBoosters() {
//     co_await Tutor::Tap("questStart.booster", "quest_tutor_booster");
//     co_await Tutor::Tap("questStart.playButton", "quest_tutor_play");
//   }
//   static const AddTutorial boosters{{.name = "questStartBooster",
//                                      .canStart = [] { return Tutor::CanTap("questStart.booster"); },
//                                      .play = ShowBoosters}};
//
// It begins when canStart turns true and no other one plays. Cut short, it begins anew with the next time
// that canStart turns true.
struct Tutorial {
  // A function that has to be given.
  template <class Call>
  struct Needed : std::function<Call> {
    Needed() = delete;
    using std::function<Call>::function;
  };
  static constexpr int first = std::numeric_limits<int>::max();

  std::string name;         // the server remembers by it who has seen the tutorial: 22 characters at most
  int priority = 0;         // of several that can start the highest does
  Needed<bool()> canStart;  // is asked ten times a second: the cheapest question first
  Needed<engine::Task<>()> play;                // made of the steps in Tutor.h
  std::vector<std::string> completes = {name};  // the tutorials that never come again once it has played
  bool recurs = false;                          // else it plays once in each visit of a scene
  std::source_location where{};  // AddTutorial sets it: a project may not have it (app::OnlyIn)
};

// Adds a tutorial to the game for as long as it lives.
class AddTutorial {
 public:
  explicit AddTutorial(Tutorial tutorial, std::source_location where = std::source_location::current());
  AddTutorial(const AddTutorial&) = delete;
  AddTutorial& operator=(const AddTutorial&) = delete;
  ~AddTutorial();

 private:
  std::string _name;
};

const std::map<std::string, Tutorial, std::less<>>& AllTutorials();  // by their names

}  // namespace lobby
