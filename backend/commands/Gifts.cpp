#include "Gifts.h"

#include <algorithm>
#include <string_view>
#include <vector>

#include "../Rewards.h"
#include "FortuneWheel.h"
#include "Garden.h"
#include "Holiday.h"

namespace backend {

// Filled before main() begins, and never changed after.
static std::vector<GiftSource::Add>& Sources() {
  static std::vector<GiftSource::Add> sources;
  return sources;
}

GiftSource::GiftSource(Add add) { Sources().push_back(add); }

// The player's record["adminBonus"] is the gift that waits for them, as the client shows it: a "message", and
// by Grant's names what it holds, with "dice", "fwUpgrades" (turns of the great wheel, or upgrades of the
// other games' wheel) and "plant_box_type". "deepLinks" holds the promos whose links they have used.

static Json::Object DescribeGift(Call& call) {
  for (const GiftSource::Add add : Sources()) add(call);
  const Json& gift = call.player.record["adminBonus"];
  return gift.IsNull() ? Json::Object() : Json::Object{{"adminBonus", gift}};
}

static Json::Object ClaimGift(Call& call) {
  const Json& gift = call.player.record["adminBonus"];
  if (gift.IsNull()) throw CommandError(WrongRequest, "No gift");
  Grant(call.player, gift, call.now);
  AddDice(call, gift["dice"].Integer());
  if (const int64_t count = gift["fwUpgrades"].Integer(); call.game.project == Project::Velmora)
    AddWheelSpins(call.player, count);
  else
    Grant(call.player, Json::Object{{"upgrades", count}}, call.now);
  if (const int box = int(gift["plant_box_type"].Integer()); box > 0) AddPlantBoxes(call.player, box, 1);
  call.player.record.Remove("adminBonus");
  return {};
}

static Json::Object FollowLink(Call& call) {
  constexpr int64_t coins = 1000;
  constexpr std::string_view promos[] = {"welcome", "friends", "gift"};
  const std::string& promo = call.arguments["token"].Text();
  if (std::ranges::count(promos, promo) == 0) return {};
  Json& isUsed = call.player.record["deepLinks"][promo];
  if (isUsed.Truth()) return {{"error", "You have had this gift already."}};
  isUsed = true;
  call.player.Pay(coins);
  return {{"response", Json::Object{{"money", coins}, {"description", "A gift for you"}}}};
}

static const Commands commands{{"adminBonus.configuration", DescribeGift},
                               {"adminBonus.claim", ClaimGift},
                               {"deepLink.track", FollowLink}};

}  // namespace backend
