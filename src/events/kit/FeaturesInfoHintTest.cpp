/*
 * Checks with a card and a real panel that news waits until the card has gone while a tap on the
 * tab doesn't, and that a page can be replaced under its id while it is seen.
 */
#include "FeaturesInfoHint.h"
#include "app/services/TestGame.h"
#include "engine/picture/Camera.h"
#include "engine/touch/TouchItem.h"
#include "ui/hints/DescriptionHint.h"
#include "ui/windows/WindowManager.h"

namespace events {
namespace {

TEST(FeaturesInfoHintTest, NewsWaitsForACardAndATapDoesNot) {
  backend::Server server;
  server.Switch("set exp 50");
  app::TestGame game(server);
  auto& scene = game.world.scenes.Active();
  scene.AddChild("Camera").Add<engine::Camera>();
  ui::WindowManager::Current().AllowOpenWindows(true);
  auto& card = scene.AddChild("Card").Add<ui::MiniSlotHint>([](ui::MiniSlotHint& added) {
    added.group = ui::HintGroup::Cards;
    added.transformToAnimate = &added.Owner().AddChild("Slide");
    added.popupShowDuration = 3;
  });
  auto& look = *game.world.assets.Find<engine::SceneObject>("events/slot")->FindChild("Panel");
  auto& panel = *look.Clone(scene).Get<FeaturesInfoHintController>();
  const auto tab = panel.arrow->Owner().FindAll<engine::TouchItem>(engine::SceneObject::Among::All).front();
  panel.AddHintContent("hunt", scene.AddChild("Page").Add<AbstractFeaturesInfoHintView>());

  card.Show();
  game.world.Pass(1);
  panel.ForceShow("hunt");
  game.world.Pass(1);
  EXPECT_TRUE(card.InProgress() && !panel.InProgress());
  // With this, 6 seconds have passed since the card was shown, so its 3 are over and the panel has
  // had its turn.
  game.world.Pass(4);
  EXPECT_TRUE(!card.InProgress() && panel.InProgress());

  card.Show();
  // The panel is still open, so this tap closes it and leaves the card; the next one opens it in
  // the card's place.
  tab->Click();
  game.world.Pass(2.5);
  EXPECT_TRUE(card.InProgress() && !panel.InProgress());
  tab->Click();
  game.world.Pass(1.5);
  EXPECT_TRUE(!card.InProgress() && panel.InProgress());

  // An event ends and begins anew while its page is seen.
  auto& next = scene.AddChild("Page").Add<AbstractFeaturesInfoHintView>();
  // The removal has to come first: an id is free again only once its page is leaving.
  panel.RemoveHintContent("hunt");
  panel.AddHintContent("hunt", next);
  game.world.Pass(3);
  EXPECT_EQ(panel.FindPage("hunt"), &next);
}

}  // namespace
}  // namespace events
