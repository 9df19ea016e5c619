/*
 * Starts the game again and again under some trouble: commands that fail, hang or break, and
 * bundles that are damaged or late on the server or damaged on the device. Each test prepares the
 * trouble, calls Start and leaves the judgement to ExpectToGetIn. That wants the player to be in
 * or told why within 20 seconds, and to be in after the trouble has ended.
 */
#include <gtest/gtest.h>

#include <fstream>

#include "lobby/TestLobby.h"
#include "ui/TroubleNotice.h"

namespace lobby {
namespace {

// Whatever goes wrong while the game starts, players read why they wait, and are in once it is over.
struct StartTroublesTest : TestLobby {
  // A lobby counts only when it has a tile; an empty one is no place to play.
  bool IsPlaying() const { return IsIn("Starter") || (IsIn("Lobby") && World().Root().Find<LobbyItem>()); }
  bool IsToldWhy() const {
    const auto notice = World().Root().Find<ui::TroubleNotice>();
    return notice && notice->place->IsActive() && !notice->text->Text().empty();
  }
  // Makes the device a new one. The game is ended first, so that it can't write files while they
  // are removed, and the server's bundles stay.
  void ForgetPlayer() {
    game.reset();
    for (const auto& file : std::filesystem::directory_iterator(folder))
      if (file.path() != bundles) std::filesystem::remove_all(file.path());
  }
  void ExpectToGetIn(const std::function<void()>& endTrouble) {
    const double patience = World().Now().real + 20;
    while (!IsPlaying() && World().Now().real < patience) World().Step(0.1);
    // The loop ends early for a player who gets in, so the notice matters only for one who is
    // still out when the time is over.
    EXPECT_TRUE(IsPlaying() || IsToldWhy());
    endTrouble();
    EXPECT_TRUE(Happens([&] { return IsPlaying(); }));
    World().TakeErrors();
  }
};

TEST_F(StartTroublesTest, NoCommandKeepsThePlayerOut) {
  server = std::make_unique<backend::Server>(
      backend::Options{.bundles = bundles, .slots = "content/slots/Starter.json"});
  StartAsOldPlayer();
  ASSERT_TRUE(Happens([&] { return IsPlaying(); }));
  // The commands are those that an undisturbed start has sent, so one that is added to the start
  // is tested without a change here.
  const auto commands = server->Asked();
  // With 10 commands this makes 33 starts: 3 troubles for each of the 10, and 3 more in which
  // every command is troubled once.
  for (const std::string trouble : {"fail", "hang", "break"}) {
    for (const std::string& command : commands) {
      SCOPED_TRACE(trouble + " " + command);
      // A known player isn't created again, so the device has to forget him before this command
      // can be tested.
      if (command == "user.create") ForgetPlayer();
      server->Switch(trouble + " " + command + " 500");
      Start();
      ExpectToGetIn([&] { server->Switch("ok"); });
    }
    SCOPED_TRACE(trouble + " each command once");
    for (const std::string& command : commands) {
      server->Switch(trouble + " " + command + " 500");
      server->Switch("once " + command);
    }
    Start();
    // Nothing ends the trouble from outside here: each command is troubled once, and the game has
    // to get over it by trying again.
    ExpectToGetIn([] {});
  }
}

struct Damage {
  const char* name;
  std::function<void(const std::filesystem::path& file)> damage;
};
const std::vector<Damage> damages{
    {"missing", [](const auto& file) { std::filesystem::remove(file); }},
    {"cut off", [](const auto& file) { std::filesystem::resize_file(file, 100); }},
    {"damaged", [](const auto& file) {
       // Opening for reading and writing keeps the content, where writing alone would empty the
       // file. The 27 characters replace bytes 40 to 66, so a file of at least 67 bytes keeps its
       // length and only its content is wrong.
       std::ofstream(file, std::ios::in | std::ios::out).seekp(40) << "nonsense instead of content";
     }}};

TEST_F(StartTroublesTest, NoBundleOfTheServerKeepsThePlayerOut) {
  const std::string sound = folder + "/sound";
  for (const std::string bundle : {"starter", "lobby", "hud"})
    for (const auto& [name, damage] : damages) {
      SCOPED_TRACE(bundle + " is " + name);
      ForgetPlayer();
      // Copied after ForgetPlayer, which would delete it with the rest of the folder. The rename
      // at the end of the round takes the copy away again, as copy_file refuses a target that
      // exists.
      std::filesystem::copy_file(FileOf(bundle), sound);
      // The bundle must not arrive before it is damaged, so its delivery hangs until then.
      server->Switch("hang bundle");
      Start();
      World().Pass(5);  // by now the game knows what the bundle should be
      damage(FileOf(bundle));
      server->Switch("ok");
      ExpectToGetIn([&] { std::filesystem::rename(sound, FileOf(bundle)); });
    }
}

TEST_F(StartTroublesTest, ABundleThatComesToTheServerLateKeepsNobodyOut) {
  const std::string late = folder + "/late";
  StartAsOldPlayer();
  std::filesystem::rename(FileOf("lobby"), late);
  Start();
  ExpectToGetIn([&] { std::filesystem::rename(late, FileOf("lobby")); });
}

TEST_F(StartTroublesTest, NoBundleOnTheDeviceKeepsThePlayerOut) {
  StartAsOldPlayer();
  for (const auto& [name, damage] : damages) {
    SCOPED_TRACE(name);
    // Each round needs the bundles that the one before has repaired.
    ASSERT_TRUE(Happens([&] { return IsPlaying(); }));
    game.reset();
    int count = 0;
    for (const auto& file : std::filesystem::directory_iterator(folder + "/bundles")) {
      damage(file.path());
      ++count;
    }
    // Without this an empty folder would pass the test with nothing damaged.
    EXPECT_GE(count, 3);
    Start();
    ExpectToGetIn([] {});
  }
}

}  // namespace
}  // namespace lobby
