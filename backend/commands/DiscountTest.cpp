#include <gtest/gtest.h>

#include "../TestClient.h"

namespace backend {
namespace {

// The same card may be paid twice, when the first payment took its time.
TEST(DiscountTest, OnlyTheOpenCardOpensTheNextOne) {
  Server server{{.seed = 1}};
  TestClient client{server.Url()};
  client.Enter();
  server.Switch("set events.discount 86400");
  const auto status = [&] {
    std::string all;
    for (const Json& card : client.Ask("eventDiscount.configuration")["config"]["purchases"].Items())
      all += card["status"].Text() + " ";
    return all;
  };
  const int64_t coins = client.Ask("user.profile")["money"].Integer();
  client.Buy("discount_3");
  EXPECT_EQ(status(), "open closed closed ");
  client.Buy("discount_1");
  client.Buy("discount_1");
  EXPECT_EQ(status(), "bought open closed ");
  EXPECT_EQ(client.Ask("user.profile")["money"].Integer(), coins + 1'200'000 + 2 * 120'000);
}

}  // namespace
}  // namespace backend
