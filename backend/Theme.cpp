/*
 * Runs the plain bonus game of picks, and finds the theme that a slot names. OnSpin opens the game
 * in the turn's state, Choose takes pick after pick until it pays and removes it, and OnOpen
 * describes one that was left in between. PlayBonusGame plays by the same rules in one go, with
 * neither state nor bet.
 */
#include "Theme.h"

#include <algorithm>
#include <map>

#include "Game.h"

namespace backend {

void Theme::OnSpin(Turn& turn, Slot::Spin& spin, Json::Object& choices) const {
  if (std::ranges::none_of(spin, &Stop::bonusGame)) return;
  choices["bonusGame"] = turn.slot.prizes;
  turn.state["bonusGame"] = Json::Object{{"picksLeft", turn.slot.picks}, {"coins", 0}};
}

void Theme::OnOpen(Turn& turn, Json& savedState) const {
  const Json& game = turn.state["bonusGame"];
  if (game.IsNull()) return;
  savedState["choices"] = Json::Object{{"bonusGame", turn.slot.prizes}};
  savedState["extra"] = Json::Object{{turn.slot.theme + ".lastBet", turn.TotalBet()},
                                     {turn.slot.theme + ".bonusGameStepsLeft", game["picksLeft"]},
                                     {turn.slot.theme + ".bonusGameReward", game["coins"]}};
}

// The player picks a row, and chance takes one of its prizes. The sum is paid with the last pick; the client
// adds it to the balance itself, so that the reply needs no profile.
Json::Object Theme::Choose(Turn& turn, const std::string& key, int64_t row) const {
  Json& game = turn.state["bonusGame"];
  if (game.IsNull() || key != "bonusGame") throw CommandError(WrongRequest, "Nothing to choose");
  if (row < 0 || row >= int64_t(turn.slot.prizes.size())) throw CommandError(WrongRequest, "No such choice");

  const auto& prizes = turn.slot.prizes[row];
  const int index = Draw(turn.call.game.random, prizes.size());
  // With a bet of 2 on 20 lines, a prize of 3 adds 120 coins.
  const int64_t coins = game["coins"].Integer() + prizes[index] * turn.TotalBet();
  const int64_t picksLeft = game["picksLeft"].Integer() - 1;
  game = Json::Object{{"picksLeft", picksLeft}, {"coins", coins}};
  if (picksLeft == 0) {
    turn.call.player.Pay(coins);
    // `game` refers to what is removed here, so the reply is made from the copies above.
    turn.state.Remove("bonusGame");
  }
  return {{"coins", coins}, {"index", index}, {"notifications", Json::Array()}};
}

int64_t Theme::PlayBonusGame(const Slot& slot, Random& random) const {
  int64_t reward = 0;
  for (int pick = 0; pick < slot.picks; ++pick) {
    // Chance picks the row too, in the player's place. A row may come again, as Choose also lets
    // it.
    const auto& prizes = slot.prizes[Draw(random, slot.prizes.size())];
    reward += prizes[Draw(random, prizes.size())];
  }
  return reward;
}

// Filled before main() begins, and never changed after.
static std::map<std::string, const Theme*, std::less<>>& KnownThemes() {
  static std::map<std::string, const Theme*, std::less<>> themes;
  return themes;
}

// Only the address is kept, so the theme must live as long as it can be found; a static
// Registration holds its own. A second theme of the same name replaces the first.
void Theme::Register(std::string_view name, const Theme& theme) { KnownThemes()[std::string(name)] = &theme; }

const Theme& Theme::Find(std::string_view name) {
  static const Theme plain;
  const auto theme = KnownThemes().find(name);
  return theme == KnownThemes().end() ? plain : *theme->second;
}

}  // namespace backend
