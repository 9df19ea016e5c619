/*
 * Scenes for trying windows by hand. All but the last derive from WindowTestBase and override
 * OpenWindow, which puts together the window's arguments, partly from fields of the scene; several
 * log what the callbacks bring. The pig scene takes a longer way, through the offline server and
 * the presenter, and has to undo that when it is destroyed. The last is a plain component that
 * asks for several windows in a row, before or after windows are allowed to open.
 */
#include "app/player/StopWatchMimic.h"
#include "commerce/pig/PigBonusPresenter.h"
#include "commerce/pig/PigBonusWindow.h"
#include "debug/OfflineServer.h"
#include "debug/TestScenes.h"
#include "engine/World.h"
#include "framework/log/Log.h"
#include "lobby/windows/NewSlotWindow.h"
#include "lobby/windows/NewsWindowController.h"
#include "social/friends/InviteFriendsWindow.h"
#include "ui/dialogs/AdminBonusWindow.h"
#include "ui/dialogs/ConnectSocNetworkWindow.h"
#include "ui/dialogs/NewsWindow.h"
#include "ui/dialogs/RateUs.h"
#include "ui/windows/MessageBox.h"
#include "ui/windows/WindowManager.h"
#include "ui/windows/WindowService.h"

// Each of these shows a window alone, with what is made up for it.
namespace debug {

using namespace engine;
using framework::JsonArray;
using framework::JsonObject;
namespace Log = framework::Log;

namespace {

// Some friends out of a longer list, which take their time to come.
class InviteFriendsWindowTest : public WindowTestBase {
 public:
  std::vector<std::string> testEntries{"Maxim Volkov", "Irina Lebedeva", "Oscar Lind", "Ines Duarte",
                                       "Yuna Mori"};
  int count = 3;
  double delay = 2;  // seconds

  void OpenWindow() override {
    // The friends come through a task of this scene that reads its fields after a delay, hence the
    // IfAlive around this callback. The one for the selection captures nothing and needs none.
    const auto getFriends = [this](const auto& onFriends) { Run(Deliver(onFriends)); };
    const auto onSelect = [](const social::SNInviteFriend& who) {
      Log::Trace("OnSelect pressed: {0}", who.name);
    };
    social::InviteFriendsWindow::Show({IfAlive(this, getFriends), onSelect},
                                      [] { Log::Trace("Close pressed"); });
  }

  // How long a list of friends takes to read.
  void TestJson() {
    const JsonObject picture{{"height", 50}, {"is_silhouette", false}, {"url", "https://example.org/1.jpg"}};
    const JsonObject one{{"id", std::string(110, 'A')},
                         {"name", testEntries.front()},
                         {"picture", JsonObject{{"data", picture}}}};
    JsonArray all;
    for (int i = 0; i < count; ++i) all.Add(one);
    const std::string text = JsonObject{{"data", all}}.ToString();
    // The text is complete before the watch starts, so building it doesn't count in the time.
    const app::StopWatchMimic watch = app::StopWatchMimic::StartNew();
    const JsonObject read(text);
    Log::Trace("{0} friends were read in {1} ms", read.GetArray("data").Count(), watch.ElapsedMilliseconds());
  }
  DESCRIBE(InviteFriendsWindowTest, (WindowTestBase), testEntries, count, delay, TestJson)

 private:
  // The callback is taken by value because the task goes on after its caller has returned; a
  // reference would be left dangling by the wait.
  Task<> Deliver(std::function<void(std::vector<social::SNInviteFriend>)> onFriends) {
    co_await RealSeconds(delay);
    std::vector<social::SNInviteFriend> friends;
    for (int i = 0; i < count; ++i) {
      // Names are drawn with repeats, so count can be larger than the list. The ids run from 1 to
      // count and stay different even where names are the same.
      const std::string& name = testEntries[size_t(GetWorld().random.Range(0, int(testEntries.size())))];
      friends.push_back({std::to_string(i + 1), name, ""});
    }
    onFriends(friends);
  }
};
REGISTER_TEST_SCENE(InviteFriendsWindowTest)

class NewsWindowTest : public WindowTestBase {
 public:
  bool isUpdateForced = false, systemSocialItemVisible = false;

  void OpenWindow() override { Open(isUpdateForced); }
  // Forces the update whatever the field says, and leaves the field as it is.
  void OpenForcedUpdate() { Open(true); }
  DESCRIBE(NewsWindowTest, (WindowTestBase), isUpdateForced, systemSocialItemVisible, OpenForcedUpdate)

 private:
  // Who must update can't close the window.
  void Open(bool isForced) const {
    const auto page = [](const std::string& text, app::NewsItemType type) {
      return ui::PeaceOfNews{std::make_shared<app::NewsItem>(app::NewsItem{.pictureURL = "",
                                                                           .text = text,
                                                                           .type = type,
                                                                           .buttonText = "ok",
                                                                           .showButton = true,
                                                                           .closeWindowOnButton = true}),
                             lobby::NewsWindowController::OnUpdateButtonPressed};
    };
    // One flag decides both the type of the second page and whether closing is prohibited, so the
    // two can't disagree. The first page is plain news either way.
    ui::NewsWindow::Show(
        {.items = {page("The first page", app::NewsItemType::News),
                   page("The second", isForced ? app::NewsItemType::ForceUpdate : app::NewsItemType::Update)},
         .isClosingProhibited = isForced,
         .showSocialItem = systemSocialItemVisible});
  }
};
REGISTER_TEST_SCENE(NewsWindowTest)

// A pig that is half full. The player's own comes back with the next scene.
class PigBonusContollerTest : public WindowTestBase {
 public:
  void OpenWindow() override {
    const JsonObject pig{
        {"money", 10'000'000},    {"cost", 5.0},      {"moneyboxLimitMoney", 20'000'000},
        {"moneyboxPercent", 1.0}, {"autoOpen", true}, {"payment", JsonObject{{"productId", "pig"}}}};
    // The same pig answers both commands, so breaking it brings back the half-full one. This must
    // be set before the request below, whose reply is to be this pig.
    for (const char* const command : commands) OfflineServer::Current().Pretend(command, pig);
    // The window is shown from the callback, when the presenter has had its reply, and not right
    // after the request.
    commerce::PigBonusPresenter::Current().RequestConfig(
        [](const auto&) { commerce::PigBonusWindow::Show(); }, nullptr);
  }
  void OnDestroy() override {
    // Goes through the same list as OpenWindow, so that no command is left with the made-up reply.
    for (const char* const command : commands) OfflineServer::Current().StopPretending(command);
    // The pretending must have stopped by now, or this request would fetch the made-up pig again.
    // When the game quits, nobody needs the answer.
    if (!GetWorld().IsQuitting()) commerce::PigBonusPresenter::Current().RequestConfig();
  }
  DESCRIBE(PigBonusContollerTest, (WindowTestBase))

 private:
  static constexpr std::array commands{"moneybox.configuration", "moneybox.breakDown"};
};
REGISTER_TEST_SCENE(PigBonusContollerTest)

class AdminBonusWindowTest : public WindowTestBase {
 public:
  std::string text = "Thank you!";
  void OpenWindow() override {
    ui::AdminBonusWindow::Show(
        {text, {{app::ResourceType::Coins, 500}, {app::ResourceType::X2Exp, 3600}}, nullptr});
  }
  DESCRIBE(AdminBonusWindowTest, (WindowTestBase), text)
};
REGISTER_TEST_SCENE(AdminBonusWindowTest)

class ConnectSocNetworkWindowTest : public WindowTestBase {
 public:
  void OpenWindow() override { Run(ui::ConnectSocNetworkWindow::ShowAsync()); }
  DESCRIBE(ConnectSocNetworkWindowTest, (WindowTestBase))
};
REGISTER_TEST_SCENE(ConnectSocNetworkWindowTest)

class MessageBoxTest : public WindowTestBase {
 public:
  std::string title = "Title", question = "Question?";
  std::vector<std::string> answers{"No", "Yes"};

  void OpenWindow() override {
    // The callback has its own copy of the answers, so it names the button that was shown even if
    // the field has been edited since. A negative number means the window was closed, and is ruled
    // out before the cast, which would turn -1 into a huge index. With the default answers, 1 logs
    // "Yes".
    ui::MessageBox::Show({title, question, answers, [all = answers](int answer) {
                            if (answer < 0)
                              Log::Trace("Close button");
                            else
                              Log::Trace("Setected: {0}", all.at(size_t(answer)));
                          }});
  }
  DESCRIBE(MessageBoxTest, (WindowTestBase), title, question, answers)
};
REGISTER_TEST_SCENE(MessageBoxTest)

// The fair's; the canal has another one.
class FairNewSlotWindowTest : public WindowTestBase {
 public:
  void OpenWindow() override {
    // Only these three fields are filled in, and the others keep their defaults. The level-up data
    // passed below is empty too, but not null.
    app::SlotAvailabilityInfo slot;
    slot.name = "Starter";
    slot.level = 1;
    slot.isAvailable = true;
    lobby::NewSlotWindow::Show({std::move(slot), false, std::make_shared<app::LevelUpData>()});
  }
  DESCRIBE(FairNewSlotWindowTest, (WindowTestBase))
};
REGISTER_TEST_SCENE(FairNewSlotWindowTest)

class RateUsTest : public WindowTestBase {
 public:
  void OpenWindow() override {
    ui::RateUs::Show([](ui::RateUsChoice choice) {
      // Whatever is neither thumb counts as closing.
      Log::Trace(choice == ui::RateUsChoice::ThumbsUp     ? "OnRateUs"
                 : choice == ui::RateUsChoice::ThumbsDown ? "OnComment"
                                                          : "OnClose");
    });
  }
  DESCRIBE(RateUsTest, (WindowTestBase))
};
REGISTER_TEST_SCENE(RateUsTest)

// Asks for windows in different orders, to see which one opens first.
class WindowPriorityTest : public Component {
 public:
  // The comma operator works from left to right, so the calls are made in the order written. Run1
  // and Run2 allow windows first and swap the two requests. The other runs allow them last, when
  // both requests have already been made.
  void Run1() { Allow(), ShowBank(), ShowReset("1"); }
  void Run2() { Allow(), ShowReset("2"), ShowBank(); }
  void Run3() { ShowBank(), ShowReset("3"), Allow(); }
  // Run4 and Run5 ask for the same two windows in opposite order. Run6 keeps the order of Run4 but
  // makes the message urgent, so a difference between those two comes from the urgency alone.
  void Run4() { ShowBonus(), ShowMessage(false), Allow(); }
  void Run5() { ShowMessage(false), ShowBonus(), Allow(); }
  void Run6() { ShowBonus(), ShowMessage(true), Allow(); }
  DESCRIBE(WindowPriorityTest, (Component), Run1, Run2, Run3, Run4, Run5, Run6)

 private:
  static constexpr auto source = "WindowPriorityTest";
  static void Allow() { ui::WindowManager::Current().AllowOpenWindows(true); }
  static void ShowBank() { ui::WindowService::ShowBank(source); }
  // The text is the number of the run, which tells the reset windows of Run1, Run2 and Run3 apart.
  static void ShowReset(const std::string& debugInfo) {
    ui::WindowService::ShowResetWindow(source, debugInfo);
  }
  static void ShowBonus() { ui::AdminBonusWindow::Show({source, {{app::ResourceType::Coins, 10}}, nullptr}); }
  static void ShowMessage(bool isUrgent) {
    ui::MessageBox::Show({source, source, {"Ok"}, nullptr, isUrgent});
  }
};
REGISTER_TEST_SCENE(WindowPriorityTest)

}  // namespace

}  // namespace debug
