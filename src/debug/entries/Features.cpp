/*
 * Gathers independent testers' entries, which register themselves through the constants below
 * their classes. The two event menus look up their presenter when they are opened and stay empty
 * until it exists and has a state. The others are single actions that open a window straight away,
 * with made-up data or with what the game's services return. They share no state with one another.
 */
#include "app/connection/NetworkProblemByResponse.h"
#include "app/services/ISlotGameInterface.h"
#include "debug/TestersMenu.h"
#include "engine/World.h"
#include "events/cashback/CashbackPresenter.h"
#include "events/garden/PlantsPresenter.h"
#include "framework/log/Log.h"
#include "lobby/loading/DeviceChangeProcessor.h"
#include "lobby/windows/NewsWindowController.h"
#include "social/MergeWindow.h"
#include "ui/dialogs/NewsWindow.h"
#include "ui/dialogs/RateUs.h"

namespace debug {

using namespace engine;
using namespace framework;
namespace Log = framework::Log;

namespace {

class PlantsEventTest : public TestMenuItem {
 public:
  PlantsEventTest() : TestMenuItem("PlantEventTest") {}
  DebugMenuItems GetChilds() override {
    const auto* garden = app::FindPresenter<events::garden::PlantsPresenter>();
    if (!garden || !garden->GetState()) return {};
    return {Category("AddBoxes", Give("Add box ", "debugAddBox", "type", 2, 4)),
            Category("AddPlants", Give("Add plant ", "debugAddPlant", "level", 1, 10))};
  }

 private:
  // Makes one action for each number from first to last, both included: 2 and 4 give "Add box 2",
  // "Add box 3" and "Add box 4". The number goes to the server command as the value of key.
  static DebugMenuItems Give(const std::string& caption, const std::string& command, const std::string& key,
                             int first, int last) {
    DebugMenuItems items;
    // The actions outlive this call, so the lambda copies the strings instead of referring to the
    // parameters.
    for (int kind = first; kind <= last; ++kind)
      items.push_back(Action(caption + std::to_string(kind), [=] {
        events::garden::TheEvent().Do(command, {{key, kind}}, nullptr);
      }));
    return items;
  }
};
const TestersEntry<PlantsEventTest> garden;

class CashbackMenuTest : public TestMenuItem {
 public:
  CashbackMenuTest() : TestMenuItem("Cashback", {}, "C") {}
  DebugMenuItems GetChilds() override {
    const auto* cashback = app::FindPresenter<events::cashback::CashbackPresenter>();
    if (!cashback || !cashback->GetState()) return {};
    DebugMenuItems items;
    // The caption and the argument come from the same number, so "30 sec" passes 30.
    for (const int seconds : {10, 30, 60})
      items.push_back(
          Action(std::to_string(seconds) + " sec", [=] { events::cashback::TheEvent().Debug(seconds); }));
    return items;
  }
};
const TestersEntry<CashbackMenuTest> cashback;

class DeviceChangedMenuItem : public TestAction {
 public:
  DeviceChangedMenuItem() : TestAction("Show Device Changed", red) {}
  void Act() override { lobby::DeviceChangeProcessor().Process(nullptr, nullptr); }
};
const TestersEntry<DeviceChangedMenuItem> deviceChanged;

class NewsMenuItem : public TestAction {
 public:
  NewsMenuItem() : TestAction("Show News", {}, "N") {}
  void Act() override {
    const auto show = [this](const app::NewsInfo::Link& news) {
      // The reply may hold no news, and then no window opens and the earlier model stays.
      if (!news) return;
      _news = std::make_shared<ui::NewsWindowModel>(*news);
      // Connected before the window is shown, so that the button works from the first moment.
      _update = _news->OnUpdateButtonPressed.Connect(lobby::NewsWindowController::OnUpdateButtonPressed);
      ui::NewsWindow::Show(_news->GetNewsWindowInfo());
    };
    app::ServiceProvider::slotGameInterface->Get<app::IGetSlotNews>().GetNews(
        IfAlive(this, show), app::NetworkProblemByResponse::LogError);
  }

 private:
  // The model and its connection are members because they are needed after the callback has
  // returned. The next news replaces them.
  std::shared_ptr<ui::NewsWindowModel> _news;
  Connection _update;
};
const TestersEntry<NewsMenuItem> news;

class RateUsMenuItem : public TestAction {
 public:
  RateUsMenuItem() : TestAction("Show Rate Us") {}
  void Act() override {
    ui::RateUs::CreateInfoAndTryOpen(GetWorld().Root().Find<ui::IUserExperienceOperations>(),
                                     &app::ServiceProvider::slotGameInterface->Get<app::ISupportRateUs>());
  }
};
const TestersEntry<RateUsMenuItem> rateUs;

class MergeAccountWindowTest : public TestAction {
 public:
  MergeAccountWindowTest() : TestAction("Merge Accounts Test") {}
  void Act() override { Run(Choose()); }

 private:
  // Offers two accounts that differ in every field, so that a mix-up of the sides would show. The
  // time on the right is three days before the one on the left.
  Task<> Choose() {
    const auto now = DateTime::Now();
    auto before = now;
    before.time -= std::chrono::days(3);
    const app::ProgressInfo left{app::SocialNetwork::Facebook, "1", 1'234'567, 18, now, 4};
    const app::ProgressInfo right{app::SocialNetwork::VKontakte, "2", 7'654'321, 15, before, 5};
    Log::Trace("ChooseBetweenAccountAsync");
    const auto choice = co_await social::MergeWindow::ChooseBetweenAccounts(left, right);
    // An empty choice is a cancel and has to be ruled out before the value is read and compared
    // with left.
    if (!choice)
      Log::Trace("Cancel choose.");
    else
      Log::Trace(*choice == left ? "Choose left." : "Choose right.");
  }
};
const TestersEntry<MergeAccountWindowTest> merge;

}  // namespace

}  // namespace debug
