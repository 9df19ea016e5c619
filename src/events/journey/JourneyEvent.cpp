/*
 * Connects the journey to the app's events and turns the server's replies into its state.
 * GetConfigApi asks for the configuration, Read makes a JourneyEventsConfig of the reply, and
 * OnRead there fills in the quests and the chest. Each state that arrives goes through
 * OnStateReceived, which sets the reminders before the base class handles it.
 */
#include "JourneyEvent.h"

#include "app/connection/RequireMembers.h"
#include "app/player/UserServices.h"
#include "app/rewards/IRewardsUI.h"
#include "app/services/Projects.h"
#include "engine/World.h"
#include "events/kit/EventScene.h"
#include "notifications/Notification.h"
#include "notifications/reminders/EventReminders.h"
#include "slot_machine/display/SlotMachineUIAggregator.h"

namespace events::journey {

using framework::JsonObject;

// Doesn't wait for the map: onClose fires as soon as the change of scene has been asked for.
static void OpenMap(std::function<void()> onClose) {
  OpenEventScene(TheEvent());
  engine::Fire(onClose);
}

static const app::OnlyIn projects{app::ProjectType::VelmoraSlots};

static const AddEvent<JourneyEvent> journey(app::PresenterInitializer::behindAll,
                                            {.configuration = "eventQuest.configuration",
                                             .answer = "configuration",
                                             .bundle = "events/",
                                             .upperBanner = "events/*_btn:EventButton",
                                             .openWindow = OpenMap});

void JourneyEventsConfig::OnRead(const JsonObject& reply) {
  app::RequireMembers(reply, {"quests", "reward"});
  // Appends, so it counts on a fresh config; a second reading into the same one would double the
  // stops.
  for (const JsonObject& quest : reply.GetArray("quests").AsObjects())
    quests.push_back(std::make_shared<quests::SlotXQuest>(quest));
  // Quest() takes quests[level - 1] unchecked, so a level outside the road is refused here. With 5
  // quests, levels 1 to 5 pass while 0 and 6 throw; with no quests every level throws. The level
  // must have been read before this runs.
  if (level < 1 || level > int(quests.size()))
    throw framework::ArgumentError("There is no stop " + std::to_string(level), "level");
  reward = app::ResourcesBonusReward::ParseReward(reply.GetObject("reward"));
}

// Who has set out is reminded of the chest while there is still time for it.
void JourneyEvent::OnStateReceived(const State& state) {
  // A player still at stop 1 hasn't set out and gets 0, just as when there is no journey.
  const int64_t left = state && state->level > 1 ? state->endIn.WholeLeft() : 0;
  using namespace notifications::EventReminders;
  InstallExpireReminder("journey_24h_notif", left, std::chrono::hours(8), Timing::Exact);
  if (!state) notifications::Notification::DeleteNotification(quests::SlotXQuest::reminder);
  EventOf::OnStateReceived(state);
}

// The chest of an earlier journey, which the player came too late to open.
static void TellOfReward(const JsonObject& reward) {
  app::ServiceProvider::userServices->RefreshUserData();
  for (const auto& each : app::ResourcesBonusReward::ParseReward(reward))
    app::IRewardsUI::Current().Refresh(each.type);
}

void JourneyEvent::GetConfigApi(OnConfig onSuccess, OnFailure onError) {
  using slot_machine::SlotMachineUIAggregator;
  // Running() has to come first, since Now() needs a state. The map's scene bears the event's
  // name, which is how it is recognized.
  const bool isOnMap = Running() && engine::World::Current().scenes.Active().name == Now().name;
  const bool isInQuest =
      SlotMachineUIAggregator::QueryUiType() == SlotMachineUIAggregator::UIType::VelmoraSlotsJourney;
  const auto read = [this](const JsonObject& reply) {
    // Comes before Read, so the player's data is refreshed even when the journey in the same reply
    // is then refused.
    if (const auto reward = reply.GetObject("reward")) TellOfReward(reward);
    return Read(reply);
  };
  app::CommandReply::Ask(*app::ServiceProvider::serverConnection, names.configuration,
                         {{"from_event", isOnMap || isInQuest}, {"systemRequest", false}}, read,
                         std::move(onSuccess), std::move(onError));
}

}  // namespace events::journey
