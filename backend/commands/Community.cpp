#include "../Game.h"

namespace backend {

// The record's "joined" tells that the player has been paid for joining the game's community. "crossPromo" is
// another game that they are invited to try, as the client shows it: "image", "message", "reward", "link".
// "communityNews" tells in which week they last followed the page's news ("readWeek"). Testers have news only
// after "set communityNews.comes true".

constexpr int64_t coinsForJoining = 5000;

static Json::Object DescribeCommunity(Call& call) {
  const bool isJoined = call.player.record["joined"].Truth();
  return {{"reward", isJoined ? 0 : coinsForJoining}, {"levelShowIcon", 2}, {"forceShowLevel", 5}};
}

static Json::Object Join(Call& call) {
  if (!call.player.record["joined"].Truth()) call.player.Pay(coinsForJoining);
  call.player.record["joined"] = true;
  return {};
}

static int64_t WeekOf(Moment now) { return now / (7 * 86'400); }

// Something new each week, until the player has followed it.
static Json::Object DescribeNews(Call& call) {
  static constexpr struct {
    const char *english, *russian;
  } posts[] = {
      {"Which slot do you like best? Players tell on our page.",
       "Какой автомат вам нравится больше всех? Игроки делятся на нашей странице."},
      {"The largest wins of the week are on our page. Is yours there?",
       "На нашей странице - самые большие выигрыши недели. Есть ли там ваш?"},
      {"Players share their best advice on our page.", "Игроки делятся лучшими советами на нашей странице."}};
  const Json& state = std::as_const(call.player.record)["communityNews"];
  const int64_t week = WeekOf(call.now);
  const bool comes = call.game.hasCalendar || state["comes"].Truth();
  if (!comes || state["readWeek"].Integer() == week) return {};
  const auto& post = posts[size_t(week) % std::size(posts)];
  return {{"levelShowIcon", 3},
          {"news", Json::Object{{"image", ""},
                                {"description", call.player.IsRussian() ? post.russian : post.english},
                                {"link", call.game.url + "/pages/community-fb"}}}};
}

static Json::Object TrackNews(Call& call) {
  call.player.record["communityNews"]["readWeek"] = WeekOf(call.now);
  return {};
}

static Json::Object DescribePromo(Call& call) {
  const Json& promo = call.player.record["crossPromo"];
  return promo.IsNull() ? Json::Object() : Json::Object{{"promo", promo}, {"showWindow", true}};
}

// Following its link pays, and ends the invitation.
static Json::Object TrackPromo(Call& call) {
  if (call.arguments["action"] == "link") {
    call.player.Pay(call.player.record["crossPromo"]["reward"].Integer());
    call.player.record.Remove("crossPromo");
  }
  return {};
}

static const Commands commands{{"community.configuration", DescribeCommunity},
                               {"community.join", Join},
                               {"communityNews.get", DescribeNews},
                               {"communityNews.track", TrackNews},
                               {"crossPromo.configuration", DescribePromo},
                               {"crossPromo.track", TrackPromo}};

}  // namespace backend
