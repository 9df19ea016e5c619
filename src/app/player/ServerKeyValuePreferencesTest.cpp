/*
 * Plays a change of account against a test server and checks that the options of the first player
 * don't show up for the second.
 */
#include "ServerKeyValuePreferences.h"
#include "UserServices.h"
#include "app/services/TestGame.h"
#include "backend/TestClient.h"

namespace app {
namespace {

TEST(ServerKeyValuePreferencesTest, AnotherAccountHasItsOwn) {
  backend::Server server;
  TestGame game(server);
  ServerKeyValuePreferences& options = *ServiceProvider::serverKeyValueStorage;
  options.SetValue("HadNoMoney", "true");
  game.world.Pass(1);
  backend::TestClient other(server.Url(), "other device");
  other.CreateUser();
  other.StartSession();
  other.Ask("user.setOption", backend::Json::Object{{"key", "Tutorial"}, {"value", "done"}});

  // The slow answer shows that the change of account waits for the new options before its callback
  // runs.
  server.Switch("delay user.getOptions 2");
  bool isChanged = false;
  ServiceProvider::userServices->UpdateUserIdAndTokenAsync(
      other.user["uid"].Text(), other.user["token"].Text(),
      [&](const auto&) {
        isChanged = true;
        EXPECT_EQ(options.AllValues(), (ServerKeyValuePreferences::Values{{"Tutorial", "done"}}));
      },
      nullptr);
  // Longer than the delay of 2, so the callback has had its turn.
  game.world.Pass(5);
  EXPECT_TRUE(isChanged);
}

}  // namespace
}  // namespace app
