/*
 * Keeps two reminders in step with the fortune teller's state, one for 8 hours before the period
 * ends and one for 4. A service object listens to the state's changes, and with each state that
 * isn't empty both reminders are deleted and those that still apply are installed anew.
 */
#include <algorithm>

#include "DwFortuneTeller.h"
#include "app/features/FeatureManagersContainer.h"
#include "app/player/ServerKeyValuePreferences.h"
#include "app/services/ServiceInitializer.h"
#include "notifications/Notification.h"
#include "notifications/reminders/EventReminders.h"

namespace sibling::canal {

using app::ServiceProvider::serverKeyValueStorage;
using notifications::Notification;

// Who has never been at the booth isn't called to it. Its tutorials leave a mark with the server.
static bool IsUserKnowAboutFortuneTeller(const FortuneTellerStatus& status) {
  // Only a stored "1" counts; a missing key or another value means that the tutorial hasn't been
  // played.
  const auto hasPlayed = [](const char* tutorial) {
    const auto& values = serverKeyValueStorage->AllValues();
    const auto value = values.find(tutorial);
    return value != values.end() && value->second == "1";
  };
  return std::ranges::any_of(status.predictionStatuses, &FortuneTellerPredictionStatus::received) ||
         hasPlayed("tc.zoltarPredictWnd") || hasPlayed("tc.goAndPredict");
}

static void FortuneTellerOnUpdate(const FortuneTellerStatus& status) {
  using namespace notifications::EventReminders;
  using std::chrono::hours;
  static constexpr auto early = "fortune_teller_8", late = "fortune_teller_4";
  const int64_t left = status.validTill.WholeLeft();
  const auto install = [left](const char* name, hours before, bool isWanted) {
    // Deleted first in every case, so that a reminder that is no longer wanted, or was set for an
    // earlier end, doesn't stay.
    Notification::DeleteNotification(name);
    // Strictly more: with 10 hours left, 36000 seconds exceed the 28800 of the early one; with 8
    // or 6 hours left it isn't installed.
    if (isWanted && std::chrono::seconds(left) > before)
      InstallExpireReminder(name, left, before, Timing::Exact);
  };
  const auto open =
      std::ranges::count(status.predictionStatuses, false, &FortuneTellerPredictionStatus::received);
  install(early, hours(8), open > 0 && IsUserKnowAboutFortuneTeller(status));
  // Wanted only for the very last prediction. With three of them, this means that two are received
  // already.
  install(late, hours(4), open == 1);
  if (open == 1) Notification::UpdateNotificationContext(late, "bonus", status.bonus);
}

namespace {

// Calls players back before the fortune teller's period ends.
class FortuneTellerNotifications : public engine::Object {
 public:
  FortuneTellerNotifications() {
    _changes = DwFortuneTeller::Current().OnStateChanged.Connect([](const DwFortuneTeller::State& state) {
      // An empty state leaves the reminders as they are.
      if (state) FortuneTellerOnUpdate(state->status);
    });
  }

 private:
  engine::Connection _changes;
};

constexpr app::Service<FortuneTellerNotifications> notificationsOfTeller{"dwFortuneTellerNotifications"};
// The storage is needed beforehand, because the first state may already lead to a look at the
// tutorials' marks.
const app::ServiceInitializer notificationsInitializer(
    notificationsOfTeller, app::Needs(app::ServiceProvider::featureManagersContainer, serverKeyValueStorage),
    [](engine::Ref<app::FeatureManagersContainer>, engine::Ref<app::ServerKeyValuePreferences>) {
      return std::make_shared<FortuneTellerNotifications>();
    });

}  // namespace

}  // namespace sibling::canal
