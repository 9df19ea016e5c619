/*
 * Answers the commands of the card album from a fixed table of collections and a small state per
 * world: how many packs are left and whether the first collection was claimed. Unpacking lowers
 * the number of packs but adds no cards, as the configuration shows all of them as collected from
 * the start. Its entries are therefore made up, to show new cards and a repeated one.
 */
#include <algorithm>

#include "app/services/Projects.h"
#include "debug/OfflineServer.h"
#include "engine/World.h"

namespace debug {

using framework::JsonArray;
using framework::JsonObject;

static const app::OnlyIn projects{app::ProjectType::VelmoraSlots, app::ProjectType::CobbletonSlots};

namespace {

// All collections that there are pictures for, and each is complete. The first one can be claimed.
struct Page {
  const char* code;
  std::vector<const char*> cards;
};
// The first page has a special part: unpacked cards come from it, and it is the one that a claim
// marks. Putting another page in front moves both.
const std::vector<Page> pages{
    {"ships", {"raft", "cutter", "galleon", "clipper", "steamer", "ferry"}},
    {"sweets", {"apple", "cotton", "lollipop", "waffle", "popcorn", "doughnut"}},
    {"gems", {"amber", "opal", "ruby", "topaz", "emerald", "diamond"}},
};

struct Album {
  int packs = 2;
  bool isClaimed = false;
};
const engine::PerWorld<Album> album;

// Joins page and card, so that card 0 of the first page is "ships_raft". The index isn't checked
// and must be below the number of cards on the page.
std::string CodeOf(const Page& page, size_t card) { return std::string(page.code) + "_" + page.cards[card]; }

JsonObject Configure(const JsonObject&) {
  JsonArray collections;
  // Taken by reference for more than speed: isClaimed below compares the address of the page with
  // that of the first one, which a copy would never match.
  for (const Page& page : pages) {
    JsonArray cards;
    for (size_t i = 0; i < page.cards.size(); ++i)
      cards.Add(JsonObject{{"code", CodeOf(page, i)},
                           {"name", CodeOf(page, i) + "|new line"},
                           {"description", "descr|iption"},
                           {"year", 2017},
                           {"isCollected", true}});
    collections.Add(JsonObject{{"code", page.code},
                               {"name", page.code},
                               {"description", "description"},
                               {"rewardInCoins", 0},
                               {"x2ExpTime", 502'720},
                               {"unlockedSlot", ""},
                               {"isCollected", true},
                               {"isClaimed", album->isClaimed && &page == &pages.front()},
                               {"cards", cards}});
  }
  return {{"collectionPacks", album->packs}, {"collections", collections}};
}

// A card that is known already brings 1000 as compensation, a new one nothing.
JsonObject Entry(size_t card, bool isKnown = false) {
  return {{"collection", pages.front().code},
          {"card", CodeOf(pages.front(), card)},
          {"isAlreadyCollected", isKnown},
          {"compensation", isKnown ? 1000 : 0}};
}

JsonObject Unpack(const JsonObject&) {
  // Stops at zero, so from two packs the count goes 1, 0, 0. The entries are the same each time,
  // the third of them a repeated card.
  album->packs = std::max(0, album->packs - 1);
  return {{"entries", JsonArray{Entry(0), Entry(1), Entry(2, true)}}};
}
JsonObject UnpackAll(const JsonObject&) {
  album->packs = 0;
  return {{"entries", JsonArray{Entry(0), Entry(1), Entry(2), Entry(3)}}};
}
JsonObject Claim(const JsonObject&) {
  album->isClaimed = true;
  return {{"reward", JsonObject{{"x2Exp", 0}, {"coins", 1000}, {"unlockedSlot", ""}}}};
}

const OfflineFeature feature("album", {{"collection.configuration", Configure},
                                       {"collection.unpack", Unpack},
                                       {"collection.unpackAll", UnpackAll},
                                       {"collection.claim", Claim}});

}  // namespace

}  // namespace debug
