/*
 * Lets a player wait twice, once with a failure only before the wait and once with another during
 * it, and checks both the moment and the words of the notice.
 */
#include "TroubleNotice.h"
#include "app/connection/CommandReply.h"
#include "app/services/TestGame.h"
#include "framework/texts/Locale.h"

namespace ui {
namespace {

TEST(TroubleNoticeTest, PlayersReadItOnlyOnceTheyHaveWaitedWhateverHappenedBefore) {
  backend::Server server;
  app::TestGame game(server);
  engine::SceneObject& place = game.world.scenes.Active().AddChild("place");
  auto& notice = game.world.scenes.Active().AddChild("notice").Add<TroubleNotice>([&](TroubleNotice& added) {
    added.place = &place;
    added.text = &place.Add<engine::TextMesh>();
    added.patience = 5;
  });
  const auto refuse = [&] {
    server.Switch("fail slot.configuration 500");
    app::CommandReply::Tell(*app::ServiceProvider::serverConnection, "slot.configuration", {}, nullptr,
                            nullptr);
    game.world.Pass(0.5);
  };
  for (const std::string told : {"long_wait", "error_smth_goes_wrong"}) {
    notice.SetEnabled(false);
    // This one happens while the notice is off. Enabling it must forget the failure, or the first
    // round would tell of an error instead of a long wait.
    refuse();
    notice.SetEnabled(true);
    game.world.Pass(4);
    if (told == "error_smth_goes_wrong") refuse();
    EXPECT_FALSE(place.IsActive()) << told;
    // With a patience of 5, the first round goes from 4 to 5.5 seconds. In the second, refuse has
    // added 0.5, so it goes from 4.5 to 6.
    game.world.Pass(1.5);
    EXPECT_TRUE(place.IsActive()) << told;
    EXPECT_EQ(notice.text->Text(), framework::Locale::GetText(told));
  }
  game.world.TakeErrors();
}

}  // namespace
}  // namespace ui
