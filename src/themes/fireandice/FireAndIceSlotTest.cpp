/*
 * Plays the slot against a test server and checks that money, state and windows agree with it. The
 * tests name the wanted outcome with server.Switch or PlayToEnd, and put what the player does
 * meanwhile into visit->play. The first test goes without the machine and reads the server's
 * replies itself; the others drive the components found in the scene and compare the balance at
 * the end.
 */
#include <gtest/gtest.h>

#include <set>

#include "FireAndIceBonusGameChooser.h"
#include "FireAndIceFireFreeSpinParser.h"
#include "FireAndIceSlotIcon.h"
#include "FireAndIceSlotStateSwitch.h"
#include "backend/TestClient.h"
#include "themes/SlotVisit.h"

namespace themes::fireandice {
namespace {

using enum FireAndIceSlotState;

struct FireAndIceSlotTest : SlotTest {
  FireAndIceSlotTest() : SlotTest("FireAndIce") {}
  FireAndIceSlotState State() { return Find<FireAndIceSlotStateController>().GetState(); }
  // Goes through the lever as a player would. To refuses silently while the machine is busy, so
  // the state is compared afterwards.
  void SetState(FireAndIceSlotState state) {
    auto& lever = Find<FireAndIceSlotStateSwitch>();
    if (state == Fire)
      lever.ToFire();
    else if (state == Ice)
      lever.ToIce();
    else
      lever.ToMiddle();
    EXPECT_TRUE(visit->WaitUntilReady());
    EXPECT_EQ(State(), state);
  }
  // Can be called at any moment of a round: it does nothing while the wheel's window is closed.
  void TurnWheels() {
    auto& game = Find<FireAndIceBonusGame>();
    if (game.Owner().IsActive()) game.MakeStep();
  }
};

// All that a win counts is on its line, from the side of what plays.
TEST_F(FireAndIceSlotTest, EachHalfCountsFromItsSide) {
  backend::TestClient client(server.Url(), "counter");
  client.CreateUser();
  client.StartSession();
  client.Ask("user.profile");
  server.Switch("set exp 100000000");
  client.slotToken =
      client.Ask("slot.configuration", backend::Json::Object{{"slot", "FireAndIce"}})["token"].Text();
  // One request serves for all spins; only "direct" changes between the sides.
  backend::Json request = client.SpinOf(1, "FireAndIce");
  for (const std::string side : {"left", "right", "both"}) {
    SCOPED_TRACE(side);
    request["extra"]["direct"] = side;
    std::set<bool> directions;
    for (int i = 0; i < 40; ++i) {
      server.Switch("next FireAndIce win");
      const auto reply = client.Ask("slot.spin", request);
      const auto& spin = reply["spins"].Items().at(0);
      for (const auto& win : spin["sequences"].Items()) {
        const bool leftToRight = win["ltr"].Truth();
        directions.insert(leftToRight);
        std::set<int64_t> icons;
        for (int64_t match = 0; match < win["matches"].Integer(); ++match) {
          // A win of three matches covers reels 0, 1 and 2 from the left, but 4, 3 and 2 from the
          // right.
          const auto reel = size_t(leftToRight ? match : 4 - match);
          const auto row = size_t(win["line"].Items()[reel].Integer());
          icons.insert(spin["map"].Items()[reel].Items()[row].Integer());
        }
        // 10 is the wild, which fits any icon. What remains must be a single icon, or none when
        // the whole win is made of wilds.
        icons.erase(10);
        EXPECT_LE(icons.size(), 1u) << spin.Write();
      }
    }
    // Exact sets: a single side must never pay from the other, "both" must have paid from each
    // within the 40 spins, and a side without any win fails too.
    EXPECT_EQ(directions, side == "both" ? std::set({true, false}) : std::set({side == "left"}));
  }
}

TEST_F(FireAndIceSlotTest, BothHalvesCostTwiceAsMuch) {
  EXPECT_EQ(State(), Middle);
  // After Ice the lever is put to Fire below, so the last pass starts where it already stands and
  // the reopened slot has Fire to remember.
  for (const auto state : {Fire, Middle, Ice, Fire}) {
    SCOPED_TRACE(engine::NameOf(state));
    SetState(state);
    const int64_t money = visit->BackendsMoney();
    visit->play = [&] { Find<FireAndIceSlotStateSwitch>().ToIce(); };  // too late
    PlayToEnd("lose");
    visit->play = [] {};
    // The tap on Ice during the spin must not alter the price: 20 in Middle, 10 in Fire or Ice.
    EXPECT_EQ(visit->BackendsMoney(), money - (state == Middle ? 20 : 10));
    visit->ExpectBalance();
    SetState(state == Ice ? Fire : state);
  }
  // Fire differs from the Middle of a first visit, so a default can't pass for a remembered state.
  visit->Open();
  EXPECT_TRUE(visit->WaitUntilReady());
  EXPECT_EQ(State(), Fire) << "as it was left";
}

TEST_F(FireAndIceSlotTest, TheWheelPaysWhateverItShows) {
  // Only coins count towards the text: steps 0, 1 and 3 meet 4 coins, 10 free spins and 10 coins,
  // which makes 14. Step 10 lies beyond the ten sectors, 0 to 9, and has to end in an error.
  const struct {
    std::string steps;
    FireAndIceSlotState state;
    std::string found;
    bool fails = false;
  } cases[] = {{"[0,1,3]", Fire, "14"}, {"[1]", Ice, "0"}, {"[]", Fire, "0"}, {"[10]", Fire, "0", true}};
  std::string sectors;
  for (int i = 0; i < 10; ++i)
    sectors += std::string(i ? "," : "") + R"({"type":")" + (i % 2 && i != 3 ? "freeSpins" : "coins") +
               R"(","amount":)" + std::to_string(i == 0 ? 4 : 10) + "}";
  auto& game = Find<FireAndIceBonusGame>();
  for (const auto& [steps, state, found, fails] : cases) {
    SCOPED_TRACE(steps);
    SetState(state);
    visit->play = [&] {
      TurnWheels();
      // Asked again after the step, since the windows are compared only while the game is open.
      if (game.Owner().IsActive()) EXPECT_EQ(game.fireWindow->Owner().IsActive(), state == Fire);
    };
    const int64_t money = visit->BackendsMoney();
    PlayToEnd(R"(lose {"extra":{"fireAndIce.bonusGame":{"steps":)" + steps + R"(,"couldBe":[)" + sectors +
              R"(],"reward":300}}})");
    visit->play = [] {};
    // The reward of 300 less the bet of 10, in the failing case too: what is paid doesn't depend
    // on what could be shown.
    EXPECT_EQ(visit->BackendsMoney(), money + 290);
    visit->ExpectBalance();
    if (!fails) EXPECT_EQ(game.pointsController->points->Text(), found);
    const auto errors = visit->game.world.TakeErrors();
    EXPECT_EQ(errors != "", fails) << errors;
  }
}

TEST_F(FireAndIceSlotTest, WhoPlaysBothTakesAWheelAndItsFreeSpins) {
  auto& gates = Find<FireAndIceBonusChooseWindow>();
  for (const bool fire : {true, false}) {
    SCOPED_TRACE(fire);
    std::set<FireAndIceSlotState> states;  // of free spins
    visit->play = [&] {
      if (gates.Owner().IsActive()) {
        const auto choose = [&gates](bool isFire) {
          if (isFire)
            gates.ChooseFire();
          else
            gates.ChooseIce();
        };
        choose(fire);
        // It names the other half and must be ignored; otherwise the set of states below would
        // hold the wrong one.
        choose(!fire);  // a second tap
      }
      TurnWheels();
      if (visit->machine->FreeSpinsLeft() > 0 && visit->machine->IsFreeSpin()) states.insert(State());
    };
    // A round need not bring free spins, so up to ten are played until some were seen.
    for (int i = 0; i < 10 && states.empty(); ++i) PlayToEnd("choice");
    // The lambda refers to variables of this pass, so it is dropped before they go.
    visit->play = [] {};
    EXPECT_EQ(states, std::set({fire ? Fire : Ice}));
    EXPECT_EQ(State(), Middle);
    EXPECT_EQ(visit->spins->picks, visit->spins->paid);
    visit->ExpectBalance();
  }
}

TEST_F(FireAndIceSlotTest, AnAnswerThatFailsGivesTheChoiceBack) {
  auto& gates = Find<FireAndIceBonusChooseWindow>();
  server.Switch("fail slot.choose 500");
  int shown = 0;
  bool wasOpen = false;
  visit->play = [&] {
    const bool isOpen = gates.Owner().IsActive();
    // Counts openings, not calls: while the window stays open wasOpen is already true, and only a
    // closed window resets it below.
    if (isOpen && !std::exchange(wasOpen, isOpen)) {
      // The server is put right before the second choice is sent, so the first one fails and the
      // second is answered.
      if (++shown == 2) server.Switch("ok");
      gates.ChooseFire();
    }
    wasOpen = isOpen;
    TurnWheels();
  };
  PlayToEnd("choice");
  EXPECT_EQ(shown, 2);
  visit->play = [] {};
  visit->ExpectBalance();
}

TEST_F(FireAndIceSlotTest, AWildGrowsAndShowsItsMultiplier) {
  SetState(Fire);
  std::set<std::string> numbers;
  int tallest = 0;
  visit->play = [&] {
    TurnWheels();
    int wilds = 0;
    // All three rows of reel 1 are looked at; a fully grown wild fills them, which makes tallest
    // 3.
    for (int row = 0; row < 3; ++row) {
      const auto icon = visit->machine->GetItem({1, row});
      if (icon->ItemId() != 10) continue;
      ++wilds;
      const auto wild = icon->GameObject().Get<FireAndIceSlotWildIcon>();
      if (wild->multiplyerAnimator->CurrentState() == "Show") numbers.insert(wild->multiplyer->Text());
    }
    tallest = std::max(tallest, wilds);
  };
  // How far a wild grows is up to the spin, so free rounds are repeated, ten at most, until one
  // has filled the reel.
  for (int i = 0; i < 10 && tallest < 3; ++i) {
    server.Switch("next FireAndIce free");
    visit->display->Spin();
    while (!visit->machine->IsFreeSpin()) visit->Step();
    EXPECT_TRUE(visit->WaitUntilReady(400));
  }
  EXPECT_EQ(tallest, 3);
  EXPECT_FALSE(numbers.empty());
  for (const auto& number : numbers)
    EXPECT_TRUE(number == "x2" || number == "x3" || number == "x5") << number;
  visit->ExpectBalance();
}

}  // namespace
}  // namespace themes::fireandice
