/*
 * Gives a slot's theme its plain behaviour, with a bonus game of picked rows, and finds themes by
 * name. OnSpin puts the game into the turn's state, Choose plays one step of it at a time, and the
 * last step pays the sum and removes the entry. That entry is thus the sign that a game is
 * running, for OnOpen and PlayGame too.
 */
#include "Theme.h"

#include <map>
#include <utility>

#include "../Game.h"

namespace backend {

Slot::Spin Theme::Play(Turn& turn, bool free) const { return turn.slot.Play(turn.call.game.random, free); }

void Theme::OnSpin(Turn& turn, Round& round) const {
  if (turn.slot.picks == 0 || !round.HasBonusGame()) return;
  round.choices[GameKey()] = turn.slot.prizes;
  turn.state["bonusGame"] = Json::Object{{"picksLeft", turn.slot.picks}, {"coins", 0}};
}

void Theme::OnOpen(Turn& turn, Json&, Json& savedState) const {
  const Json& game = std::as_const(turn.state)["bonusGame"];
  if (game.IsNull()) return;
  savedState["choices"][GameKey()] = turn.slot.prizes;
  Json& extra = savedState["extra"];
  extra[turn.slot.theme + ".lastBet"] = turn.TotalBet();
  extra[turn.slot.theme + ".bonusGameStepsLeft"] = game["picksLeft"];
  extra[turn.slot.theme + ".bonusGameReward"] = game["coins"];
}

// The client adds the sum to the balance itself, so that the reply needs no profile.
Json::Object Theme::Choose(Turn& turn, const std::string& key, int64_t value) const {
  Json& game = turn.state["bonusGame"];
  if (game.IsNull() || key != GameKey()) throw CommandError(WrongRequest, "Nothing to choose");
  Json::Object answer = Step(turn, game, value);
  // Nothing is paid before the last pick; until then the coins wait in the state.
  if (game["picksLeft"].Integer() <= 0) {
    turn.call.player.Pay(game["coins"].Integer());
    turn.state.Remove("bonusGame");
  }
  return answer;
}

// The player picks a row, and chance takes one of its prizes.
Json::Object Theme::Step(Turn& turn, Json& game, int64_t row) const {
  if (row < 0 || row >= int64_t(turn.slot.prizes.size())) throw CommandError(WrongRequest, "No such choice");
  const auto& prizes = turn.slot.prizes[row];
  const int index = Draw(turn.call.game.random, prizes.size());
  // The sum runs on from pick to pick: 20 coins so far and a prize of 3 at a total bet of 10 make
  // 50.
  const int64_t coins = game["coins"].Integer() + prizes[index] * turn.TotalBet();
  game["coins"] = coins;
  game["picksLeft"] -= 1;
  return {{"coins", coins}, {"index", index}, {"notifications", Json::Array()}};
}

// Does nothing without a running game. Otherwise it picks rows at random until Choose has removed
// the entry.
void Theme::PlayGame(Turn& turn) const {
  while (!std::as_const(turn.state)["bonusGame"].IsNull())
    Choose(turn, GameKey(), Draw(turn.call.game.random, turn.slot.prizes.size()));
}

// Filled before main() begins, and never changed after.
static std::map<std::string, const Theme*, std::less<>>& KnownThemes() {
  static std::map<std::string, const Theme*, std::less<>> themes;
  return themes;
}

// Keeps just the address, so the theme must outlive its use here. A second one of the same name
// replaces the first.
void Theme::Register(std::string_view name, const Theme& theme) { KnownThemes()[std::string(name)] = &theme; }

// A name that nobody registered gets the plain theme, so a slot needs none of its own.
const Theme& Theme::Find(std::string_view name) {
  static const Theme plain;
  const auto theme = KnownThemes().find(name);
  return theme == KnownThemes().end() ? plain : *theme->second;
}

}  // namespace backend
