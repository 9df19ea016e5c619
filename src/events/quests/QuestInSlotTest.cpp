/*
 * Plays quests in real slots against a local server and compares what the slot shows with what the
 * server counts. Enter() opens a slot and starts the journey, Begin() writes a quest to the server
 * and opens the slot again with it, and Spin() orders a result and plays it. The quest that
 * Begin() returns is the one given to the game, so the tests read its progress there. Leaving for
 * the lobby is replaced by a counter.
 */
#include <sstream>

#include "SlotXChainsProcessor.h"
#include "SlotXQuest.h"
#include "app/services/Game.h"
#include "events/journey/JourneyEvent.h"
#include "slot_machine/display/BackButtonHandler.h"
#include "themes/fruitcocktail/FruitCocktailRiskGame.h"
#include "themes/rarure777/Rarure777RiskGame.h"
#include "themes/starter/StarterVisit.h"

namespace events::quests {
namespace {

using framework::JsonObject;

// A player who plays a slot for a quest of the local server's journey.
struct QuestInSlotTest : testing::Test {
  backend::Server server{{.seed = 4}};
  std::optional<themes::SlotVisit> visit;
  std::string slot;
  int ends = 0;  // how often the player was taken out of the slot

  ~QuestInSlotTest() { TakeErrorsOfOthers(); }
  void Enter(const std::string& name) {
    // The errors of the earlier visit are checked before its world is replaced below.
    if (visit) TakeErrorsOfOthers();
    slot = name;
    server.Switch("set exp 100000000");
    server.Switch("set money 10000000");
    visit.emplace(server, name);
    // Makes a choice where the bonus game of the Starter slot is found, and does nothing in other
    // slots.
    visit->play = [this] {
      const auto game = visit->game.world.Root().Find<themes::starter::StarterBonusGame>();
      if (game) game->Pick(1);
    };
    ASSERT_TRUE(visit->WaitUntilReady());
    TakeErrorsOfOthers();
    // The slot stays open when a quest ends, so a test can count the calls and go on.
    slot_machine::BackButtonHandler::OverrideGoToLobby([this] { ++ends; });
    server.Switch("set events.journey 3600");
    Ask();
  }
  // The test's server hasn't got the bundles of all features that show themselves in slots.
  void TakeErrorsOfOthers() {
    std::istringstream errors(visit->game.world.TakeErrors());
    // Each line is checked by itself. An error with another beginning fails the test that is
    // running.
    for (std::string error; std::getline(errors, error);)
      EXPECT_TRUE(error.starts_with("There is no bundle for") || error.starts_with("[PigBonusLook]"))
          << error;
  }
  std::shared_ptr<SlotXQuest> Ask() {
    auto& event = journey::TheEvent();
    bool isAnswered = false;
    event.RequestConfig([&](const auto&) { isAnswered = true; }, nullptr);
    while (!isAnswered) visit->game.world.Step(0.01);
    return std::make_shared<SlotXQuest>(event.Now().Quest());
  }
  // Whatever its kind may need is in its state.
  std::shared_ptr<SlotXQuest> Begin(const std::string& type, int64_t goal) {
    // One state serves all kinds of quests. The last chain lies at reel 9 and row 9, outside the
    // slot, to check that such a cell is passed over.
    const JsonObject state(
        R"({"figure": 5, "iconsCount": 1, "betsCount": 1, "coinsCount": 1,
            "chains": [{"position": [0, 0], "count": 4}, {"position": [0, 1], "count": 4},
                       {"position": [0, 2], "count": 4}, {"position": [1, 1], "count": 4},
                       {"position": [9, 9], "count": 4}],
            "portals": [{"position": [0, 0]}, {"position": [0, 1]}, {"position": [0, 2]}]})");
    const JsonObject record{{"id", 1},
                            {"slot", slot},
                            {"type", type},
                            {"goal", goal},
                            {"progress", 0},
                            {"finished", false},
                            {"reward", JsonObject{{"money", 77}}},
                            {"recommendedBet", 1},
                            {"icon", ""},
                            {"state", state}};
    // The order matters: the server gets the quest, the client reads it from there, and the game
    // knows it before the slot opens.
    server.Switch("set running.journey.quests.1 " + record.ToString());
    const auto quest = Ask();
    app::Game::SetupQuest(quest);
    visit->Open();
    EXPECT_TRUE(visit->WaitUntilReady());
    TakeErrorsOfOthers();
    return quest;
  }
  void Spin(const std::string& wish) {
    // The wish has to be with the server before the spin asks for its result.
    server.Switch("next " + slot + " " + wish);
    visit->display->Spin();
    visit->game.world.Step(0.1);
    EXPECT_TRUE(visit->WaitUntilReady(400));
  }
};

// Each kind has the goal 1 and a wish that brings it forward, such as a win for coins or a free
// spin for coins in free spins.
TEST_F(QuestInSlotTest, EachKindEndsAndTakesThePlayerBack) {
  Enter("Starter");
  const struct {
    const char *type, *wish;
  } cases[] = {{"make_n_spins", "lose"},
               {"make_n_spins_for_free", "lose"},
               {"make_n_spins_on_max_bet", "lose"},
               {"make_n_bets", "lose"},
               {"win_n_coins", "win"},
               {"win_n_coins_for_m_spins", "win"},
               {"win_n_coins_for_2_spins", "win"},
               {"win_n_coins_for_spin", "win"},
               {"win_n_coins_in_freespins", "free"},
               {"win_n_coins_in_bonus_game", "choice"},
               {"get_win_in_n_bets_m_times", "win"},
               {"get_win_in_n_bets_m_times_for_c_spins", "win"},
               {"get_icon_n_times", "lose"},
               {"get_icon_n_times_for_m_spins", "lose"},
               {"get_icon_n_times_in_sequence", "lose"},
               {"get_icon_n_times_m_quantity", "lose"},
               {"get_5_of_a_kind_n_times", "win 15"},
               {"get_into_portals_n_times", "win"},
               {"break_n_chains", "win"},
               {"break_n_chains_for_m_bets", "win"}};
  for (const auto& [type, wish] : cases) {
    SCOPED_TRACE(type);
    // The counter runs on through all the kinds, so each round compares with its own beginning.
    const int endsBefore = ends;
    const auto quest = Begin(type, 1);
    const int64_t money = visit->BackendsMoney();
    // The limit lets a quest that never finishes fail here instead of spinning forever.
    for (int spins = 0; !quest->IsFinished() && spins < 50; ++spins) Spin(wish);
    EXPECT_TRUE(quest->IsFinished());
    EXPECT_EQ(quest->Part(), 1);
    // The player is taken out some time after the last spin, not with it.
    visit->game.world.Pass(4);
    EXPECT_EQ(ends, endsBefore + 1);
    visit->ExpectBalance();
    // The spins lose, so the reward of 77 is all that changes the money where the bet is free.
    if (std::string(type) == "make_n_spins_for_free") EXPECT_EQ(visit->BackendsMoney(), money + 77);
    // Here one lost spin was paid with 10, which leaves 77 - 10 = 67 more than before.
    if (std::string(type) == "make_n_spins") EXPECT_EQ(visit->BackendsMoney(), money + 77 - 10);
    // The next round writes the first quest again, so the journey has to stand at its level once
    // more.
    server.Switch("set running.journey.level 1");
  }
}

// Respins and cascades win several times in one spin.
TEST_F(QuestInSlotTest, ChainsLookAsTheServerCountsThem) {
  for (const std::string name : {"Starter", "Gnomes"}) {
    SCOPED_TRACE(name);
    Enter(name);
    // The goal is out of reach for 12 spins, so the quest doesn't end while the chains are
    // compared.
    const auto quest = Begin("break_n_chains", 1000);
    for (int spins = 0; spins < 12; ++spins) {
      // Spins 0, 3, 6 and 9 are respins, the others plain wins.
      Spin(spins % 3 == 0 ? "respin" : "win");
      visit->game.world.Pass(0.5);
      // Several chains may have the same count, and the order in which items are found doesn't
      // matter, so both sides are compared as multisets.
      std::multiset<int> shown, counted;
      for (const auto& chain : visit->game.world.Root().FindAll<SlotXChainsItem>())
        shown.insert(chain->Count());
      for (const SlotXChain& chain : quest->Now().state.chains)
        if (chain.position.reelNumber < 9) counted.insert(chain.count);
      EXPECT_EQ(shown, counted);
    }
    // Without this the test would also pass if no chain were ever hit.
    EXPECT_GT(quest->Now().progress, 3);
  }
}

TEST_F(QuestInSlotTest, NoRiskIsOfferedForTheWinThatEndsAQuest) {
  Enter("Rarure777");
  // The goal can't be reached by the first win, which shows that the risk is offered as long as
  // the quest goes on.
  Begin("win_n_coins", 1'000'000'000);
  const auto card = [this] { return visit->game.world.Root().Find<themes::rarure777::Rarure777RiskGame>(); };
  Spin("win");
  EXPECT_TRUE(card()->IsOpen());
  // Just the server is told of the lower goal. The test doesn't ask for the quest again, so the
  // next win has to end it by what the spin brings.
  server.Switch("set running.journey.quests.1.goal 1");
  Spin("win");
  EXPECT_FALSE(card()->IsOpen());
  visit->game.world.Pass(4);
  EXPECT_EQ(ends, 1);

  Enter("FruitCocktail");
  // This slot offers its risk by a button, so the button is looked at instead of a window. It is
  // looked up anew for each check.
  const auto button = [this] {
    return visit->game.world.Root()
        .Find<themes::fruitcocktail::FruitCocktailRiskGameSpinParser>()
        ->riskButton;
  };
  Begin("win_n_coins", 1'000'000'000);
  Spin("win");
  EXPECT_TRUE(button()->IsActive());
  server.Switch("set running.journey.quests.1.goal 1");
  Spin("win");
  EXPECT_FALSE(button()->IsActive());
  visit->game.world.Pass(4);
  // The second end adds to that of the first slot, as both belong to one test.
  EXPECT_EQ(ends, 2);
}

TEST_F(QuestInSlotTest, ALostQuestBeginsAnew) {
  Enter("Starter");
  const auto quest = Begin("make_n_spins", 10);
  Spin("lose");
  EXPECT_EQ(quest->Now().progress, 1);
  // The text after the wish adds a notification to the reply: the quest has failed and starts
  // again with a goal of 12 and no progress.
  Spin(R"(lose {"notifications":[{"type":"questFailed","questProgress":{"goal":12,"progress":[0]}}]})");
  EXPECT_EQ(quest->Now().progress, 0);
  EXPECT_EQ(quest->Now().goal, 12);
  // A failed quest doesn't take the player out of the slot.
  EXPECT_EQ(ends, 0);
}

// They come after each absence, and the player may spin meanwhile.
TEST_F(QuestInSlotTest, NewRulesLeaveAloneABetThatWasTheHighest) {
  Enter("Starter");
  Begin("make_n_spins_on_max_bet", 5);
  auto& machine = *visit->machine;
  // The quest has put the slot on its highest bet. The test then lowers it, as a player may do.
  EXPECT_TRUE(machine.IsMaxBet());
  machine.SetCurrentBetForLine(1);
  machine.CheckConfiguration();
  visit->game.world.Pass(1);
  // The rules are read again with the quest still running, and the lower bet has to remain.
  EXPECT_EQ(machine.CurrentBetForLine(), 1);
}

// It opens a higher bet, which the slot offers from its next rules on.
TEST_F(QuestInSlotTest, SpinsAtTheHighestBetGoOnToCountAfterANewLevel) {
  Enter("Starter");
  // Replaces the large amount that Enter() has set, and comes before Begin() opens the slot again,
  // so that the slot starts with the bets of this level.
  server.Switch("set exp 40800");
  const auto quest = Begin("make_n_spins_on_max_bet", 5);
  auto& machine = *visit->machine;
  const int bet = machine.CurrentBetForLine();
  for (int spins = 1; spins <= 3; ++spins) {
    Spin("lose");
    // Each of the three spins counts, although the bet stays as it was.
    EXPECT_EQ(quest->Now().progress, spins);
  }
  // A new level by itself changes nothing in the slot; the bet rises after the rules have been
  // read again.
  EXPECT_EQ(machine.CurrentBetForLine(), bet);
  machine.CheckConfiguration();
  visit->game.world.Pass(1);
  // The bet was the highest before, so it follows the new highest one, unlike the lowered bet in
  // the test above.
  EXPECT_GT(machine.CurrentBetForLine(), bet);
  EXPECT_TRUE(machine.IsMaxBet());
  Spin("lose");
  // The three earlier spins are kept, and the one at the higher bet is added to them.
  EXPECT_EQ(quest->Now().progress, 4);
}

}  // namespace
}  // namespace events::quests
