#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <sstream>
#include <string>
#include <vector>

#include "engine/Ref.h"
#include "engine/content/PlayScript.h"
#include "engine/platform/Files.h"
#include "framework/backend/BackEndRequest.h"
#include "game/Game.h"
#include "game/LocalBackend.h"
#include "game/Taught.h"
#include "game/phone/Phone.h"
#include "game/phone/PhoneNotifications.h"

// For the programs that learn from play scripts which tap sends which command: no table has to be kept where
// a script tells it already.
namespace play {

using namespace engine;

using Lines = std::vector<std::string>;

inline Lines ReadLines(const std::string& file) {
  Lines lines;
  std::istringstream text(ReadFile(file));
  for (std::string line; std::getline(text, line);) lines.push_back(line);
  return lines;
}

inline Lines ScriptsOf(const std::string& project) {
  Lines scripts;
  for (const auto& file : std::filesystem::directory_iterator("tests/play/" + project))
    if (file.path().extension() == ".play") scripts.push_back(file.path());
  return scripts;
}

// What a player does, among the lines that only wait or look.
inline bool IsStep(const std::string& line) { return line.starts_with("tap") || line.starts_with("restart"); }

// With a line "step N" before each step N, by which the program knows where the script is.
inline std::string WithSteps(const Lines& lines) {
  std::string text = "allow /./\n";
  for (size_t i = 0; i < lines.size(); ++i)
    text += (IsStep(lines[i]) ? "step " + std::to_string(i) + "\n" : "") + lines[i] + "\n";
  return text;
}

// Hears what the game asks of its server. It joins each world anew.
struct CommandListener : Object, framework::IRequestStateListener {
  std::function<void(const std::string&command)> onSent, onAnswered;

  void Join() {
    framework::BackEndRequest::RemoveListener(this);
    framework::BackEndRequest::AddListener(this);
  }

  void OnBeginRequest(const std::string& tag, const std::string& command) override {
    _commands[tag] = command;
    if (onSent) onSent(command);
  }
  void OnEndRequest(const std::string& tag, const std::string&) override {
    const auto ended = _commands.extract(tag);
    if (onAnswered) onAnswered(ended ? ended.mapped() : "");
  }
  void OnRequestProgress(const std::string&, float) override {}
  void OnWaitForInternet() override {}
  void OnWaitForInternetStop() override {}
  void OnFatalError(const std::string&) override {}

 private:
  std::map<std::string, std::string> _commands;
};

using Words = std::map<std::string, PlayScript::Word>;

inline game::LocalBackend* server = nullptr;  // of the game that plays

inline void AddWords(PlayScript& script, const std::string& serverUrl, const Words& words) {
  script.AddWord("backend", game::BackendWord(serverUrl));
  script.AddWord("phone", game::Phone::Word());
  script.AddWord("away", game::PhoneNotifications::AwayWord());
  script.AddWord("taught", game::LeaveOutTutorials);
  for (const auto& [name, word] : words) script.AddWord(name, word);
}
inline void AddWords(PlayScript& script, const Words& words) { AddWords(script, server->Url(), words); }

// Plays as ./game --headless --seed N does, in a folder that is there. Empty where every line held.
inline std::string Play(const std::string& text, const std::string& project, const std::string& folder,
                        const Words& words, uint64_t seed = 1, bool headless = true) {
  game::Options options;
  options.project = project;
  options.headless = headless;
  options.seed = seed;
  options.folder = folder;
  game::LocalBackend backend(options);
  server = &backend;
  options.server = backend.Url();
  PlayScript script(text);
  AddWords(script, words);
  do game::Game(options).Run(script);
  while (script.WantsRestart());
  return script.Error();
}

}  // namespace play
