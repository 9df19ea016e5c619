/*
 * Finds people of the social networks and ties them to players of the game. FindPlayerOf looks
 * among the saved players first, and makes one from the person's account there if none has it.
 * Because that player is saved with the person's id, the next search finds the same one. What
 * can't be found or proved ends in a CommandError.
 */
#include "People.h"

#include <algorithm>

namespace backend {

// The reference points into game.people, and holds no longer than that data does.
const Json& People::Get(const Game& game, std::string_view network, std::string_view id) {
  const auto& people = game.people[network].Items();
  const auto person = std::ranges::find_if(people, [&](const Json& one) { return one["id"].Text() == id; });
  if (person == people.end()) throw CommandError(WrongRequest, "Nobody knows this person");
  return *person;
}

const Json& People::IdOf(const Player& player, std::string_view network) {
  return player.record["social"][network]["id"];
}

// Earlier versions left empty entries for networks that a player had only asked about.
bool People::IsGuest(const Player& player) {
  // With no entries at all, all_of is true, and the player is a guest as well.
  const auto isEmpty = [](const auto& account) { return account.second["id"].IsNull(); };
  return std::ranges::all_of(player.record["social"].Members(), isEmpty);
}

static Player MakePlayerOf(Game& game, std::string_view network, const Json& person, Moment now) {
  Player player = game.players.MakeNew("", game.MakeSecret());
  // Levels aren't stored: level 3 becomes 408 points of experience, from which Level() reads 3
  // again.
  player.record["exp"] = ExperienceAt(int(person["account"]["level"].Integer()));
  player.record["money"] = person["account"]["money"];
  // Two days away where the person's data tells nothing else.
  player.record["lastActivityAt"] = WriteMoment(now - day * person["awayDays"].Integer(2));
  player.record["social"][network] = Json::Object{{"id", person["id"]}, {"rewarded", true}};
  player.record["socials"].Add(Json::Object{{"network", network}, {"isLoggedIn", false}});
  // MakeNew reserves no id, so the player must be saved before another is made.
  game.players.Save(player);
  return player;
}

std::optional<Player> People::FindPlayerOf(Game& game, std::string_view network, std::string_view id,
                                           Moment now) {
  auto player = game.players.FindWhere(
      [&](const Json& record) { return record["social"][network]["id"].Text() == id; });
  // Looked up even when a player was found, so an unknown person is an error in either case.
  const Json& person = Get(game, network, id);
  if (!player && !person["account"].IsNull()) player = MakePlayerOf(game, network, person, now);
  return player;
}

void People::CheckToken(const Game& game, std::string_view network, std::string_view id,
                        std::string_view token) {
  const auto known = game.tokens.All().find(std::string(network) + "/" + std::string(id));
  // An empty token is refused before any comparison, and so never equals an empty text.
  if (token.empty() || known == game.tokens.All().end() || known->second.Text() != token)
    throw CommandError(WrongRequest, "The network hasn't given this token");
}

}  // namespace backend
