#pragma once

#include <string>
#include <vector>

#include "../slots/SpinListener.h"

// Where the files of the canal's park meet. The player's record["park"] holds what they remember, each under
// names of its own.
namespace backend::park {

struct Text {
  const char *english, *russian;
  const char* For(const Player& player) const { return player.IsRussian() ? russian : english; }
};

// Park.cpp: the slots, by their numbers, and their quests.
bool IsOpen(const Player& player, int slot);
std::vector<std::string> FindClosed(const Player& player);  // their names

// The park's windows show some sums for longer than a level lasts. They are paid as they were told, by the
// scale of that moment.
int64_t TellScale(Player& player, std::string_view what);
int64_t ToldScale(const Player& player, std::string_view what);

// ParkFinds.cpp: the items that quests bring, and the collections made of them. Gives the player what the end
// of a quest in this slot brings, tells the client of it, and returns the items' numbers.
std::vector<int> FindItems(SpinOutcome& outcome, int slot, bool isBoosted);
int64_t CountOf(const Player& player, int item);
void AddItem(Player& player, int item);
bool HadRelic(const Player& player, int relic);  // also when it has been used up since

// ParkTasks.cpp: what the canal's people ask for.
enum class Wish { Find, Relic, OpenSlot };
bool IsWanted(const Player& player, int item);  // a find that somebody still waits for
Json::Array DescribeTasks(Call& call);          // all of them, as the client reads them
// Completes the task that asks for this find, relic or slot. Gives its number; 0 when nobody asks for it.
int Reach(Call& call, Wish wish, int id);

// ParkTeller.cpp: what the fortune teller takes. Gives the player so many, and returns their kinds.
Json::Array FindTokens(Call& call, int count);

// ParkBoosters.cpp: what makes the end of a quest bring more. Uses up the one that lies on this quest; false
// when there is none.
bool TakeBooster(Player& player, int64_t quest);

}  // namespace backend::park
