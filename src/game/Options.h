#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/platform/Device.h"

namespace game {

// What the player, or whoever tests the game, asks for at its start.
struct Options {
  bool headless = false;
  std::string script;
  engine::Platform platform = engine::Platform::Android;
  std::optional<uint64_t> seed;
  double delay = 0;      // seconds until an answer of the game's own server comes
  std::string language;  // none is the device's
  std::string folder;
  std::string scene = "Start";
  std::string server;
  std::string show;     // a class
  std::string offline;  // features, joined by commas
  std::string project = "velmora";
  bool isTester = false;
  // The world is the players' own: events come and go by themselves, and newcomers have few coins.
  bool isPlayed = false;

  static const char* const usage;
  // An error tells what can't be understood.
  static Options Read(int count, char** arguments);
};

}  // namespace game
