/*
 * Tidies the album's configuration as it is read from the server's reply, so that codes are unique
 * among the collections and among the cards of each, and finds a collection by its code.
 */
#include "CollectionConfiguration.h"

#include <algorithm>

#include "app/connection/RequireMembers.h"
#include "framework/log/Log.h"

namespace events::collections {

using namespace app;
using framework::JsonObject;

// Of two records with one code the later one counts, in the place of the earlier.
template <class Record>
static std::vector<Record> OneForEachCode(const std::vector<Record>& all) {
  std::vector<Record> records;
  for (const Record& record : all) {
    // Replies with the codes a, b, a give two records: the second a overwrites the first, and b
    // stays second.
    const auto earlier = std::ranges::find(records, record.code, &Record::code);
    if (earlier == records.end())
      records.push_back(record);
    else
      *earlier = record;
  }
  return records;
}

void CollectionCard::OnRead(const JsonObject& reply) { RequireMembers(reply, {"code"}); }

void CollectionData::OnRead(const JsonObject& reply) {
  RequireMembers(reply, {"code", "cards"});
  cards = OneForEachCode(cards);
}

void CollectionConfiguration::OnRead(const JsonObject& reply) {
  RequireMembers(reply, {"collections"});
  collections = OneForEachCode(collections);
}

// The pointer leads into collections, so it holds only while this configuration lives and that
// vector is unchanged. Callers must expect null.
const CollectionData* CollectionConfiguration::GetCollection(std::string_view code) const {
  const auto found = std::ranges::find(collections, code, &CollectionData::code);
  if (found != collections.end()) return &*found;
  framework::Log::Error("Try get wrong collection code {0}", code);
  return nullptr;
}

}  // namespace events::collections
