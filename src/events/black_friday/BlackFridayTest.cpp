/*
 * Checks the formulas by themselves, then the packs of a configuration as time passes, and at last
 * whether the event wants to open. The later tests need a TestWorld, whose clock they move or in
 * which the event lives.
 */
#include <gtest/gtest.h>

#include "BlackFriday.h"
#include "app/services/TestGame.h"

namespace events::black_friday {
namespace {

// The formula comes from the server, and is read anew in each frame.
TEST(BlackFridayTest, FormulasHaveAWholeValue) {
  struct Case {
    std::string formula;
    std::optional<int64_t> value;
  };
  // A negative t shows that signs are handled: "T/10+20-R" is -5 + 20 - 7 = 8.
  constexpr int64_t t = -50, r = 7;
  // "R/2*2" is 7 because 3.5 is kept on the way; whole numbers would give 6. "T*-0.01+10-R" is 3.5
  // and loses its fraction only at the end. "R/(7-R)" divides by zero, and the last two rows would
  // nest far too deep.
  for (const auto& [formula, value] : std::vector<Case>{{"T/10+20-R", 8},
                                                        {"20-T", 70},
                                                        {"R*2", 14},
                                                        {" 2 + 3 * ( R - -1 ) ", 26},
                                                        {"100/R/2", 7},
                                                        {"10-3-2", 5},
                                                        {"T*-0.01+10-R", 3},
                                                        {"0.29*100", 29},
                                                        {"R/2*2", 7},
                                                        {"inf", {}},
                                                        {"1e3", {}},
                                                        {"", {}},
                                                        {"R R", {}},
                                                        {"(R", {}},
                                                        {"2*", {}},
                                                        {"system(R)", {}},
                                                        {"R/(7-R)", {}},
                                                        {"9223372036854775807+R", {}},
                                                        {"(0-9223372036854775807-1)/-1", {}},
                                                        {"99999999999999999999", {}},
                                                        {std::string(100'000, '('), {}},
                                                        {std::string(100'000, '-') + "1", {}}})
    EXPECT_EQ(Evaluate(formula, t, r), value) << formula.substr(0, 40);
}

TEST(BlackFridayTest, PacksGetFewerWhileThePlayerLooks) {
  engine::TestWorld world;
  const framework::JsonObject reply(
      R"({"endIn":100,"packs":[{"productId":"a","quantityPurchases":30,"formulaQuantity":"T-R"},
                               {"productId":"b","quantityPurchases":7,"formulaQuantity":"R*2"}]})");
  const auto now = reply.ToObject<BlackFridayConfig>();
  // The first pack has 100 - 30 = 70, the second 7 * 2 = 14.
  EXPECT_EQ(now.PackagesLeft(), 70 + 14);
  world.Pass(9.5);
  // 90.5 seconds remain, of which 90 count: 90 - 30 = 60. The configuration wasn't read again.
  EXPECT_EQ(now.PackagesLeft(now.purchases[0]), 60);
  world.Pass(200);
  // The time is up, so T-R is below zero and counts as 0. The other formula has no T and keeps its
  // 14.
  EXPECT_EQ(now.PackagesLeft(), 14) << "never less than none";
}

TEST(BlackFridayTest, OpensByItselfOnlyWhileThereIsSomethingToBuy) {
  engine::TestWorld world;
  BlackFridayEvent event{EventNames()};
  // Both rounds have time left and ask for the window, so the number of packs alone decides. The
  // formula is a plain number here.
  for (const int count : {0, 1}) {
    BlackFridayConfig now;
    now.showWindow = true;
    now.endIn = app::Countdown(100);
    now.purchases = {{.productId = "a", .formulaQuantity = std::to_string(count)}};
    event.SetState(std::make_shared<const BlackFridayConfig>(now));
    EXPECT_EQ(event.WantsToOpen(), count > 0);
  }
}

}  // namespace
}  // namespace events::black_friday
