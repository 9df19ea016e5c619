#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Event.h"
#include "engine/Task.h"

namespace engine {

// Plays the game as a person would: each line of its text is a step, which waits for what it needs and fails
// if that doesn't come.
//
//   until  Lobby                 # at most 30 s, until an active object of this name or path shows
//   until  Balance "9,990"       # and shows this text; /a pattern/ works too
//   gone   Loading               # the same until it doesn't
//   within 1.5 Balance "9,990"   # the same, but sooner
//   expect Balance "9,990"       # without waiting
//   tap    Classic/Play          # names joined by "/", matched from the end; once it stands still
//   twice  Classic/Play          # and a quick second tap on the same place, whatever lies there by then
//   hold   SpinButton 1.2        # at once; 0 is the shortest touch
//   drag   List -3 0             # in world units
//   type   Code "GIFT"
//   key    Escape
//   wait   2.5
//   pause  3600                  # the app in the background
//   screen 1080 2400             # turns or changes it: its width and height in pixels
//   restart                      # quit, and start again on the same files
//   call   Shop "Open coins"     # an operation and its argument
//   allow  /unreachable/         # from here on the game may log such errors; any other one ends the script
//   shot   lobby.png             # what the player sees
//   film   spin 0.5              # the same from here on, each so many seconds: spin-001.png and so on
//   record spin.wav              # what the player hears from here on
//   tree   HUD                   # prints names, components and texts
//   time   won                   # prints the game's seconds, with a note
//
// A name is an object's own or that of a component's class on it; Name[2] is the third such.
class PlayScript {
 public:
  explicit PlayScript(std::string_view text);
  PlayScript(const PlayScript&) = delete;

  // For those parts of the game that have something of their own to steer. An error of a word ends the
  // script.
  using Arguments = std::vector<std::string>;
  using Word = std::function<Task<>(Arguments arguments)>;
  void AddWord(const std::string& name, Word word) { _words[name] = std::move(word); }

  // Plays on in the current world.
  void Play();
  bool IsPlaying() const { return _play.IsRunning(); }
  // The game ends: a line that isn't done by now has failed.
  void Stop();
  bool startsAgain = false;  // plays it anew in another game instead
  // The next lines are for another world on the same files.
  bool WantsRestart() const { return _wantsRestart; }
  const std::string& Error() const { return _error; }  // empty as long as every line held

 private:
  struct Line {
    int number;
    std::string text;
    Arguments words;
  };
  static Arguments Split(std::string_view line);
  Task<> PlayLines();
  void Fail(const Line& line, std::string_view why);
  void HearError(const std::string& message);

  std::map<std::string, Word, std::less<>> _words;
  std::vector<Line> _lines;
  size_t _next = 0;
  bool _wantsRestart = false;
  std::vector<std::string> _allowedErrors;
  std::string _error;
  Connection _log;
  TaskHandle _play;
  Tasks _tasks;
};

}  // namespace engine
