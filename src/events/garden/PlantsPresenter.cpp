/*
 * Keeps the garden in step with the server and works out, between two states, how many coins the
 * plants have borne. A state brings the reward of its moment and an age; the getters count on from
 * there with the speeds of the plant table, which AskForTables fetches separately. A move is shown
 * before the server answers, while upgrades, boxes and collecting wait for the reply. Reminders
 * are set again when a state or a table arrives.
 */
#include "PlantsPresenter.h"

#include <algorithm>

#include "app/services/Projects.h"
#include "events/kit/EventScene.h"
#include "notifications/reminders/EventReminders.h"

namespace events::garden {

using engine::IfAlive;
using engine::Task;
using framework::JsonObject;

static void OpenGarden(std::function<void()> onClose) {
  OpenEventScene(TheEvent());
  engine::Fire(onClose);
}

static const app::OnlyIn projects{app::ProjectType::VelmoraSlots, app::ProjectType::CobbletonSlots};

static const AddEvent<PlantsPresenter> garden(11, {.configuration = "eventPlant.config",
                                                   .bundle = "events/plants/plantsscene",
                                                   .rightCorner = "events/plants/lobbybutton:LobbyButton",
                                                   .changesBank = true,
                                                   .openWindow = OpenGarden});

PlantsPresenter::PlantsPresenter(EventNames names) : EventOf(std::move(names)) {
  ui::ResourcesAnimationManager::RegisterFlyingItemProvider(&_flyingBoxes);
}

// --- The store

int64_t PlantsPresenter::CoinsSpeed() const {
  // Until the plant table is here no level is found and the speed is 0, so CurrentReward stays at
  // what the state says.
  int64_t speed = 0;
  for (const auto& [cell, level] : Now().field)
    if (const PlantInfo* const plant = GetPlantInfo(level)) speed += plant->coinsPerMin;
  return speed;
}

int64_t PlantsPresenter::CurrentReward() const {
  const PlantsConfig& now = Now();
  // Left() of the age sinks below 0 as time passes, hence the minus: at -90 seconds and 40 coins a
  // minute, 60 coins have grown. A reward of 100 with a maxReward of 150 then gives 150, while a
  // reward already above the limit is kept and not cut down to it.
  const double grown = -now.age.Left() * double(CoinsSpeed()) / 60;
  return std::max(now.reward, int64_t(std::min(double(now.reward) + grown, double(now.maxReward))));
}

double PlantsPresenter::CalcCoinsReadyTime() const {
  // With room for 300 coins and a speed of 40 this gives 450 seconds. Testing the speed also keeps
  // the division from a zero.
  const int64_t room = Now().maxReward - CurrentReward(), speed = CoinsSpeed();
  return room > 0 && speed > 0 ? 60. * double(room) / double(speed) : 0;
}

bool PlantsPresenter::CanCollect() const { return Running() && CurrentReward() >= Now().minCoinsToCollect; }

// --- What never changes

const PlantInfo* PlantsPresenter::GetPlantInfo(int level) const {
  const auto found = _plantsInfo.find(level);
  return found == _plantsInfo.end() ? nullptr : &found->second;
}

const std::vector<int>* PlantsPresenter::GetBoxInfo(int type) const {
  const auto found = _boxesInfo.find(type);
  return found == _boxesInfo.end() ? nullptr : &found->second;
}

// Each is asked for once; after a failure the next state tries again.
void PlantsPresenter::AskForTables() {
  const auto ask = [this](std::string_view command, auto read) {
    const std::function<void(JsonObject)> onSuccess = IfAlive(this, [this, read](const JsonObject& reply) {
      read(reply);
      // The time until the store is full depends on the speeds just read, so the reminders are
      // worked out anew before the change is announced.
      UpdateReminders();
      engine::World::Current().Raise(OnChange);
    });
    const auto onError = IfAlive(this, [this](const std::string& error) { ProcessError(error); });
    app::CommandReply::Ask(*app::ServiceProvider::serverConnection, command, {}, std::identity(), onSuccess,
                           onError);
  };
  if (_plantsInfo.empty())
    ask("eventPlant.plants", [this](const JsonObject& reply) {
      for (const JsonObject& plant : reply.GetArray("plants", {}).AsObjects())
        _plantsInfo[plant.GetInt("level")] = plant.ToObject<PlantInfo>();
    });
  if (_boxesInfo.empty())
    ask("eventPlant.boxes", [this](const JsonObject& reply) {
      for (const JsonObject& box : reply.GetArray("boxes", {}).AsObjects()) {
        std::vector<int>& levels = _boxesInfo[box.GetInt("type")];
        for (const JsonObject& plant : box.GetArray("content", {}).AsObjects())
          levels.push_back(plant.GetInt("lvl"));
        std::ranges::sort(levels);
      }
    });
}

// --- The state

void PlantsPresenter::OnStateReceived(const State& state) {
  if (state) AskForTables();
  UpdateReminders();
  EventOf::OnStateReceived(state);
}

void PlantsPresenter::UpdateReminders() const {
  using namespace notifications::EventReminders;
  const double endIn = Running() ? Now().endIn.Left() : 0;
  const auto remind = [endIn](const std::string& name, double after) {
    // The reminder is counted back from the end: with endIn 7200 and after 1800 it gets 5400
    // seconds before the end, which is 1800 from now. For what is due already, or only after the
    // end, 0 is passed as the time left.
    const bool isInTime = after > 0 && after < endIn;
    InstallExpireReminder(name, isInTime ? int64_t(endIn) : 0, std::chrono::seconds(int64_t(endIn - after)),
                          Timing::Exact);
  };
  remind("plants_event_free_chest", Running() ? Now().nextBox.Left() : 0);
  remind("plants_event_coins_full", Running() ? CalcCoinsReadyTime() : 0);
}

Task<> PlantsPresenter::KeepUpToDate() {
  for (;;) {
    co_await engine::RealSeconds(60);
    if (Running()) RequestConfig();
  }
}

// --- What the player does

void PlantsPresenter::MovePlant(int level, int from, int to) {
  if (IsBusy() || from == to) return;
  const State before = GetState();
  const auto after = std::make_shared<PlantsConfig>(before->AfterMove(level, from, to));
  // Reward and age change together, since a new reward with the old age would count the same coins
  // twice. CurrentReward has to read the old state, so this comes before SetState.
  after->reward = CurrentReward();
  after->age = {};
  const uint64_t number = TakeNumber();
  SetState(after, number);
  Do("movePlant", {{"level", level}, {"fromField", from}, {"toField", to}},
     [=, this](const JsonObject& reply) {
       // Only the state set above is taken back; if another has arrived meanwhile, it stays.
       if (!reply && GetState() == after) SetState(before, number);
     });
}

Task<std::optional<MergePlantsConfig>> PlantsPresenter::UpgradePlant(int level, int place) {
  const JsonObject reply = co_await Do("upgradePlant", {{"level", level}, {"fromField", place}});
  if (!reply) co_return std::nullopt;
  co_return reply.GetObject("changed").ToObject<MergePlantsConfig>();
}

Task<std::optional<OpenChestConfig>> PlantsPresenter::OpenChest(int type) {
  const JsonObject reply = co_await Do("openBox", {{"type", type}});
  if (!reply) co_return std::nullopt;
  co_return reply.ToObject<OpenChestConfig>();
}

void PlantsPresenter::CollectReward(const engine::SceneObject& button) {
  // The reply comes later, so the callback holds its own start and not the reference to the
  // button.
  const ui::ResourcesAnimationManager::Start from(button);
  Do("getCoins", {}, [from](const JsonObject& reply) {
    if (reply) ui::FlyRewards(from, {{app::ResourceType::Coins, reply.GetInt64("coins")}});
  });
}

}  // namespace events::garden
