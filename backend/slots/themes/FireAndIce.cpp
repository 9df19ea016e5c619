#include <algorithm>
#include <iterator>
#include <utility>

#include "../../Game.h"
#include "../Feature.h"
#include "../Theme.h"

namespace backend {

namespace {

// One machine, two worlds. Fire counts its lines from the left, ice from the right, and who plays both pays
// for both. Free spins belong to one of them: in fire wilds fill their reels and multiply, in ice they stay.
//
// The state's "home" is what the player has chosen, "direct" what plays now, and "frozen" has the wilds of
// ice.
class FireAndIce : public Theme {
 public:
  int64_t CostOf(const Turn& turn) const override { return turn.TotalBet() * (Asked(turn) == both ? 2 : 1); }

  Slot::Spin Play(Turn& turn, bool free) const override {
    Json& state = turn.state;
    if (!free) {
      state["home"] = state["direct"] = Asked(turn);
      state.Remove("frozen");
    }
    Stop stop = turn.slot.Play(turn.call.game.random, free).front();
    const std::string side = state["direct"].Text();
    if (!free) {
      Evaluate(turn.slot, stop, side);
    } else if (side == fire) {
      Grow(turn, stop);
    } else {
      Mirror(stop);
      Freeze(turn, stop);
    }
    if (free && state["freeSpinsLeft"].Integer() == 1) {
      stop.extra["direct"] = state["home"];
      state["direct"] = state["home"];
    }
    return {std::move(stop)};
  }

  void OnSpin(Turn& turn, Round& round) const override {
    Stop& stop = round.spin.front();
    if (!stop.bonusGame) return;
    const std::string& side = std::as_const(turn.state)["direct"].Text();
    if (side == both) {
      round.choices[GameKey()] = turn.state["bonusGame"] = Json::Object{{"picksLeft", 1}};
    } else {
      const Outcome game = TurnWheel(turn, side);
      stop.extra["fireAndIce.bonusGame"] = game.description;
      stop.freeSpins += game.freeSpins;
    }
  }

  void OnOpen(Turn& turn, Json& configuration, Json& savedState) const override {
    const Json& state = std::as_const(turn.state);
    const auto& strips = turn.slot.freeStrips;
    Json& extra = configuration["extra"];
    // Fire finds its strips under "right", and ice under "left".
    extra["reels"] = Json::Object{{"right", strips}, {"left", std::vector(strips.rbegin(), strips.rend())}};
    for (const auto* side : {fire, ice}) {
      std::vector<int> spins;
      for (const Sector& sector : WheelOf(side))
        if (sector.isFreeSpins) spins.push_back(sector.amount);
      extra["bonus_game"][side] =
          Json::Object{{"from", std::ranges::min(spins)}, {"to", std::ranges::max(spins)}};
    }
    const bool isFree = state["freeSpinsLeft"].Integer() > 0;
    savedState["extra"]["direct"] = state[isFree ? "direct" : "home"];
    if (isFree && !state["frozen"].Items().empty()) savedState["extra"][freezeKey] = state["frozen"];
    if (!state["bonusGame"].IsNull()) savedState["choices"][GameKey()] = state["bonusGame"];
  }

  // The player of both worlds takes one of the two wheels.
  Json::Object Choose(Turn& turn, const std::string& key, int64_t value) const override {
    if (std::as_const(turn.state)["bonusGame"].IsNull() || key != fire || value < 0 || value > 1)
      throw CommandError(WrongRequest, "Nothing to choose");
    const char* side = value == 1 ? fire : ice;
    const Outcome game = TurnWheel(turn, side);
    turn.state.Remove("bonusGame");
    turn.state["direct"] = side;
    turn.state["freeSpinsLeft"] += game.freeSpins;
    turn.call.player.Pay(game.description["reward"].Integer());
    return {{"freeSpinsEarned", game.freeSpins},
            {"extra", Json::Object{{"bonusGame", game.description}}},
            {"notifications", Json::Array()}};
  }

  void PlayGame(Turn& turn) const override {
    if (!std::as_const(turn.state)["bonusGame"].IsNull()) Choose(turn, fire, Draw(turn.call.game.random, 2));
  }

 private:
  static constexpr auto both = "both", fire = "left", ice = "right", freezeKey = "transformation.freeze";

  struct Sector {
    bool isFreeSpins;
    int amount;  // of them, or of total bets
  };
  using Wheel = std::vector<Sector>;
  static const Wheel& WheelOf(std::string_view side) {
    static const Wheel ofFire{{false, 4}, {true, 5},   {false, 2}, {false, 10}, {true, 7},
                              {false, 3}, {false, 20}, {true, 10}, {false, 5},  {false, 1}};
    static const Wheel ofIce{{false, 5}, {true, 6},   {false, 3}, {false, 8}, {true, 8},
                             {false, 4}, {false, 12}, {true, 12}, {false, 6}, {false, 2}};
    return side == fire ? ofFire : ofIce;
  }

  // What a paid spin's request says, and else what the player had before.
  static std::string Asked(const Turn& turn) {
    const Json& asked = turn.call.arguments["extra"]["direct"];
    const std::string& side = asked.IsNull() ? std::as_const(turn.state)["home"].Text() : asked.Text();
    if (side.empty()) return both;
    if (side != both && side != fire && side != ice) throw CommandError(WrongRequest, "No such side");
    return side;
  }

  struct Outcome {
    Json description;
    int freeSpins = 0;
  };
  static Outcome TurnWheel(Turn& turn, std::string_view side) {
    const Wheel& wheel = WheelOf(side);
    std::vector<int> steps;
    int64_t bets = 0;
    int freeSpins = 0;
    // Half the lines are played in free spins, so who pays for all of them turns once more.
    const bool paysForBoth = std::as_const(turn.state)["home"] == both;
    for (int i = 0; i < (paysForBoth ? 3 : 2); ++i) {
      steps.push_back(Draw(turn.call.game.random, wheel.size()));
      const Sector& sector = wheel[size_t(steps.back())];
      if (sector.isFreeSpins)
        freeSpins += sector.amount;
      else
        bets += sector.amount;
    }
    Json::Array couldBe;
    for (const Sector& sector : wheel)
      couldBe.push_back(
          Json::Object{{"type", sector.isFreeSpins ? "freeSpins" : "coins"}, {"amount", sector.amount}});
    const int64_t bet = turn.TotalBet() * (paysForBoth ? 2 : 1);
    return {Json::Object{{"steps", steps}, {"couldBe", couldBe}, {"reward", bets * bet}}, freeSpins};
  }

  static void Mirror(Stop& stop) {
    std::ranges::reverse(stop.offsets);
    std::ranges::reverse(stop.icons);
  }

  // What counts from the right is what the mirrored reels win from the left.
  static void Evaluate(const Slot& slot, Stop& stop, std::string_view side) {
    Stop mirrored = stop;
    Mirror(mirrored);
    slot.Evaluate(mirrored);
    slot.Evaluate(stop);
    if (side == fire) return;
    if (side == ice) {
      stop.lines.clear();
      stop.reward = 0;
    }
    stop.reward += mirrored.reward;
    for (const auto& line : mirrored.lines) {
      const auto& rows = slot.lines[size_t(line.id)];
      const auto same = std::ranges::find(slot.lines, std::vector(rows.rbegin(), rows.rend()));
      stop.lines.push_back({int(same - slot.lines.begin()), line.matches, line.reward, false});
    }
  }

  // A wild fills its reel and multiplies the lines that go through it. Several add up.
  static void Grow(Turn& turn, Stop& stop) {
    constexpr int multipliers[] = {2, 2, 2, 2, 2, 2, 3, 3, 3, 5};
    std::vector<int> reels, ofReels(stop.icons.size(), 0);
    Json::Array wilds;
    Stop grown = stop;
    for (int reel = 0; reel < std::ssize(stop.icons); ++reel) {
      auto& icons = grown.icons[size_t(reel)];
      if (!std::ranges::count(icons, turn.slot.wild)) continue;
      std::ranges::fill(icons, turn.slot.wild);
      const int multiplier = DrawFrom(turn.call.game.random, multipliers);
      ofReels[size_t(reel)] = multiplier;
      reels.push_back(reel);
      wilds.push_back(Json::Array{reel, 1, multiplier});
    }
    if (reels.empty()) return;
    turn.slot.Evaluate(grown);
    stop.reward = 0;
    for (auto& line : grown.lines) {
      int sum = 0;
      for (int reel = 0; reel < line.matches; ++reel) sum += ofReels[size_t(reel)];
      line.reward *= std::max(1, sum);
      stop.reward += line.reward;
    }
    stop.lines = std::move(grown.lines);
    stop.extra["reels"] = reels;
    stop.extra["wilds"] = std::move(wilds);
  }

  // A wild stays until the free spins end.
  static void Freeze(Turn& turn, Stop& stop) {
    const auto frozen = ReadCells(std::as_const(turn.state)["frozen"]);
    SetIcons(stop, frozen, turn.slot.wild);
    Evaluate(turn.slot, stop, ice);
    const auto all = FindIcon(stop, turn.slot.wild);
    const auto landed = Without(all, frozen);
    if (!landed.empty()) stop.extra[freezeKey] = WriteCells(landed);
    turn.state["frozen"] = WriteCells(all);
  }
};

}  // namespace

static const Theme::Registration<FireAndIce> registration("fireandice");

}  // namespace backend
