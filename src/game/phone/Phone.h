#pragma once

#include <string>
#include <vector>

#include "engine/Task.h"
#include "engine/content/PlayScript.h"
#include "framework/json/Json.h"

namespace game {

// Stands in for the phone around the game: its store, ads, log-ins, notifications. Each of these services is
// a file beside this one. It implements the small interface that stands beside its feature, shows what the
// player would see as a card, and is joined to the game in PhoneServices.cpp.
class Phone {
 public:
  struct Card {
    std::string title = {};
    std::string text = {};
    // From top to bottom. In scripts "Buy" is `tap Phone/Buy`; its label is the text "phone_buy", or the
    // name.
    std::vector<std::string> buttons = {};
    double seconds = 0;       // after which the card closes by itself; 0 is never
    bool pausesGame = false;  // the phone tells the game that it is in the background meanwhile
  };
  // Shows a card above all that the game shows, and keeps touches and the back key from it. Gives the button
  // that the player pressed, or "" when the time was up; the back key presses the last one. A second card
  // waits for the first one's end.
  static engine::Task<std::string> Show(Card card);

  // What the phone knows, in a file that outlives the run. `phone KEY VALUE` of a play script sets it, too.
  static std::string Get(const std::string& key, const std::string& otherwise = "");
  static void Set(const std::string& key, const std::string& value);
  static engine::PlayScript::Word Word();

  // Asks the game's local server, which plays the services behind the phone. Null when no good answer came.
  static engine::Task<framework::Json> AskServer(std::string server, std::string path, std::string body);
};

}  // namespace game
