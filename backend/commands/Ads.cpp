#include <algorithm>
#include <fstream>
#include <iterator>
#include <sstream>
#include <utility>

#include "../Game.h"
#include "../Paths.h"
#include "../Rewards.h"
#include "Duel.h"

namespace backend {

// Videos lead up a ladder of rewards, which begins anew once one was taken. Its sums are counted by the scale
// that the player had at its first video, so that it pays what it has shown.
//
// The player's record["ads"] holds how many videos they have watched since the last reward ("unusedShow"),
// the ladder's "scale", how many videos have counted for ladders ("counted") on which "day", the "views" that
// were begun, each with its "source" and its beginning ("at"), the "last" of them, until when the last one
// that counted took at least ("watchedUntil"), and what the last "offer" over a slot pays.
// A tester may set "rewarded" and "interstitial", the lists of who has ads, with commas between them.

namespace {

struct Point {
  int64_t show;   // so many videos
  int64_t money;  // by the scale
};

}  // namespace

constexpr Point points[] = {{1, 20}, {5, 120}, {10, 300}, {20, 700}, {30, 1200}};
constexpr int64_t leastScale = 10;
constexpr int64_t videosOfDay = 30;
constexpr int64_t smallestBets = 5;  // a player with fewer left is offered a video in the slot

// The phone's networks know by a placement's name whether they have an ad for it.
static Json ListProviders(const Player& player, const char* kind, const Json::Array& onPhones) {
  const std::string& asked = player.record["ads"][kind].Text();
  if (asked.empty()) {
    const std::string& os = player.record["os"].Text();
    return os == "Android" || os == "IPhone" ? Json(onPhones) : Json(Json::Array{"editor"});
  }
  Json::Array providers;
  std::istringstream names(asked);
  for (std::string name; std::getline(names, name, ',');) providers.push_back(name);
  return providers;
}

static int64_t ScaleOfLadder(Player& player) {
  const Json& ads = std::as_const(player.record)["ads"];
  const int64_t scale = ads["scale"].Integer(std::max(leastScale, player.Scale()));
  if (ads["unusedShow"].Integer() > 0) player.record["ads"]["scale"] = scale;
  return scale;
}

static int64_t CountedToday(const Call& call) {
  const Json& ads = call.player.record["ads"];
  return ads["day"] == call.now / day ? ads["counted"].Integer() : 0;
}

static Json::Object Describe(Call& call) {
  const int64_t scale = ScaleOfLadder(call.player);
  Json::Array ladder;
  for (const Point& point : points)
    ladder.push_back(Json::Object{{"show", point.show}, {"money", point.money * scale}});
  Json rewarded =
      ListProviders(call.player, "rewarded",
                    {"AdMob:nofill-1", "AdMob:ok-2", "bken/videos/fair.mp4", "bkru/videos/fair.mp4"});
  if (CountedToday(call) >= videosOfDay) rewarded = Json::Array();
  const Json& ads = std::as_const(call.player.record)["ads"];
  return {{"id", ads["last"].Text()},
          {"config", Json::Object{{"unusedShow", ads["unusedShow"].Integer()},
                                  {"numberMinBet", smallestBets},
                                  {"points", ladder},
                                  {"providers", rewarded},
                                  {"providersInterstitial",
                                   ListProviders(call.player, "interstitial", {"AdMob:ok-3"})}}}};
}

static bool IsForLadder(const std::string& source) {
  return source != "airplane" && source != "wof" && !source.ends_with("_interstitial");
}

static void Reward(Call& call, const std::string& source) {
  Player& player = call.player;
  Json& ads = player.record["ads"];
  if (source == "airplane") {
    const Json offer = std::as_const(ads)["offer"];
    ads.Remove("offer");
    player.Pay(offer["money"].Integer());
    if (const int64_t seconds = offer["x2"].Integer(); seconds > 0)
      StartBooster(call.game, player, 2, seconds, call.now);
  } else if (IsForLadder(source)) {
    ads["unusedShow"] += 1;
    ads["counted"] = CountedToday(call) + 1;
    ads["day"] = call.now / day;
  }
}

// Nobody watches two at once. A clock may have been set back meanwhile.
static bool IsLongEnough(Json& ads, Moment began, Moment now) {
  constexpr Moment shortestVideo = 3;
  Json& watchedUntil = ads["watchedUntil"];
  if (watchedUntil.Integer() > now) watchedUntil = 0;
  const Moment end = std::max(began, watchedUntil.Integer()) + shortestVideo;
  if (end > now && began <= now) return false;
  watchedUntil = std::min(end, now);
  return true;
}

// A video counts once, and only if its beginning was told, and long enough ago. Its end may be told late,
// when another one has begun.
static Json::Object Track(Call& call) {
  constexpr size_t mostViews = 10;  // those of a game that was shut down never end
  Json& ads = call.player.record["ads"];
  Json& views = ads["views"];
  const Json& told = call.arguments;
  const std::string& id = told["id"].Text();
  if (told["start"].Integer() > 0) {
    // Nobody watches one for nothing: what was begun in time counts.
    if (IsForLadder(told["source"].Text()) && CountedToday(call) >= videosOfDay)
      throw CommandError(WrongRequest, "No more videos today");
    if (views.Members().size() >= mostViews) views = Json::Object();
    const std::string started = "v" + call.game.MakeSecret();
    views[started] = Json::Object{{"source", told["source"].Text()}, {"at", call.now}};
    ads["last"] = started;
  } else if (const Json view = std::as_const(views)[id]; !view.IsNull()) {
    views.Remove(id);
    if (told["complete"].Integer() > 0 && IsLongEnough(ads, view["at"].Integer(), call.now))
      Reward(call, view["source"].Text());
  }
  return Describe(call);
}

static Json::Object Claim(Call& call) {
  Json& ads = call.player.record["ads"];
  int64_t money = 0;
  for (const Point& point : points)
    if (point.show <= std::as_const(ads)["unusedShow"].Integer()) money = point.money;
  if (money == 0) throw CommandError(WrongRequest, "No video has been watched");
  call.player.Pay(money * ScaleOfLadder(call.player));
  ads["unusedShow"] = 0;
  ads.Remove("scale");
  return Describe(call);
}

// Now and then a spin brings an offer that flies over the slot, and a large win an ad behind it. The first
// visits are without ads.
static void Advertise(SpinOutcome& outcome) {
  if (outcome.isPick) return;
  constexpr int64_t spinsToOffer = 60, largeWinsToAd = 6, largeWin = 5;
  constexpr int levelOfAds = 3;
  Json& ads = outcome.call.player.record["ads"];
  const Json& state = std::as_const(outcome.call.player.record)["slots"][outcome.slot.name];
  const auto isDue = [&](const char* counter, int64_t period) {
    ads[counter] += 1;
    return ads[counter].Integer() % period == 0;
  };
  if (isDue("spins", spinsToOffer)) {  // coins and a booster by turns
    const bool isBooster = ads["spins"].Integer() % (2 * spinsToOffer) == 0;
    Json offer = isBooster ? Json::Object{{"x2", 600}} : Json::Object{{"money", 2000}};
    ads["offer"] = offer;
    offer["type"] = "ad";
    outcome.notifications.push_back(std::move(offer));
  }
  const int64_t totalBet = state["bet"].Integer() * int64_t(outcome.slot.lines.size());
  const bool startsGame = !state["bonusGame"].IsNull();
  const bool hasLargeWin = outcome.ReelReward() >= largeWin * totalBet;  // the ad follows what the reels show
  if (outcome.call.player.Level() >= levelOfAds && (startsGame || hasLargeWin) && !IsInDuel(outcome) &&
      isDue("largeWins", largeWinsToAd)) {
    const char* type = startsGame ? "adBonusGame" : state["isFree"].Truth() ? "adFreeSpins" : "adBigWin";
    outcome.notifications.push_back(Json::Object{{"type", type}});
  }
}

static Json::Object Fly(Call&) { return {}; }

// The fair's own ad, which lies beside the bundles.
static Page ShowVideo(Visit& visit) {
  std::ifstream file(visit.game.bundles + visit.path, std::ios::binary);
  if (!file) return {.body = "There is no such video", .status = 404};
  return {.body = {std::istreambuf_iterator(file), {}}, .type = "video/mp4"};
}

static const Commands commands{
    {"ad.config", Describe}, {"ad.track", Track}, {"ad.claimReward", Claim}, {"ad.flight", Fly}};
static const Paths paths{{"GET", "/videos/[a-z]+\\.mp4", ShowVideo}};
static const SpinListener listener(Advertise);

}  // namespace backend
