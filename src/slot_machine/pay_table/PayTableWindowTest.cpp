#include <gtest/gtest.h>

#include "PayTableMultItem.h"
#include "PayTableWindow.h"
#include "PaylinePayTablePage.h"
#include "slot_machine/actions/IJackpotEvent.h"
#include "slot_machine/machine/TestGameMachine.h"
#include "ui/windows/WindowManager.h"

namespace slot_machine {
namespace {

using engine::SceneObject;

struct Machine : TestGameMachine {
  static Machine& Make(engine::World& world) { return TestMachine::Make<Machine>(world, nullptr); }
  std::shared_ptr<app::ISlotXQuest> CurrentQuest() const override { return quest; }
  std::shared_ptr<app::ISlotXQuest> quest;
  DESCRIBE(Machine, (TestGameMachine))
};

struct Quest : app::ISlotXQuest {
  int Id() const override { return 1; }
  app::SlotXQuestTypes Type() const override { return app::SlotXQuestTypes::make_n_spins; }
  bool IsFinished() const override { return false; }
  void ApplyQuest(const framework::JsonObject&) override {}
  void ApplyProgress(const framework::JsonObject&) override {}
};

struct Event : IJackpotEvent {
  std::vector<std::shared_ptr<const app::IJackpotData>> JackpotsOf(const std::string& slot) const override {
    // The comparison becomes the size of the vector: one null entry if the slot matches, none
    // otherwise. That is enough, as PayTableWindowInfo asks only whether the list is empty.
    return std::vector<std::shared_ptr<const app::IJackpotData>>(slot == where);
  }
  std::string where;
};

struct PayTableWindowTest : testing::Test {
  // The order of these members matters: the game is built on the server, the world belongs to the
  // game, and the machine is made in that world.
  backend::Server server;
  app::TestGame game{server};
  engine::TestWorld& world = game.world;
  Machine& machine = Machine::Make(world);

  PayTableWindowTest() {
    // PayTableWindowInfo takes the configuration from the machine in its constructor, so the world
    // is stepped until there is one.
    ui::AddWindows(world.scenes.Active());
    while (!machine.HasConfiguration()) world.Step(0.1);
    ui::WindowManager::Current().AllowOpenWindows(true);
  }
  PayTableWindow& Open() {
    // A window left from an earlier call is closed first, and half a second passes after both the
    // closing and the opening, so that the search below meets the new state.
    ui::WindowManager::Current().TryCloseActiveWindow();
    world.Pass(0.5);
    PayTableWindow::Show(PayTableWindowInfo(machine));
    world.Pass(0.5);
    return *world.scenes.Active().Find<PayTableWindow>();
  }
};

TEST_F(PayTableWindowTest, TellsOfEachIconWhatTheServerPays) {
  Open();
  PayTableWindow& window = Open();  // nothing is there twice
  std::set<int> told;
  // The search takes in inactive objects too, because Fill leaves every page but the first
  // deactivated.
  for (const auto& item : window.Owner().FindAll<DefaultPayTableMultItem>(SceneObject::Among::All)) {
    if (item->valueLabes.empty()) continue;
    told.insert(item->id);
    EXPECT_EQ(item->icon->FindAll<BaseReelItem>(SceneObject::Among::All).size(), 1u);
    const auto& record = machine.Configuration()->payTable.Item(item->id);
    for (int matches = 0; matches < record.MaxMatches(); ++matches) {
      const int reward = record.GetRewardForMatch(matches);
      const auto label = item->valueLabes[size_t(matches)];
      // A label may be missing only where the reward is 0. Where there is one, its additional
      // object is active just for a reward above 0, and only then is the text compared.
      ASSERT_TRUE(label || reward == 0);
      if (!label) continue;
      EXPECT_EQ(item->additionalObjects[size_t(matches)]->IsActive(), reward > 0);
      if (reward > 0) EXPECT_EQ(label->Text(), std::to_string(reward));
    }
  }
  // Exactly the icons 1 to 9 must have labels; an icon told of by several items counts once in the
  // set.
  EXPECT_EQ(told, (std::set{1, 2, 3, 4, 5, 6, 7, 8, 9}));
  EXPECT_EQ(window.Owner().FindAll<PayTableLine>(SceneObject::Among::All).size(), 10u);
}

TEST_F(PayTableWindowTest, IsLeafedThroughFromTheFirstPageToTheLast) {
  // Joins the names of all pages that this search finds and adds the selected mark. "High 0"
  // therefore also proves that no second page is showing along with the first.
  const auto shown = [&](PayTableWindow& window) {
    std::string names;
    for (const auto& page : window.Owner().FindAll<PayTablePage>()) names += page->Owner().name;
    return names + " " + std::to_string(window.payTablePagesToggleController->toggleGroup->Selected());
  };
  const auto press = [&](const engine::Ref<ui::PressedLook>& button) {
    const auto item = button->Owner().Get<engine::TouchItem>();
    // A disabled button is not clicked, and the false tells the test that the window has come to
    // an end of its pages.
    if (!item->IsEnabled()) return false;
    item->Click();
    return true;
  };
  PayTableWindow& window = Open();
  EXPECT_EQ(shown(window), "High 0");
  EXPECT_FALSE(press(window.leftButton));
  // Four presses lead from page 0 to page 4, the last of five, where the right button must be
  // disabled.
  for (int page = 1; page < 5; ++page) EXPECT_TRUE(press(window.rightButton));
  EXPECT_EQ(shown(window), "Lines 4");
  EXPECT_FALSE(press(window.rightButton));
  EXPECT_TRUE(press(window.leftButton));
  EXPECT_EQ(shown(window), "Features 3");
  EXPECT_EQ(shown(Open()), "High 0") << "it begins anew";
}

TEST_F(PayTableWindowTest, TellsOfAJackpotEventInThisSlot) {
  const auto event = std::make_shared<Event>();
  IJackpotEvent::SetCurrent(event);
  // The cases share one world and run in this order. The last one shows that the jackpot page
  // comes back after openings that went without it.
  const struct {
    const char* what;
    const char* slot;
    bool isInQuest;
    int position, pages;
  } cases[] = {{"it runs", "Starter", false, 4, 6},
               {"elsewhere", "Other", false, 4, 5},
               {"in a quest", "Starter", true, 4, 5},
               {"no such place", "Starter", false, 5, 5},
               {"it runs again", "Starter", false, 4, 6}};
  for (const auto& [what, slot, isInQuest, position, pages] : cases) {
    SCOPED_TRACE(what);
    event->where = slot;
    machine.quest = isInQuest ? std::make_shared<Quest>() : nullptr;
    // Fill reads the position, so the first opening only serves to set it and the second one puts
    // it to use.
    Open().jackpotPosition = position;
    PayTableWindow& window = Open();
    EXPECT_EQ(window.payTablePagesToggleController->grid->Items().size(), size_t(pages));
    // Index 4 is where the jackpot page stands if it was inserted at position 4; with five pages
    // an ordinary page is there instead, and the jackpot page must not be found.
    window.SetCurrentPage(4);
    EXPECT_EQ(bool(window.jackpotEventPageRoot->Find<JackpotPayTablePage>()), pages == 6);
  }
}

}  // namespace
}  // namespace slot_machine
