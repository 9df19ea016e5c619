#include "TroubleNotice.h"
#include "app/connection/NetworkStateProvider.h"
#include "app/services/TestGame.h"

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
  auto& network = *app::ServiceProvider::networkStateProvider;
  for (const auto state : {app::InternetState::Ok, app::InternetState::ErrorsInCommunication}) {
    notice.SetEnabled(false);
    if (state != app::InternetState::Ok) network.requestStateListener.OnFatalError("refused {\"cmd\":1}");
    EXPECT_EQ(network.CurrentState(), state);
    notice.SetEnabled(true);
    game.world.Pass(4.5);
    EXPECT_FALSE(place.IsActive()) << engine::NameOf(state);
    game.world.Pass(1);
    EXPECT_TRUE(place.IsActive()) << engine::NameOf(state);
    EXPECT_NE(notice.text->Text(), "");
  }
  game.world.TakeErrors();
}

}  // namespace
}  // namespace ui
