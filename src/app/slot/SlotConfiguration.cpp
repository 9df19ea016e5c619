/*
 * Builds a slot's rules from the server's JSON and decides which bets are on offer. The
 * constructor reads all members in one go and throws when the data is null or the pay table
 * repeats an icon. The bet getters decide anew on each call between the server's lists and
 * alternativeBets, so a change to either shows at the next call.
 */
#include "SlotConfiguration.h"

#include "app/connection/JsonLists.h"
#include "framework/values/Errors.h"

namespace app {

using framework::JsonObject;

SlotPayTable::SlotPayTable(const framework::JsonArray& array) {
  for (const JsonObject& item : array.AsObjects()) {
    SlotPayTableRecord record{item.GetInt("figure"), item.GetIntArray("multipliers")};
    // Tested before either container is touched, which keeps the id list and the map in step.
    if (_records.contains(record.itemId))
      throw framework::ArgumentError("Icon is twice in the pay table: " + std::to_string(record.itemId));
    // This list keeps the order of arrival while the map sorts by id: figures 7 and 3 stay 7, 3
    // here but are iterated as 3, 7.
    _validItemIds.push_back(record.itemId);
    _records.emplace(record.itemId, std::move(record));
  }
}

const SlotPayTableRecord& SlotPayTable::Item(int itemId) const {
  const auto found = _records.find(itemId);
  if (found == _records.end())
    throw framework::KeyNotFoundError("Icon isn't in the pay table: " + std::to_string(itemId));
  return found->second;
}

SlotConfiguration::SlotConfiguration(const JsonObject& data) {
  if (!data) throw framework::ArgumentNullError("data");
  slotName = data.GetString("slot");
  payTable = SlotPayTable(data.GetArray("paytable"));
  payLines = ReadLists(data.GetArray("paylineMap"));
  payLinesFreeSpin = ReadLists(data.GetArray("paylineMapFreeSpin"));
  reels = std::make_shared<SlotReels>(data.GetArray("reelMap"));
  reelsFreeSpin = std::make_shared<SlotReels>(data.GetArray("reelMapFreeSpin"));
  serverAvailableBets = data.GetIntArray("availableBets");
  serverJackpotBets = data.GetIntArray("jackpotBets");
  serverBetsWindowBets = data.GetIntArray("betsWindowBets");
  lastBet = data.GetInt("lastBet");
  const JsonObject icons = data.GetObject("specialIcons");
  bonusItemId = icons.GetInt("bonus");
  scatterItemId = icons.GetInt("scatter");
  extra = data.GetObject("extra");
}

using AskForBets = std::vector<int> (IAlternativeBets::*)(const std::string& slotName) const;

// Each kind of bet is decided separately, so jackpot bets may be the server's while the available
// ones are an event's. With server bets 1 and 5, an alternative list of 10 gives 10, and an empty
// one gives 1 and 5.
static std::vector<int> Choose(const SlotConfiguration& slot, AskForBets ask,
                               const std::vector<int>& serverBets) {
  if (slot.alternativeBets)
    if (auto bets = (*slot.alternativeBets.*ask)(slot.slotName); !bets.empty()) return bets;
  return serverBets;
}

std::vector<int> SlotConfiguration::AvailableBets() const {
  return Choose(*this, &IAlternativeBets::GetAvailableBets, serverAvailableBets);
}
std::vector<int> SlotConfiguration::JackpotBets() const {
  return Choose(*this, &IAlternativeBets::GetJackpotBets, serverJackpotBets);
}
std::vector<int> SlotConfiguration::BetsWindowBets() const {
  return Choose(*this, &IAlternativeBets::GetBetsWindowBets, serverBetsWindowBets);
}

}  // namespace app
