/*
 * Plays whole conversations from a table of presses and compares what the menu and the server were
 * told. Each case has a world of its own and sets the counter first, so no case depends on the one
 * before. The windows are bare components, and the presses call their methods directly.
 */
#include <gtest/gtest.h>

#include "RateUs.h"
#include "engine/TestWorld.h"
#include "engine/platform/Preferences.h"
#include "ui/windows/MessageBox.h"
#include "ui/windows/WindowManager.h"

namespace ui {
namespace {

using namespace engine;

// Menu and server share one log, which shows their order, such as "rate" before "store".
struct Menu : Object, IUserExperienceOperations, app::ISupportRateUs {
  std::string log;
  bool serverFails = false;

  void RateUs() override { log += "store "; }
  void Support() override { log += "feedback "; }
  void SupportRateUs(const std::string& action, std::function<void()> onSuccess,
                     std::function<void(const std::string&)> onError) override {
    // Logged before the result, so a failing server leaves its "rate" in the log without a "store"
    // after it.
    log += action + " ";
    if (serverFails)
      Fire(onError, "Broken");
    else
      Fire(onSuccess);
  }
};

// The box's answers are pressed without its looks.
struct QuestionWindow : WindowOf<WindowType::MessageBox, MessageBoxParameters> {
  void Answer(int answer) {
    const auto onAnswer = Opened().onAnswer;
    Close();
    Fire(onAnswer, answer);
  }
};

TEST(RateUsTest, LeadsThePlayerWhereTheyWantToGo) {
  struct Case {
    int askedBefore;
    std::string presses;  // u and d: thumbs up and down; 0 and 1: answers to the box; x closes the window
    std::string log;
    int askCounter;
    bool serverFails = false;
  };
  // With 3 in the counter there are no thumbs to press: the first press already answers the box,
  // and the counter ends at 4. It does so with the failing server too, as it grows before the
  // server is told.
  for (const auto& [askedBefore, presses, log, askCounter, serverFails] :
       std::vector<Case>{{0, "u1", "show rate store thanks ", 1},
                         {0, "u0", "show ", 1},
                         {0, "d0", "show close ", 0},
                         {0, "d1", "show support feedback ", 0},
                         {0, "x", "show close ", 0},
                         {3, "1", "show rate store thanks ", 4},
                         {3, "1", "show rate ", 4, true}}) {
    SCOPED_TRACE(presses);
    TestWorld world;
    WindowManager& windows = WindowManager::Current();
    SceneObject& scene = world.scenes.Active();
    auto& thumbs = scene.AddChild("Thumbs").Add<RateUs>();
    auto& question = scene.AddChild("Question").Add<QuestionWindow>();
    for (BaseWindow* window : {static_cast<BaseWindow*>(&thumbs), static_cast<BaseWindow*>(&question)}) {
      window->Owner().SetActive(false);
      windows.RegisterWindow(*window);
    }
    windows.AllowOpenWindows(true);
    Preferences::SetInteger(RateUs::askCounterKey, askedBefore);
    Menu menu;
    menu.serverFails = serverFails;

    RateUs::CreateInfoAndTryOpen(&menu, &menu);
    for (const char press : presses) {
      world.Pass(0.5);
      // A digit needs the box on top, a letter the thumbs. This also proves that the conversation
      // has come to the expected question.
      ASSERT_TRUE(windows.IsWindowTop(std::isdigit(press) ? WindowType::MessageBox : WindowType::RateUs));
      if (press == 'u') thumbs.OnRateUs();
      if (press == 'd') thumbs.OnComment();
      if (press == 'x') windows.TryCloseActiveWindow();
      if (std::isdigit(press)) question.Answer(press - '0');
    }
    world.Pass(0.5);
    // The thanks wait for the game to resume, so it is paused and resumed before the log is
    // completed.
    for (int i = 0; i < 2; ++i) {
      world.Pause(true);
      world.Pause(false);
    }
    // The scene has no thanks window, so the waiting request is what gets checked.
    if (windows.WillOpenWindow(WindowType::ThanksWindow)) menu.log += "thanks ";
    EXPECT_EQ(menu.log, log);
    EXPECT_EQ(Preferences::GetInteger(RateUs::askCounterKey), askCounter);
    EXPECT_FALSE(windows.IsAnyWindowOpened());
  }
}

}  // namespace
}  // namespace ui
