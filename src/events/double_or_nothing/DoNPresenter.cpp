/*
 * Plays the betting game with the server and keeps the player's winnings until they are collected.
 * GetWindowConfig starts a round with nothing won, MakeChoose sends a guess and adds the gain or
 * drops all gains, and Collect books what is left and lets it fly. A loss updates the balance by a
 * task that the presenter holds.
 */
#include "DoNPresenter.h"

#include "DoNWindow.h"
#include "app/connection/CommandReply.h"
#include "app/player/UserServices.h"
#include "app/services/Projects.h"
#include "engine/Answer.h"

namespace events::double_or_nothing {

using app::ServiceProvider::userServices;
using engine::Answer;
using engine::Task;
using framework::JsonObject;

static const app::OnlyIn projects{app::ProjectType::VelmoraSlots, app::ProjectType::CobbletonSlots};

static const AddEvent<DoNPresenter> doubleOrNothing(7, {.configuration = "eventDouble.configurationGeneral",
                                                        .bundle = "double_or_nothing",
                                                        .lowerBanner = "DoubleorNothingBanner",
                                                        .openWindow = DoNStartWindow::Open,
                                                        .news = "eventDouble"});

void DoNWindowConfig::OnRead(const JsonObject& reply) {
  // The server's list is read from its end, which puts the last card first: 1, 0, 0 becomes not
  // red, not red, red. A missing list leaves no cards.
  const framework::JsonArray cards = reply.GetArray("prevCards", {});
  for (int i = cards.Count(); i-- > 0;) prevCards.push_back(cards.GetInt(i) == 1);
}

void DoNPresenter::GetWindowConfig(std::function<void(DoNWindowConfig)> onSuccess,
                                   app::CommandReply::OnError onError) {
  // Asking for the stake begins a new round, so gains left from an earlier one must not be added
  // to it.
  _won.clear();
  const auto read = [](const JsonObject& reply) { return reply.ToObject<DoNWindowConfig>(); };
  app::CommandReply::Ask(*app::ServiceProvider::serverConnection, "eventDouble.configurationWindow", {}, read,
                         std::move(onSuccess), std::move(onError));
}

// The balance follows a loss alone, also when the window is gone by then. It must not tell before the card
// does.
static Task<> TakeLoss(std::shared_ptr<app::SlotUserProfile> profile) {
  constexpr double untilCardTurns = 1.1;
  co_await engine::Seconds(untilCardTurns);
  userServices->UpdateUserData(std::move(profile));
}

Task<std::optional<DoNWindowResult>> DoNPresenter::MakeChoose(bool isRed, int64_t stake) {
  const JsonObject reply = co_await Do("choose", {{"color", isRed ? 1 : 0}});
  // Without a reply the gains stay as they were, and the caller gets nothing to show.
  if (!reply) co_return std::nullopt;
  const auto result = reply.GetObject("choose").ToObject<DoNWindowResult>();
  auto player = reply.GetObject("user").ToObject<app::SlotUserProfile>();
  if (result.win) {
    // Just the gain is kept, not the whole reward. A stake of 100 that becomes 200 adds 100, and
    // then 200 that becomes 400 adds 200, together 300.
    _won.emplace_back(ui::Rewards{{app::ResourceType::Coins, result.reward - stake}});
  } else {
    // A wrong guess takes the earlier gains too, so nothing is left to collect. The profile in the
    // reply is handed on, to be applied after the delay.
    _won.clear();
    _losses.Run(TakeLoss(std::make_shared<app::SlotUserProfile>(std::move(player))));
  }
  co_return result;
}

// One flight is enough for all.
Task<> DoNPresenter::Collect(engine::Ref<engine::SceneObject> button) {
  const Answer answer;
  // Taken before the request, while the button is sure to be there.
  const ui::ResourcesAnimationManager::Start from(*button);
  // Emptied before the request is sent, so a second call can't let the same gains fly again, and
  // HasWon is false from here on.
  const auto won = std::exchange(_won, {});
  Do("collect", {}, [=, end = answer.Success()](const JsonObject& reply) {
    const auto land = [won] {
      for (const ui::GivenRewards& each : won) each.Arrive();
    };
    // The first gain flies for all of them. When it lands, every gain in the list arrives, the
    // first one included.
    if (reply && !won.empty()) won.front().Fly(from, land);
    // Called after a failure too, or the wait below would never end.
    end();
  });
  co_await answer;
}

}  // namespace events::double_or_nothing
