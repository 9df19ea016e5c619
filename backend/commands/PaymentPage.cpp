#include <algorithm>

#include "../Shop.h"
#include "../records/Md5.h"

namespace backend {

// The game's own page for payments. It takes the store's place while the client is told of it, by
// `answer support.page {"link":"ADDRESS/pay"}`. An order there is {"productId", "player", "isPaid"}; the
// player gets it when the client has it confirmed.

static std::string Decode(std::string_view base64) {
  std::string text;
  unsigned bits = 0;
  int count = 0;
  for (const char letter : base64) {
    const size_t digit =
        std::string_view("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/").find(letter);
    if (digit == std::string_view::npos) break;
    bits = bits << 6 | unsigned(digit);
    if ((count += 6) >= 8) text += char(bits >> (count -= 8) & 0xff);
  }
  return text;
}

static Page Write(const std::string& product, double price, const std::string& links) {
  return {.body = "<!doctype html><meta charset=\"utf-8\"><title>Payment</title><p>" + product + ", $" +
                  Json(price).Write() + "</p>" + links};
}

// The address proves that the game has made it.
static Page ShowOrder(Visit& visit) {
  const std::string asked = visit.Parameter("data");
  const size_t dot = std::min(asked.find('.'), asked.size());
  // The game doesn't escape the text, and reading the address has taken some of its signs for others.
  std::string data = asked.substr(std::min(dot + 1, asked.size()));
  std::ranges::replace(data, ' ', '+');
  while (data.size() % 4 != 0) data += '=';
  if (Md5(data + visit.game.paymentKey) != asked.substr(0, dot))
    throw CommandError(WrongSignature, "Wrong signature");
  const Json order = Json::Parse(Decode(data));
  const Product& product = Products::Get(order["product_id"].Text());
  const std::string player = "u" + std::to_string(order["user_id"].Integer());
  if (!visit.game.players.Find(player)) throw CommandError(UserNotFound, "User not found");
  const std::string invoice = visit.game.MakeSecret();
  visit.game.orders.Save(invoice, Json::Object{{"productId", product.id}, {"player", player}});
  return Write(product.id, product.price,
               "<a href=\"/pay/accept?invoice=" + invoice +
                   "\">Pay</a> <a href=\"/pay/refuse?invoice=" + invoice + "\">Fail</a>");
}

static Page GoOn(const std::string& player, const std::string& status, const std::string& invoice) {
  return {
      .body = "",
      .redirect = "/pay/end?user_id=" + player.substr(1) + "&status=" + status + "&invoice_id=" + invoice};
}

static Page Accept(Visit& visit) {
  const std::string invoice = visit.Parameter("invoice");
  const auto found = visit.game.orders.All().find(invoice);
  if (found == visit.game.orders.All().end() || found->second["player"].IsNull())
    throw CommandError(WrongRequest, "No such order");
  Json order = found->second;
  order["isPaid"] = true;
  visit.game.orders.Save(invoice, order);
  return GoOn(order["player"].Text(), "done", invoice);
}

static Page Refuse(Visit& visit) { return GoOn("u0", "fail", visit.Parameter("invoice")); }

static Page ShowEnd(Visit& visit) {
  const bool isPaid = visit.Parameter("status") == "done";
  return {.body = std::string("<!doctype html><title>Payment</title><p>") +
                  (isPaid ? "Thank you." : "The payment has failed.") + "</p>"};
}

static const Paths paths{{"GET", "/pay", ShowOrder},
                         {"GET", "/pay/accept", Accept},
                         {"GET", "/pay/refuse", Refuse},
                         {"GET", "/pay/end", ShowEnd}};

}  // namespace backend
