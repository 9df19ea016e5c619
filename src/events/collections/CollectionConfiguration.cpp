#include "CollectionConfiguration.h"

#include <algorithm>

#include "app/connection/RequireMembers.h"
#include "framework/log/Log.h"

namespace app {

using framework::JsonObject;

// A later record of the same code takes the place of the earlier one.
template <class Record>
static std::vector<Record> ReadByCode(const JsonObject& data, std::string_view key) {
  RequireMembers(data, {key});
  std::vector<Record> records;
  for (const JsonObject& item : data.GetArray(key).AsObjects()) {
    RequireMembers(item, {"code"});
    Record record(item);
    const auto earlier = std::ranges::find(records, record.code, &Record::code);
    if (earlier == records.end())
      records.push_back(std::move(record));
    else
      *earlier = std::move(record);
  }
  return records;
}

static framework::DateTime ReadDate(const JsonObject& data, std::string_view key) {
  using namespace std::chrono;
  static constexpr framework::DateTime minimum{local_days{year{1} / 1 / 1}};
  return data.GetDateTime(key, minimum);
}

CollectionCard::CollectionCard(const JsonObject& data)
    : code(data.GetString("code")),
      name(data.GetString("name")),
      description(data.GetString("description")),
      year(data.GetInt("year")),
      isCollected(data.GetBoolean("isCollected")) {}

CollectionData::CollectionData(const JsonObject& data)
    : code(data.GetString("code")),
      name(data.GetString("name")),
      description(data.GetString("description")),
      rewardInCoins(data.GetInt64("rewardInCoins")),
      x2ExpTime(data.GetInt("x2ExpTime")),
      unlockedSlot(data.GetString("unlockedSlot")),
      starts(ReadDate(data, "starts")),
      finish(ReadDate(data, "finish")),
      isCollected(data.GetBoolean("isCollected")),
      isClaimed(data.GetBoolean("isClaimed")),
      cards(ReadByCode<CollectionCard>(data, "cards")) {}

CollectionConfiguration::CollectionConfiguration(const JsonObject& data)
    : packsToUnlock(data.GetInt("collectionPacks")),
      levelDisplayCollection(data.GetInt("levelDisplayCollection")),
      collections(ReadByCode<CollectionData>(data, "collections")) {}

const CollectionData* CollectionConfiguration::GetCollection(std::string_view code) const {
  const auto found = std::ranges::find(collections, code, &CollectionData::code);
  if (found != collections.end()) return &*found;
  framework::Log::Error("Try get wrong collection code {0}", code);
  return nullptr;
}

}  // namespace app
