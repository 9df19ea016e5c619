#include "DoNPresenter.h"

#include "DoNWindow.h"
#include "app/connection/CommandReply.h"
#include "app/player/UserServices.h"
#include "app/rewards/IRewardsUI.h"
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
  const framework::JsonArray cards = reply.GetArray("prevCards", {});
  for (int i = cards.Count(); i-- > 0;) prevCards.push_back(cards.GetInt(i) == 1);
}

template <class Read, class Record>
static void SendCommand(std::string_view command, const JsonObject& arguments, Read read,
                        std::function<void(Record)> onSuccess, const Answer<Record>& answer) {
  const auto fail = [onFailure = answer.Failure()](const std::string& error) {
    app::IRewardsUI::ExplainFailure(error);
    onFailure(error);
  };
  app::CommandReply::Ask(*app::ServiceProvider::serverConnection, command, arguments, read,
                         std::move(onSuccess), fail);
}

void DoNPresenter::GetWindowConfig(std::function<void(DoNWindowConfig)> onSuccess,
                                   app::CommandReply::OnError onError) {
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

Task<std::optional<DoNWindowResult>> DoNPresenter::MakeChoose(bool isRed) {
  using Profile = std::shared_ptr<app::SlotUserProfile>;
  struct Guess {
    DoNWindowResult result;
    Profile player;
  };
  const auto read = [](const JsonObject& reply) {
    return Guess{
        reply.GetObject("choose").ToObject<DoNWindowResult>(),
        std::make_shared<app::SlotUserProfile>(reply.GetObject("user").ToObject<app::SlotUserProfile>())};
  };
  const Answer<Guess> answer;
  const std::function<void(Guess)> book =
      engine::IfAlive(this, [this, end = answer.Success()](const Guess& guess) {
        if (!guess.result.win) _losses.Run(TakeLoss(guess.player));
        end(guess);
      });
  SendCommand("eventDouble.choose", {{"color", isRed ? 1 : 0}}, read, book, answer);
  const auto guess = co_await answer;
  co_return guess ? std::optional(guess->result) : std::nullopt;
}

Task<bool> DoNPresenter::Collect(engine::Ref<engine::SceneObject> button, int64_t won) {
  const Answer<JsonObject> answer;
  const std::function<void(JsonObject)> fly = [=, from = ui::ResourcesAnimationManager::Start(*button),
                                               end = answer.Success()](const JsonObject& reply) {
    if (won > 0) ui::FlyRewards(from, {{app::ResourceType::Coins, won}});
    end(reply);
  };
  SendCommand("eventDouble.collect", {}, std::identity(), fly, answer);
  co_return (co_await answer).has_value();
}

}  // namespace events::double_or_nothing
