/*
 * Decides, each time the player leaves, which reminders still hold, from the profile, the slots,
 * the coins of the hour and the VIP status. OnLeave gathers this state and hands it to one helper
 * for each subject. Most of them end in Update, which sets a reminder's times or deletes it, so a
 * condition that has passed also takes back what an earlier leaving had set. Times count from the
 * leaving. What must outlast a run, such as whether the money reminder had its turn, is kept in
 * Preferences.
 */
#include "GameReminders.h"

#include <algorithm>

#include "app/accounts/ISocialNetworkManager.h"
#include "app/services/Projects.h"
#include "commerce/vip/VipStatusPresenter.h"
#include "engine/World.h"
#include "engine/platform/Preferences.h"
#include "lobby/gifts/TimeBonusPresenter.h"
#include "notifications/Notification.h"
#include "slot_machine/display/SlotMachineUIAggregator.h"
#include "slot_machine/machine/SlotMachineDriver.h"
#include "slot_machine/machine/SlotScreenEvents.h"

namespace notifications {

using namespace app;
using namespace engine;
using namespace std::chrono;
using Slots = std::vector<SlotAvailabilityInfo>;

// Whether free spins are under way is only heard of through these events, so the flag has to be
// kept up to date during play: OnLeave has nothing else to ask.
GameReminders::GameReminders(UserServices& user, FeatureManagersContainer& features)
    : _user(user), _features(features) {
  auto& slotScreen = slot_machine::SlotScreenEvents::Current();
  _connections += slotScreen.FreeSpinsStarted.Connect([this](ISlotMachine&) { _hasFreeSpins = true; });
  _connections += slotScreen.FreeSpinsEnded.Connect([this](ISlotMachine&) { _hasFreeSpins = false; });
}

// A reminder that holds no longer is gone.
static void Update(const std::string& name, bool holds, std::vector<Moment> when) {
  if (holds)
    Notification::UpdateNotificationTime(name, std::move(when));
  else
    Notification::DeleteNotification(name);
}

// At most one of the two reminders holds. With levels at 1000 and 2000, exp of 1850 gives 85,
// enough for the level but not for the slot, which needs more than 85. Exp of 1900 gives 90: that
// reminds of the slot if one has the next level, otherwise of the level.
static void RemindOfNextLevel(const SlotUserProfile& user, const Slots& slots) {
  constexpr int PERCENT_TO_SET = 85;
  const int64_t span = user.nextLevelExp - user.currentLevelExp;
  // The division drops the fraction. A span of zero or less would divide by zero or turn the sign,
  // so it counts as no progress.
  const int64_t progress = span > 0 ? (user.exp - user.currentLevelExp) * 100 / span : 0;
  const bool opensSlot = progress > PERCENT_TO_SET &&
                         std::ranges::count(slots, user.level + 1, &SlotAvailabilityInfo::level) > 0;
  Update("close_to_new_slot_reminder", opensSlot, {Now() + 1h});
  Update("close_to_new_level_reminder", progress >= PERCENT_TO_SET && !opensSlot, {Now() + 1h});
  Notification::UpdateNotificationContext("close_to_new_level_reminder", "next_level", user.level + 1);
}

static void RemindOfUntriedSlot(const Slots& slots) {
  static constexpr auto reminder = "inactive_slot_exists_reminder";
  // Info() is part of the condition because its name is read below. The first match in the list's
  // order wins.
  const auto slot = std::ranges::find_if(slots, [](const SlotAvailabilityInfo& one) {
    return one.isAvailable && !one.vipSlot && !one.LastSpin() && one.Info();
  });
  Update(reminder, slot != slots.end(), {Now() + 2h, Now() + 24h});
  if (slot != slots.end())
    Notification::UpdateNotificationContext(reminder, "slot_name", slot->Info()->SlotName());
}

static void RemindOfSpinning(const Slots& slots) {
  constexpr days TRESHOLD{3};
  // Starts at the epoch and stays there if no available slot was ever spun. Such a player gets no
  // reminder here, as nothing lies long ago.
  Moment last;
  for (const SlotAvailabilityInfo& slot : slots)
    if (slot.isAvailable) last = std::max(last, Moment(seconds(slot.lastSpinUnixTimeStamp)));
  // The three days are measured at the leaving, not when the reminder comes. OnLeave has stamped
  // the open slot with the present, so whoever leaves from an available slot gets none.
  Update("last_spin_was_long_time_ago_reminder", last > Moment() && Now() - last >= TRESHOLD,
         {Now() + 5h, Now() + 5h + days(1)});
}

static void RemindOfGame() {
  const auto after = [](float fewestDays, float mostDays) {
    // The wait is a fraction of days, so the hour varies too: 1.5 becomes 129,600 seconds, a day
    // and a half from now.
    const float wait = World::Current().random.Range(fewestDays, mostDays);
    return Now() + round<seconds>(duration<float, days::period>(wait));
  };
  // Days are cut off in local time and only then turned back. Leaving on a Monday at 23:00 gives
  // 20:00 on the next Monday by the player's clock.
  const auto today = floor<days>(ToLocalTime(Now()));
  const auto evening = [&](int day) { return FromLocalTime(today + days(day) + 20h); };
  Notification::UpdateNotificationTime("inactivity_reminder",
                                       {after(1, 3), after(3, 6), evening(7), evening(30)});
}

// Only who has waited for these coins once will know what it is about.
static void RemindOfBonus(const SlotHourlyBonusInfo& bonus) {
  constexpr seconds SECONDS_TO_NOTIFICATION_IF_FORGOT_COLLECT{1200};
  static constexpr auto reminder = "hourly_bonus_reminder";
  const seconds timeLeft{bonus.timeLeft.WholeLeft()};
  // Set once a wait of a second or more is seen, and not cleared here, so the reminder holds at
  // later leavings too. With 600 seconds left it comes in ten minutes, with none left in twenty.
  if (timeLeft >= 1s) Preferences::SetInteger(reminder, 1);
  Update(reminder, Preferences::GetInteger(reminder) == 1,
         {Now() + (timeLeft >= 1s ? timeLeft : SECONDS_TO_NOTIFICATION_IF_FORGOT_COLLECT)});
  Notification::UpdateNotificationContext(reminder, "hourly_bonus", bonus.coins);
}

static constexpr auto moneyReminder = "you_can_spin_reminder";

// Once for each installation of the game: when the player first leaves a slot with so many coins, or fewer.
static void RemindOfMoney(int64_t money) {
  constexpr int64_t TRESHOLD = 125'000;
  // Must be read before the next line writes it, or nobody would ever count as leaving for the
  // first time. At a second leaving it is false, and Update deletes the reminder.
  const bool isFirstTime = Preferences::GetInteger(moneyReminder) == 0;
  Preferences::SetInteger(moneyReminder, 1);
  Update(moneyReminder, isFirstTime && money >= TRESHOLD, {Now() + 24h});
  Notification::UpdateNotificationContext(moneyReminder, "money", money);
}

// The daily coins of the VIP, and the end of it. Who has never had it hears of neither.
static void RemindOfVip(const commerce::VipStatusConfigResult& vip) {
  static constexpr auto bonusReminder = "vip_stat_bonus_ready";
  const bool isVip = Preferences::GetInteger(commerce::VipStatusPresenter::VIP_STATUS_PLAYER_PREFS) == 1;
  // The bonus reminder waits at least 900 seconds, even if the coins are ready now.
  const seconds bonusTime{std::max<int64_t>(vip.BonusTimeLeft(), 900)}, vipTime{vip.VipTimeLeft()};
  // Deleted whatever the status is, so that a player who is no longer VIP doesn't keep the one
  // from an earlier leaving.
  Notification::DeleteNotification(bonusReminder);
  if (isVip)
    Notification::UpdateNotificationExactTime(bonusReminder,
                                              {Now() + bonusTime, Now() + bonusTime + days(1)});
  if (vipTime > 0s) Notification::UpdateNotificationExpireTime(bonusReminder, Now() + vipTime);
  // With three days left it comes in two days and 15 minutes, a little less than a day before the
  // end. With a day or less it comes after 15 seconds.
  Update("vip_stat_finish_reminder", isVip,
         {Now() + (vipTime > days(1) ? vipTime - days(1) + minutes(15) : 15s)});
}

// Texts may speak to the player by their name, once a network has told it.
static void UpdateName() {
  const auto* networks = ServiceProvider::socialNetworkManager.Find();
  // Without a manager or its data both names are empty, and their keys are deleted, so a name told
  // earlier doesn't linger in the texts.
  const auto data = networks ? networks->GetSocialNetworkData(networks->DefaultNetworkName()) : std::nullopt;
  const auto update = [](const std::string& key, const std::string& name) {
    if (name.empty())
      Notification::DeleteNotificationGlobalContextKey(key);
    else
      Notification::UpdateGlobalContext(key, name);
  };
  update("user.firstName", data ? data->firstName : "");
  update("user.lastName", data ? data->lastName : "");
}

void GameReminders::OnLeave() {
  UpdateName();
  const SceneObject& scene = World::Current().scenes.Active();
  const Ref<ISlotMachine> openSlot = scene.Find<slot_machine::SlotMachineDriver>();
  // A scene without the aggregator counts as loading. Then, or without a profile, all that follows
  // is skipped, and the other reminders stay as the last leaving set them.
  const bool isStillLoading = !scene.Find<slot_machine::SlotMachineUIAggregator>();
  Update("loading_time_reminder", isStillLoading, {Now() + 1h, Now() + 24h});
  if (isStillLoading || !_user.UserData()) return;

  // A copy, so the stamp below changes only what these reminders see. Without the slot service the
  // list is empty.
  Slots slots = _user.Slots() ? _user.Slots()->GetAvailableSlots() : Slots();
  // The list is as old as the last visit to the lobby.
  for (SlotAvailabilityInfo& slot : slots)
    if (openSlot && slot.name == openSlot->Name())
      slot.lastSpinUnixTimeStamp = Now().time_since_epoch().count();
  if (CurrentProject() == ProjectType::VelmoraSlots) RemindOfNextLevel(*_user.UserData(), slots);
  RemindOfUntriedSlot(slots);
  RemindOfSpinning(slots);
  RemindOfGame();
  Update("leave_from_slot_on_free_spins_reminder", _hasFreeSpins, {Now() + 1h});
  // As long as there is no state, neither the reminder nor its flag is touched.
  if (const auto* bonus = _features.Get<lobby::TimeBonusPresenter>(); bonus && bonus->GetState())
    RemindOfBonus(*bonus->GetState());
  if (const auto* vip = _features.Get<commerce::VipStatusPresenter>(); vip && vip->GetState())
    RemindOfVip(*vip->GetState());
  if (openSlot) RemindOfMoney(_user.Money());
}

// Those that no later leaving takes back.
void GameReminders::OnReturn() { Notification::DeleteNotification(moneyReminder); }

}  // namespace notifications
