/*
 * Plays a text line by line as one task in the current world. The constructor splits the lines
 * into words; Play looks for unknown words in all of them before the first is played, listens to
 * the world's log and starts PlayLines, which awaits the word of one line after another. _next
 * outlasts a Play, so the next one goes on from there. The first error is kept, and no further
 * line starts after it.
 */
#include "PlayScript.h"

#include <algorithm>
#include <regex>

#include "PlayWords.h"
#include "engine/Spelling.h"
#include "engine/World.h"

namespace engine {

static Task<> Nothing() { co_return; }

PlayScript::PlayScript(std::string_view text) : _words(PlayWords()) {
  AddWord("restart", [this](Arguments) {
    _wantsRestart = true;
    return Nothing();
  });
  AddWord("allow", [this](Arguments arguments) {
    Matches("", arguments.at(0));  // a wrong pattern fails here
    _allowedErrors.push_back(arguments[0]);
    return Nothing();
  });
  for (int number = 1; !text.empty(); ++number) {
    const auto line = text.substr(0, text.find('\n'));
    text.remove_prefix(std::min(line.size() + 1, text.size()));
    if (auto words = Split(line); !words.empty())
      _lines.push_back({number, std::string(line), std::move(words)});
  }
}

// A word goes up to the next blank, "a text" and /a pattern/ to their ends.
PlayScript::Arguments PlayScript::Split(std::string_view line) {
  // Each match starts where the last one ended. A # at the start of a word fits none of the three
  // ways, so the rest of the line is a comment, while a#b stays one word.
  static const std::regex word(R"re(\s*(?:"([^"]*)"|(/.*?/(?!\S))|([^\s#"]\S*)))re");
  Arguments words;
  const char* at = line.data();
  const char* const end = at + line.size();
  for (std::cmatch match; std::regex_search(at, end, match, word, std::regex_constants::match_continuous);
       at = match[0].second)
    words.push_back(match[1].matched ? match[1] : match[2].matched ? match[2] : match[3]);
  return words;
}

void PlayScript::Play() {
  _wantsRestart = false;
  std::vector<std::string_view> known;
  for (const auto& [name, word] : _words) known.push_back(name);
  for (const auto& line : _lines)
    if (_error.empty() && !_words.contains(line.words[0]))
      Fail(line, "There is no word " + line.words[0] + DidYouMean(line.words[0], known));
  _log = World::Current().log.Written.Connect([this](const Log::Line& logged) {
    if (logged.level != Log::Level::Warning && logged.level != Log::Level::Log) HearError(logged.message);
  });
  _play = _tasks.Run(PlayLines());
}

void PlayScript::Stop() {
  if (IsPlaying() && startsAgain) {
    _wantsRestart = true;
    // _next already stands behind the line that was cut short; one step back makes the next Play
    // begin with it.
    --_next;
  } else if (IsPlaying()) {
    Fail(_lines[_next - 1], "The game ended");
  }
  _play.Stop();
}

Task<> PlayScript::PlayLines() {
  while (_error.empty() && !_wantsRestart && _next < _lines.size()) {
    const Line& line = _lines[_next++];
    try {
      co_await _words.at(line.words[0])({line.words.begin() + 1, line.words.end()});
    } catch (const std::exception& error) {
      Fail(line, error.what());
    }
  }
}

// The game survives its errors, but a player shouldn't meet any.
void PlayScript::HearError(const std::string& message) {
  if (std::ranges::any_of(_allowedErrors, [&](const auto& allowed) { return Matches(message, allowed); }))
    return;
  // An error that is heard while _next is still 0 is put down to the first line.
  Fail(_lines[std::max<size_t>(_next, 1) - 1], "The game logged an error: " + message);
  _play.Stop();
}

void PlayScript::Fail(const Line& line, std::string_view why) {
  if (!_error.empty()) return;  // the first error led to the others
  _error = "Line " + std::to_string(line.number) + ", " + line.text + ": " + std::string(why);
}

}  // namespace engine
