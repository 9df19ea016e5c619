/*
 * Plays the game for two weeks as a player who never buys anything, and checks that free coins are
 * worth having but don't replace betting. The Saver sends commands straight to their answers
 * through Ask, which moves its player into the call and back and books the coins gained by source.
 * Each visit first collects gifts and then plays slots, while a clock of its own moves on with
 * every spin. The tests then compare the gifts with the bets, and see whether newcomers can go on
 * spinning. They run for each of three projects.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <sstream>

#include "Game.h"
#include "Shop.h"
#include "commands/TreasureHunt.h"
#include "slots/Theme.h"

namespace backend {
namespace {

// Never pays, comes three times a day and takes all that is free, by the commands that the game would send.
// What another game has, this one refuses.
class Saver {
  // A multiple of the calendar's 14 days, so that today in PlayFortnight is also the day of the
  // calendar: the garden, for one, opens when today is 4.
  static constexpr Moment firstDay = 14 * 1400 * day;  // of the events' calendar

 public:
  Saver(Project project, int level, uint64_t seed)
      : _game({.firstCoins = 1000, .seed = seed, .hasCalendar = true, .project = project}),
        _player(_game.CreatePlayer("device")) {
    // The level has to be set before UsualBet is asked, which reads it from the player. A player
    // above level 1 starts with the price of 100 usual spins; a newcomer gets what the game itself
    // gives.
    _player.Set("level", std::to_string(level));
    if (level > 1)
      _player.Set("money", std::to_string(100 * UsualBet()));
    else
      Ask("user.applyInitialMoney");
  }

  void PlayFortnight() {
    for (int today = 0; today < 14; ++today)
      for (const Moment clock : {8 * hour, 13 * hour, 20 * hour}) {
        // Set from the calendar and not added to, so the time spent in one visit doesn't shift the
        // next.
        _now = firstDay + today * day + clock;
        TakeGifts();
        PlayFor(7 * 60);
      }
  }
  // False when the coins don't last for so many spins.
  bool CanMake(int spins) {
    // Counts paid spins only, since Spin plays the free ones that follow within the same call.
    // When a quest is over, the rest of the count goes on in another.
    while (spins > 0) {
      const Json quest = ChooseQuest();
      EnterSlot(quest);
      for (; spins > 0 && !IsOver(quest); --spins)
        if (!Spin(quest)) return false;
    }
    return true;
  }

  int64_t Money() const { return _player.Money(); }
  int64_t bets = 0;
  std::map<std::string, int64_t> gifts;  // by the command that has brought them

  int64_t AllGifts() const {
    int64_t sum = 0;
    for (const auto& [source, coins] : gifts) sum += coins;
    return sum;
  }
  std::string Report() const {
    // Needs something to have been bet, because the shares are divided by bets.
    std::ostringstream report;
    report << "Level " << _player.Level() << ", " << Money() << " coins, " << bets << " bet, gifts "
           << 100 * AllGifts() / bets << " % of it\n";
    for (const auto& [source, coins] : gifts)
      if (coins > 0)
        report << "  " << source << " " << coins << " " << 100.0 * double(coins) / double(bets) << " %\n";
    return report.str();
  }

 private:
  int64_t UsualBet() const { return UsualBetAt(_player.Level()); }

  // Nothing when it is refused. A server would forget what the command has changed by then; those that are
  // asked here have changed nothing.
  Json Ask(const std::string& command, const Json& arguments = Json::Object()) {
    const auto* const known = Commands::Find(command, _game.project);
    if (!known) return {};
    // Read before the player moves into the call; until it is moved back, _player holds nothing to
    // rely on.
    const int64_t before = Money();
    Call call{.game = _game, .arguments = arguments, .time = "", .now = _now, .player = std::move(_player)};
    Json answer;
    try {
      answer = known->answer(call);
    } catch (const CommandError&) {
    }
    // The player comes back after a refusal too, or the next command would work on an empty
    // record.
    _player = std::move(call.player);
    // The source is the command without its last part, so x_slots.dailyMission.claim counts for
    // x_slots.dailyMission. A command that costs coins lowers its source. What slots pay is no
    // gift; CountGifts picks the levels and quests out of their replies.
    if (!command.starts_with("slot.")) gifts[command.substr(0, command.rfind('.'))] += Money() - before;
    return answer;
  }
  void AskUntilRefused(const std::string& command, const Json& arguments = Json::Object()) {
    // The limit of 100 ends the loop even for a command that is never refused.
    for (int i = 0; i < 100 && !Ask(command, arguments).IsNull(); ++i) {
    }
  }

  // --- In the slots

  // Where a game has no quests, any slot will do.
  Json ChooseQuest() {
    Json::Array quests = Ask("x_slots.map")["quests"].Items();
    if (const Json open = Ask("eventOpenSlot.configuration")["config"]["quest"]; !open.IsNull())
      quests.push_back(open);
    for (const Json& slot : Ask("y_slots.slots")["slots"].Items())
      if (!slot["quest"].IsNull()) quests.push_back(slot["quest"]);
    // From here on, a source is used only while the list is empty, so at most one of its quests
    // gets in. A mission passes on its slot alone and, having no id, is left after 20 spins like
    // the Starter slot.
    for (const Json& quest : Ask("eventQuest.configuration")["configuration"]["quests"].Items())
      if (!quest["finished"].Truth() && quests.empty()) quests.push_back(quest);
    for (const Json& mission : Ask("mission.configuration")["missions"].Items())
      if (!mission["isFinished"].Truth() && quests.empty())
        quests.push_back(Json::Object{{"slot", mission["slot"]}});
    if (quests.empty()) quests.push_back(Json::Object{{"slot", "Starter"}});
    return DrawFrom(_game.random, quests);
  }
  // A quest with an id lasts until a reply says it is finished; anything else lasts for 20 spins,
  // free ones included.
  bool IsOver(const Json& quest) const { return _isQuestOver || (quest["id"].IsNull() && _spins >= 20); }

  void EnterSlot(const Json& quest) {
    _isQuestOver = false;
    _spins = 0;
    // Every slot.spin sends this token, so a slot must be entered before Spin is called.
    _token = Ask(
        "slot.configuration",
        Json::Object{{"slot", quest["slot"]}, {"quest_id", quest["id"]}, {"initialRequest", true}})["token"];
  }

  // The usual one, unless the quest counts no other. Whoever has lost their coins bets less.
  int64_t BetIn(const Slot& slot, const Json& quest) const {
    const auto lines = int64_t(slot.lines.size());
    const std::string& type = quest["type"].Text();
    const bool isBound = type.ends_with("_bet") || type.ends_with("_for_free") || type.starts_with("get_win");
    if (isBound && quest["recommendedBet"].Integer() * lines <= Money())
      return quest["recommendedBet"].Integer();
    // Starts from the lowest bet and ends at the last one that costs no more than the usual total
    // and can be paid 50 times. With 20 lines, a usual total of 2000 and 60000 coins, 100 a line
    // would need 100000, so a bet of 50, needing 50000, is taken.
    int64_t bet = slot.BetsAt(_player.Level()).front();
    for (const int each : slot.BetsAt(_player.Level()))
      if (each * lines <= UsualBet() && each * lines * 50 <= Money()) bet = each;
    return bet;
  }

  // One for which the player pays, with all that it wins. False when they can't.
  bool Spin(const Json& quest) {
    const Slot& slot = _game.GetSlot(quest["slot"].Text());
    Json::Object arguments{{"slot", slot.name},
                           {"token", _token},
                           {"quest_id", quest["id"]},
                           {"bet", BetIn(slot, quest)},
                           {"choose_bet", true}};
    const int64_t cost = arguments["bet"].Integer() * int64_t(slot.lines.size());
    bool isFree = false;
    // The first round is paid, and the loop goes on for as long as free spins are left, at the
    // same bet.
    do {
      const Json reply = Ask("slot.spin", arguments);
      if (reply.IsNull()) return false;
      // A paid spin takes 4 seconds and a free one 2. Only the paid one adds its cost: to the
      // bets, or to the gifts where the quest pays for the spins.
      _now += isFree ? 2 : 4;
      (quest["type"] == "make_n_spins_for_free" ? gifts["free spins"] : bets) += isFree ? 0 : cost;
      ++_spins;
      CountGifts(reply);
      for (const auto& [key, offer] : reply["choices"].Members()) {
        arguments["key"] = key;
        arguments["value"] = 0;
        // Each offer is answered with 0 until it is refused, except risk, which is left alone so
        // that winnings aren't gambled.
        if (key != "risk") AskUntilRefused("slot.choose", arguments);
      }
      Call call{.game = _game, .arguments = arguments, .time = "", .now = _now, .player = std::move(_player)};
      Turn turn{call, slot, call.player.record["slots"][slot.name]};
      Theme::Find(slot.theme).PlayGame(turn);
      // The turn refers to the record inside the call, so it must be asked before the player is
      // moved out.
      isFree = turn.HasFreeSpins();
      _player = std::move(call.player);
    } while (isFree);
    return true;
  }
  void CountGifts(const Json& reply) {
    for (const Json& news : reply["notifications"].Items())
      if (news["type"] == "levelUp") gifts["levels"] += news["reward"].Integer();
    // Several replies may call the same quest finished; its reward is counted once, until
    // EnterSlot begins another.
    if (!reply["questProgress"]["finished"].Truth() || _isQuestOver) return;
    gifts["quests"] += reply["questProgress"]["reward"]["money"].Integer();
    _isQuestOver = true;
  }

  void PlayFor(Moment seconds) {
    // The extra 10 seconds for each slot also bring the loop to its end when no spin can be paid.
    // Without free spins, 20 paid ones take 90 seconds in all, so a visit of 420 holds four such
    // slots and 15 spins in a fifth.
    for (const Moment end = _now + seconds; _now < end; _now += 10) {
      const Json quest = ChooseQuest();
      EnterSlot(quest);
      while (_now < end && !IsOver(quest) && Spin(quest))
        if (_spins % 20 == 0) FollowTasks();
      FollowTasks();
    }
  }

  // --- Beside them

  void FollowTasks() {
    // Claims are sent without a look at what is finished, since Ask turns a refusal into an empty
    // reply.
    for (const int id : {1, 2, 3, 0}) Ask("mission.claim", Json::Object{{"id", id}});
    Ask("x_slots.dailyMission.claim");
    for (const char* const command : {"claimReward", "configuration", "startQuest"})
      Ask(std::string("eventChallenge.") + command);
    Ask("eventChallengePaid.claimReward");
    Ask("eventChallengePaid.startQuest");
    Ask("eventQuest.claimReward");
    for (const Json& task : Ask("y_slots.task.all")["tasks"].Items())
      Ask("y_slots.task.award", Json::Object{{"id", task["id"]}});
  }

  void TakeGifts() {
    FollowTasks();
    // The list serves all the projects: a command that one of them doesn't know gives an empty
    // reply and is passed over.
    for (const char* const command :
         {"event.configuration", "eventPlant.config", "eventTreasureHunt.config", "eventScratch.config",
          "eventPrizeTime.config", "eventGiveaway.claimReward", "hourlyBonus.claim", "fortuneWheel.spin",
          "community.join", "calendar.config", "collection.unpackAll", "x2Exp.claim", "x3Exp.claim",
          "x4Exp.claim", "user.profile", "adminBonus.configuration", "adminBonus.claim"})
      Ask(command);
    for (const char* const collection : {"ships", "sweets", "gems"})
      Ask("collection.claim", Json::Object{{"collection", collection}});
    for (const Json& achievement : Ask("achievement.configuration")["achievements"].Items())
      if (achievement["isFinished"].Truth() && !achievement["isClaimed"].Truth())
        Ask("achievement.claim", Json::Object{{"id", achievement["id"]}});
    AskUntilRefused("eventEndlessSale.claimReward");
    WatchVideos();
    TurnWheel();
    PlayOnIce();
    TendGarden();
    Dig();
    Scratch();
    PickCards();
    LookAround();
  }

  // As many as there are. The largest reward is taken at once, as the game does.
  void WatchVideos() {
    constexpr int64_t most = 30;
    constexpr Moment length = 7;
    for (int i = 0; i < 100; ++i) {
      const Json id = Ask("ad.track", Json::Object{{"start", 1}, {"source", "bank"}})["id"];
      if (id.IsNull()) return;
      // The clock moves on by the length of a video between its start and its end. The reward is
      // claimed only once 30 shows are unused, so 29 are still left to grow.
      _now += length;
      const Json ads = Ask("ad.track", Json::Object{{"complete", 1}, {"id", id}})["config"];
      if (ads["unusedShow"].Integer() >= most) Ask("ad.claimReward");
    }
  }

  void TurnWheel() {
    // All upgrades come before the spin, so that it turns the wheel at its best.
    for (const int color : {3, 1, 2, 0})
      AskUntilRefused("x_slots.fortuneWheel.upgrade", Json::Object{{"color", color}});
    Ask("x_slots.fortuneWheel.spin");
  }

  void PlayOnIce() {
    Ask("event.collectSpin");
    AskUntilRefused("event.spin", Json::Object{{"multiplier", 1}});
    AskUntilRefused("event.rollDie");
  }

  void TendGarden() {
    Ask("eventPlant.getCoins");
    // A copy from before the boxes are opened, so its counts stay put while the loop goes through
    // them. Empty when the event isn't on.
    const Json before = Ask("eventPlant.config")["config"];
    if (before.IsNull()) return;
    for (const Json& box : before["boxes"].Items())
      for (int64_t i = 0; i < box["cnt"].Integer(); ++i)
        Ask("eventPlant.openBox", Json::Object{{"type", box["type"]}});
    // Goes upwards, so that plants gained at one level can be used at the next.
    for (int level = 1; level < 10; ++level)
      AskUntilRefused("eventPlant.upgradePlant", Json::Object{{"level", level}, {"fromField", 0}});
    // Goes downwards, so the highest plants get places first. The fields are asked for again at
    // each level, to see what the last one has moved.
    for (int level = 10; level > 0; --level)
      for (const Json& cell : Ask("eventPlant.config")["config"]["fields"].Items())
        if (cell["lvl"].Integer() < level)
          Ask("eventPlant.movePlant",
              Json::Object{{"level", level}, {"fromField", 0}, {"toField", cell["f"]}});
    Ask("eventPlant.trackTutor");
  }

  void Dig() {
    // Walks a field of 5 by 5 row by row until the spades run out: cell 7 is column 2 of row 1.
    for (int cell = 0; cell < 25 && hunt::spade.CountOf(_player) > 0; ++cell)
      Ask("eventTreasureHunt.makeStep", Json::Object{{"col", cell % 5}, {"row", cell / 5}});
    Ask("eventTreasureHunt.chest");
    Ask("eventTreasureHunt.claimReward");
    for (const int game : {100, 101, 102}) {
      if (Ask("miniGames.miniGameConfig", Json::Object{{"id", game}}).IsNull()) continue;
      for (int step = 0; step < 3; ++step)
        Ask("miniGames.makeStep", Json::Object{{"id", game}, {"data", Json::Object{{"item_id", step}}}});
    }
  }

  void Scratch() {
    // There is no limit on tries here: the loop relies on buy being refused in the end. Each
    // ticket is scratched in full and claimed before the next is bought.
    for (const char* const type : {"royal", "gold", "silver"})
      while (!Ask("eventScratch.buy", Json::Object{{"type", type}}).IsNull()) {
        for (int place = 0; place < 3; ++place)
          Ask("eventScratch.chooseItem", Json::Object{{"position", place}});
        Ask("eventScratch.chooseMultiplier", Json::Object{{"position", 0}});
        Ask("eventScratch.claimScratches");
      }
    Ask("eventScratch.claimBoxes");
  }

  void PickCards() {
    for (int level = 0; level < 5; ++level) Ask("eventPrizeTime.chooseItem", Json::Object{{"id", 1}});
    Ask("eventPrizeTime.claimReward");
  }

  // What only the siblings have.
  void LookAround() {
    for (const Json& booster : Ask("questXp.config")["config"]["active"].Items())
      Ask("questXp.window", Json::Object{{"id", booster["id"]}});
    for (const int id : {1, 2, 3, 4})
      AskUntilRefused("y_slots.collection.collect", Json::Object{{"lvl", 1}, {"id", id}});
    for (const int id : {90, 91})
      AskUntilRefused("y_slots.collection.collect", Json::Object{{"lvl", 2}, {"id", id}});
    for (const int id : {2, 3}) Ask("y_slots.open", Json::Object{{"id", id}});
    for (int fortune = 0; fortune < 3; ++fortune) Ask("y_slots.zoltan.tell_a_fortune");
  }

  // Declared before _player, because the game has to exist when the constructor asks it for the
  // player.
  Game _game;
  Player _player;
  Moment _now = firstDay;
  Json _token;
  int _spins = 0;
  bool _isQuestOver = false;
};

struct EconomyTest : testing::TestWithParam<Project> {};

TEST_P(EconomyTest, WhoNeverPaysHasSomethingToPlayFor) {
  const int64_t largestPack = Products::Get("coins_6").card.at("coins").Integer();
  for (const int level : {20, 40}) {
    Saver saver(GetParam(), level, 1);
    saver.PlayFortnight();
    const int64_t gifts = saver.AllGifts();
    // For 9000 coins bet, the gifts must come to between 901 and 5999. If they are 3000, each
    // source must stay below 1000, so that none carries the economy alone.
    EXPECT_GT(gifts, saver.bets / 10) << saver.Report();
    EXPECT_LT(gifts, saver.bets * 2 / 3) << saver.Report();
    for (const auto& [source, coins] : saver.gifts) EXPECT_LT(coins, gifts / 3) << source;
    EXPECT_LT(saver.Money(), largestPack);
  }
}

TEST_P(EconomyTest, NewcomersDontGoBroke) {
  // Ten seeds, so that one lucky run can't pass the test. CanMake never collects gifts between
  // spins: the first coins and what the slots bring must last for 300 paid spins.
  for (uint64_t seed = 0; seed < 10; ++seed)
    EXPECT_TRUE(Saver(GetParam(), 1, seed).CanMake(300)) << "the one with seed " << seed;
}

INSTANTIATE_TEST_SUITE_P(OfEachGame, EconomyTest,
                         testing::Values(Project::Velmora, Project::Cobbleton, Project::Duskwater),
                         [](const auto& project) { return std::string(NameOf(project.param)); });

}  // namespace
}  // namespace backend
