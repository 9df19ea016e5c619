/*
 * Sells packs of coins: Describe lists what can be bought, and Confirm gives out what was paid
 * for. A confirmation comes either from the store, with a signed receipt, or from the game's own
 * page, with an invoice; both are looked up among the saved orders and end in GiveToOwner. That
 * settles whose the payment is, notes it in the order and then gives the product, so a repeated
 * request comes to the same player.
 */
#include <utility>

#include "../Events.h"
#include "../People.h"

namespace backend {

// The largest pack comes first. Who has never paid is sold one more, which stands beside the others.
constexpr auto firstPurchase = "coins_first";

// The percentages are written by hand and have to agree with the coins beside them: 12'500'000
// instead of 5'000'000 is 150 percent more.
static const Products bank{
    {.id = "coins_6",
     .price = 99.99,
     .card = {{"coins", 12'500'000},
              {"oldCoins", 5'000'000},
              {"plusPercentage", 150},
              {"isBestValue", true},
              {"collectionPacks", 12},
              {"show_window", true}},
     .isInBank = true},
    {.id = "coins_5",
     .price = 49.99,
     .card = {{"coins", 5'000'000},
              {"oldCoins", 2'500'000},
              {"plusPercentage", 100},
              {"collectionPacks", 5},
              {"show_window", true}},
     .isInBank = true},
    {.id = "coins_4",
     .price = 19.99,
     .card = {{"coins", 1'800'000},
              {"oldCoins", 1'000'000},
              {"plusPercentage", 80},
              {"collectionPacks", 2},
              {"show_window", true}},
     .isInBank = true},
    {.id = "coins_3",
     .price = 9.99,
     .card = {{"coins", 750'000},
              {"oldCoins", 500'000},
              {"plusPercentage", 50},
              {"isMostPopular", true},
              {"collectionPacks", 1},
              {"show_window", true}},
     .isInBank = true},
    {.id = "coins_2",
     .price = 4.99,
     .card = {{"coins", 300'000}, {"oldCoins", 250'000}, {"plusPercentage", 20}, {"show_window", true}},
     .isInBank = true},
    {.id = firstPurchase,
     .price = 1.99,
     .card = {{"coins", 300'000}, {"oldCoins", 100'000}, {"plusPercentage", 200}, {"show_window", true}},
     .isInBank = true},
    {.id = "coins_1", .price = 1.99, .card = {{"coins", 100'000}, {"show_window", true}}, .isInBank = true}};

static Json::Object Describe(Call& call) {
  const bool hasPaid = !std::as_const(call.player.record)["purchases"].Members().empty();
  Json::Array items, additionalItems;
  for (const Product& product : Products::All()) {
    // After a first payment the special pack isn't dropped but moves to the additional items,
    // where products that aren't in the bank go as well.
    const bool isInBank = product.isInBank && !(hasPaid && product.id == firstPurchase);
    Json card = Products::CardOf(product);
    BankItems::AddTo(card, call, product, false);
    (isInBank ? items : additionalItems).push_back(card);
  }
  return {{"items", items}, {"additionalItems", additionalItems}};
}

// Whose a payment is: whoever has paid it, though somebody else asks who plays on the same device by now.
// Only a guest takes it along to the account that they log in to.
static std::string FindOwner(const Call& call, const std::string& payment, const std::string& payer) {
  // An unknown payer leaves the payment to whoever asks. Otherwise it stays with the payer, unless
  // that is a guest on the asker's device who hasn't been given it yet. Without this last
  // condition a guest could use a payment, log in to an account and get it there again.
  const auto player = call.game.players.Find(payer);
  if (!player) return call.player.Uid();
  const Json& record = player->record;
  const bool isOnThisDevice = record["device"] == std::as_const(call.player.record)["device"];
  const bool hasIt = !record["purchases"][payment].IsNull();
  return People::IsGuest(*player) && isOnThisDevice && !hasIt ? call.player.Uid() : payer;
}

// A payment is good for one player. Who asks again gets the same answer, for the first one may be lost.
static Json::Object GiveToOwner(Call& call, const std::string& payment, Json order,
                                const std::string& payer) {
  const std::string owner = FindOwner(call, payment, payer);
  // The owner is saved before anything is given, so that a later request begins with this player
  // and not with the first payer.
  if (order["player"] != owner) {
    order["player"] = owner;
    call.game.orders.Save(payment, order);
  }
  const Product& product = Products::Get(order["productId"].Text());
  // The asker is changed through call.player. Anybody else is loaded, changed and saved below, and
  // "userId" tells the client that the goods went to another player.
  if (owner == call.player.Uid()) return {{"info", Give(call.game, call.player, payment, product, call.now)}};
  // There is a value here: FindOwner names somebody other than the asker only after it has found
  // them.
  Player player = call.game.players.Find(owner).value();
  Json::Object given = Give(call.game, player, payment, product, call.now);
  call.game.players.Save(player);
  given["userId"] = owner;
  return {{"info", given}};
}

// The invoice has to be one that the page has marked as paid; an unknown one and an unpaid one get
// the same refusal.
static Json::Object ConfirmPage(Call& call) {
  const std::string& invoice = call.arguments["purchaseData"]["purchaseId"].Text();
  const auto found = call.game.orders.All().find(invoice);
  if (found == call.game.orders.All().end() || !found->second["isPaid"].Truth())
    throw CommandError(WrongRequest, "Nothing was paid");
  return GiveToOwner(call, invoice, found->second, found->second["player"].Text());
}

static Json::Object Confirm(Call& call) {
  if (call.arguments["paymentType"] == "page") return ConfirmPage(call);
  const std::string& receipt = call.arguments["purchaseData"].Text();
  // The token merely serves to find the order. Nothing is given before the whole receipt and its
  // signature match what was saved with it.
  const std::string token = Json::Parse(receipt)["purchaseToken"].Text();
  const auto found = call.game.orders.All().find(token);
  if (found == call.game.orders.All().end() || found->second["receipt"] != receipt ||
      found->second["signature"] != call.arguments["signature"])
    throw CommandError(WrongRequest, "The receipt isn't genuine");
  // What the client gives the store to keep begins with the player.
  const std::string payload = Json::Parse(receipt)["developerPayload"].Text();
  // An order has no player until GiveToOwner has saved one; until then the payload names the
  // payer. "u12,abc" gives "u12", and a payload without a comma is taken whole.
  const Json& player = found->second["player"];
  return GiveToOwner(call, token, found->second,
                     player.IsNull() ? payload.substr(0, payload.find(',')) : player.Text());
}

static const Commands commands{{"purchase.configuration", Describe}, {"purchase.confirm", Confirm}};

}  // namespace backend
