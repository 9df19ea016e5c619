/*
 * Runs three purchases with 0, 3 and 0 plants through one world and checks that an additional icon
 * stands in the row only when there are plants. The two feature components are added in the first
 * round and serve the later ones too, so the test relies on the window object outliving its
 * closing.
 */
#include "ThanksWindow.h"
#include "app/services/TestGame.h"
#include "ui/windows/WindowManager.h"

namespace ui {
namespace {

using namespace engine;

// A feature that gives plants with a purchase.
struct Plants : ThanksWindowDonateAdditionalIconsProvider {
  Task<Ref<SceneObject>> AddIcon(std::shared_ptr<const app::BankCard> card, Ref<SceneObject> row) override {
    // The icon comes late on purpose; the test passes a whole second before it looks at the row.
    co_await Seconds(0.3);
    if (card->plantBoxNumber < 1) co_return nullptr;
    co_return &row->AddChild("Plants");
  }
  DESCRIBE(Plants, (ThanksWindowDonateAdditionalIconsProvider))
};
REGISTER(Plants)

struct PlantsReward : ThanksWindowProvideRewardHandler {
  void ProvideReward(const app::BankCard& card) override { taken += card.plantBoxNumber; }
  int taken = 0;
  DESCRIBE(PlantsReward, (ThanksWindowProvideRewardHandler))
};
REGISTER(PlantsReward)

TEST(ThanksWindowTest, AFeatureGivesMoreThanCoins) {
  const backend::Server server;
  app::TestGame game(server);
  TestWorld& world = game.world;
  AddWindows(world.scenes.Active());
  WindowManager::Current().AllowOpenWindows(true);
  Ref<PlantsReward> reward;
  // The last 0 follows a 3, so an icon left over from the round before would be noticed.
  for (const int plants : {0, 3, 0}) {
    const app::BankCard card{{.productId = "coins"}, 500, 0, 0, false, false, false, 0, 2, plants};
    ThanksWindow::Show({.reason = ThanksWindowInfo::Reason::Bought,
                        .coins = card.coins,
                        .card = std::make_shared<const app::BankCard>(card)});
    world.Pass(1);
    const Ref<ThanksWindow> window = world.scenes.Active().Find<ThanksWindow>();
    ASSERT_TRUE(window);
    if (!reward) {
      SceneObject& features = *window->Owner().FindNamed("Features");
      features.AddChild("Plants").Add<Plants>();
      reward = &features.AddChild("PlantsReward").Add<PlantsReward>();
    }
    EXPECT_EQ(bool(window->rewards->Owner().FindChild("Plants")), plants > 0);
    window->ClickThanksBtn();
    world.Pass(3);
    EXPECT_FALSE(WindowManager::Current().IsAnyWindowOpened());
    // The handler adds up over all rounds; as only one round has plants, the sum is 0 + 3 = 3
    // here.
    if (plants > 0) EXPECT_EQ(reward->taken, plants);
  }
}

}  // namespace
}  // namespace ui
