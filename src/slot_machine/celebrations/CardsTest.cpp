/*
 * Checks that the cards of a slot come one at a time, wait for an open window and lapse when they
 * are old. The fixture builds a game with a camera, windows and a copy of the cards. A test hands
 * in cards with Show, and Watch then moves the clock on and notes what appears.
 */
#include "PopupEmotions.h"
#include "app/services/TestGame.h"
#include "engine/picture/Camera.h"
#include "ui/hints/HintNotificationParsers.h"
#include "ui/windows/MessageBox.h"
#include "ui/windows/WindowManager.h"

namespace slot_machine {
namespace {

using engine::SceneObject;

// The cards of a slot as they stand in its scene, and a player who has played before.
struct CardsTest : testing::Test {
  // Declared before game, which is built from it, and so destroyed after it.
  backend::Server server;
  std::optional<app::TestGame> game;
  engine::Ref<SceneObject> cards;

  CardsTest() {
    server.Switch("set exp 50");
    game.emplace(server);
    auto& scene = game->world.scenes.Active();
    scene.AddChild("Camera").Add<engine::Camera>();
    ui::AddWindows(scene);
    ui::WindowManager::Current().AllowOpenWindows(true);
    cards = &game->world.assets.Find<SceneObject>("slot/cards")->Clone(scene);
  }
  void Show(const std::shared_ptr<app::IAction>& card) {
    ASSERT_TRUE(card);
    // Plays the action to its end, which is not the end of the card: the tests call this several
    // times before Watch sees the first one.
    for (card->Play(); card->InProgress();) game->world.Step(0.01);
  }
  void ShowLevel(const char* data) {
    auto level = std::make_shared<app::LevelUpData>();
    level->rawData = framework::JsonObject(data);
    struct Nothing : app::INotificationsContainer {
      framework::JsonArray Notifications() const override { return {}; }
    } none;
    // The level and the empty notifications live until Show has played the action out.
    Show(cards->Get<ui::HintNotificationParsers>()->ParseLevelUp({level, nullptr, none}));
  }
  auto FiveOfAKind() {
    app::SlotWinningPayLine line;
    line.matchIcons = 5;
    return cards->Find<AllOfOneKindEmotion>()->TryShowEmotion({{}, line}, 5);
  }
  // What the player sees in the next seconds, in this order; never two cards at once.
  std::string Watch(double seconds) {
    std::string seen, last;
    for (const double end = game->world.Now().game + seconds; game->world.Now().game < end;) {
      game->world.Step(0.1);
      std::string shown;
      for (SceneObject* card : cards->Children())
        if (card->FindChild("Card")->IsActive()) shown += card->name + " ";
      // A card is noted when the picture changes, so one that stays for many steps appears once.
      // An empty screen adds nothing but resets last, so the same card coming back is noted again.
      // Two at once would show up as a repeated name: "A " and then "A B " give "A A B ".
      if (shown != last) seen += shown;
      last = shown;
    }
    return seen;
  }
};

// The level brings two cards, and the big win, though asked for after them, is expected between
// them.
TEST_F(CardsTest, ComeOneAfterAnother) {
  ShowLevel(R"({"nextSlot":{"slot":"Aqua","deltaLevel":3},"collection":{"deltaLevel":0}})");
  Show(cards->Find<BigWinEmotion>()->TryShowEmotion(100, 10));
  EXPECT_FALSE(cards->Find<BigWinEmotion>()->TryShowEmotion(200, 10)) << "the last one has yet to come";
  EXPECT_EQ(Watch(12), "NextSlot BigWin Collections ");
  const auto* poster = cards->FindChild("NextSlot")->FindByPath("Card/Poster");
  EXPECT_EQ(poster->Get<engine::SpriteRenderer>()->sprite,
            game->world.assets.Find<engine::Sprite>("tiles/Aqua/poster"));
}

// The message box stays open for the first six seconds of watching. The level's card outlasts
// that, but the five of a kind doesn't. The last part shows that a lapsed card can be asked for
// again.
TEST_F(CardsTest, WaitForWindowsButOldNewsLapses) {
  ui::MessageBox::Show({"", "Really?", {"OK"}});
  game->world.Pass(0.5);
  ShowLevel(R"({"nextSlot":{"slot":"Aqua","deltaLevel":3}})");
  Show(FiveOfAKind());
  EXPECT_EQ(Watch(6), "");
  ui::WindowManager::Current().TryCloseActiveWindow();
  EXPECT_EQ(Watch(8), "NextSlot ");
  Show(FiveOfAKind());
  EXPECT_EQ(Watch(4), "AllOfOneKind ");
}

}  // namespace
}  // namespace slot_machine
