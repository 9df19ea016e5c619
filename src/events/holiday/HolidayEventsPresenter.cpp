/*
 * Keeps the holiday event's state on the client and turns the player's spins, throws and purchases
 * into commands for the server. OnRead refuses a record that can't be played; a new state then
 * passes through OnStateReceived, which corrects the chosen tab and renews the reminders. Spin
 * takes one spin off a copy of the state before it asks the server, while prizes come back as
 * rewards of their own, apart from the state. Pay table and reels share one numbering of icons,
 * which two parallel arrays translate into names and resources.
 */
#include "HolidayEventsPresenter.h"

#include <algorithm>
#include <array>

#include "app/connection/RequireMembers.h"
#include "app/player/UserServices.h"
#include "engine/Answer.h"
#include "events/kit/EventScene.h"
#include "lobby/loading/BaseSceneLoader.h"
#include "notifications/Notification.h"

namespace events::holiday {

using framework::JsonObject;

// The board is a scene, so onClose is fired right after the call that opens it and doesn't wait
// for the player to leave.
static void OpenBoard(std::function<void()> onClose) {
  OpenEventScene(TheEvent());
  engine::Fire(onClose);
}

static const AddEvent<HolidayEventsPresenter> holiday(32, {.configuration = "event.configuration",
                                                           .answer = "configuration",
                                                           .bundle = "events/",
                                                           .rightCorner = "events/*_btn:EventButton",
                                                           .openWindow = OpenBoard});

// --- Icons

static constexpr std::array<std::string_view, iconCount> icons{"coins_1",
                                                               "coins_2",
                                                               "coins_3",
                                                               "collection_packs_1",
                                                               "collection_packs_2",
                                                               "collection_packs_3",
                                                               "dice_1",
                                                               "dice_2",
                                                               "dice_3",
                                                               "x2Exp_1",
                                                               "x2Exp_2",
                                                               "x2Exp_3",
                                                               "fw_upgrades_1",
                                                               "fw_upgrades_2",
                                                               "fw_upgrades_3"};
// In the same order as the groups of three in icons, since ResourceOf finds the kind by dividing.
// Merge also lists its rewards in this order, with coins first.
static constexpr std::array kinds{app::ResourceType::Coins, app::ResourceType::CollectionPacks,
                                  app::ResourceType::Dice, app::ResourceType::X2Exp,
                                  app::ResourceType::WOFUp};

// Icon 7, "dice_2", gives 7 / 3 = 2 and so Dice. A number outside the table, such as the 15 that
// FindIcon returns for an unknown name, gives None.
app::ResourceType ResourceOf(int icon) {
  constexpr int sizes = 3;
  return icon >= 0 && icon < iconCount ? kinds[size_t(icon / sizes)] : app::ResourceType::None;
}

int FindIcon(std::string_view name) {
  const auto found = std::ranges::find(icons, name);
  if (found == icons.end()) framework::Log::Error("Cannot find item with name: {0}", std::string(name));
  return int(found - icons.begin());
}

// Adds up the amounts of each kind, so coins_1 with 500 and coins_3 with 1500 become one reward of
// 2000 coins. Unknown icons are left out because None is not among the kinds, and a kind whose sum
// is 0 gets no entry.
ui::Rewards Merge(const std::vector<IconInfo>& icons) {
  ui::Rewards merged;
  for (const app::ResourceType type : kinds) {
    int64_t sum = 0;
    for (const IconInfo& icon : icons)
      if (ResourceOf(icon.id) == type) sum += icon.reward;
    if (sum > 0) merged.push_back({type, sum});
  }
  return merged;
}

// --- The record

void HolidayEventsConfig::OnRead(const JsonObject& reply) {
  app::RequireMembers(reply, {"map", "paytable", "multipliers"});
  const JsonObject amounts = reply.GetObject("paytable");
  // One entry for each icon, in the order of icons, with 0 for those that the reply doesn't name.
  // Thus an icon's number is also its index here.
  for (const std::string_view icon : icons) paytable.push_back(amounts.GetInt64(icon, 0));
  // The other methods index multipliers by tab without asking for its size, so a record with fewer
  // than three must not get through.
  if (multipliers.size() < tabs) throw framework::ArgumentError("Too few tabs", "multipliers");
  for (const auto& tab : multipliers)
    if (tab.multiplier < 1 || tab.purchase.productId.empty())
      throw framework::ArgumentError("A tab has no multiplier or product", "multipliers");
  // Refuses an empty map too, as position 0 is then already past the end.
  if (map.position < 0 || map.position >= int(map.map.size()))
    throw framework::ArgumentError("The board has no such cell", "position");
}

void HolidayEventsConfig::ReadAround(const JsonObject& record, const JsonObject& reply) {
  EventState::ReadAround(record, reply);
  showWindow = reply.GetBoolean("showWindow", true);
}

int HolidayEventsConfig::CountSpins() const {
  int sum = 0;
  for (const auto& tab : multipliers) sum += tab.spins;
  return sum;
}

// Goes down from the last tab and stops before the first, which is the answer whether it has spins
// or not. Spins of 1, 0 and 2 give tab 2; 5, 0 and 0 give tab 0.
int HolidayEventsConfig::FindBestTab() const {
  for (int tab = int(tabs) - 1; tab > 0; --tab)
    if (multipliers[size_t(tab)].spins > 0) return tab;
  return 0;
}

// --- The state

JsonObject HolidayEventsPresenter::Arguments() const {
  return Running() ? JsonObject{{"event", Now().name}} : JsonObject();
}

// The tab is corrected before the base class handles the state. As long as the chosen tab has
// spins it stays, even if a higher one has got some.
void HolidayEventsPresenter::OnStateReceived(const State& state) {
  if (state && state->multipliers[size_t(_currentTab)].spins < 1) _currentTab = state->FindBestTab();
  UpdateReminders();
  EventOf::OnStateReceived(state);
}

bool HolidayEventsPresenter::HasButton() const { return app::ServiceProvider::userServices->HasSpun(); }

bool HolidayEventsPresenter::WantsToOpen() const {
  return EventOf::WantsToOpen() && lobby::BaseSceneLoader::IsPrevSceneLoading();
}

// Deletes each reminder and sets it again if it is still wanted, so a new state never leaves an
// outdated one behind. Once the event is over, all three are just deleted.
void HolidayEventsPresenter::UpdateReminders() const {
  using namespace std::chrono;
  using notifications::Notification;
  const seconds endIn(Running() ? Now().endIn.WholeLeft() : 0);
  const auto remind = [endIn](const std::string& name, bool isWanted, std::vector<seconds> after) {
    Notification::DeleteNotification(name);
    if (!isWanted || endIn <= 0s) return;
    std::vector<notifications::Moment> times;
    // Drops moments that have passed. With 20 hours left, endIn - 24h is -4 hours and goes, while
    // endIn - 4h is 16 hours and stays.
    for (const seconds each : after)
      if (each > 0s) times.push_back(notifications::Now() + each);
    Notification::UpdateNotificationTime(name, std::move(times));
    Notification::UpdateNotificationExpireTime(name, notifications::Now() + endIn);
  };
  const seconds toFreeSpin(Running() ? Now().timeToFreeSpin.WholeLeft() : 0);
  remind("he_free_spin_reminder", toFreeSpin > 0s, {toFreeSpin});
  remind("he_spins_left_reminder", Running() && Now().CountSpins() > 0, {endIn - 24h, endIn - 4h});
  // Counted from the latest state, so each new one puts this reminder off to 15 minutes from then.
  remind("he_dices_reminder", Running() && Now().map.dices > 0, {15min});
}

// --- What the player does

void HolidayEventsPresenter::SelectTab(int tab) {
  if (tab < 0 || tab >= int(HolidayEventsConfig::tabs))
    return framework::Log::Error("Try to select {0} tab", tab);
  _currentTab = tab;
  engine::World::Current().Raise(OnChange);
}

// The player sees at once that a spin is used. Should it fail, the state is asked for anew.
void HolidayEventsPresenter::UseSpin() {
  // A copy is changed and then set as a whole, so that it takes the same way through
  // OnStateReceived as a state from the server.
  const auto after = std::make_shared<HolidayEventsConfig>(Now());
  int& spins = after->multipliers[size_t(_currentTab)].spins;
  spins = std::max(spins - 1, 0);
  SetState(after);
}

static HolidayEventSpinResult ReadSpin(const JsonObject& reply, int multiplier) {
  std::vector<IconInfo> icons;
  for (const JsonObject& reward : reply.GetArray("reward").AsObjects())
    icons.push_back({FindIcon(reward.GetString("icon")), reward.GetInt64("amount", 0)});
  return {.icons = icons, .multiplier = multiplier, .rewards = ui::GiveForSure(Merge(icons))};
}

void HolidayEventsPresenter::Spin(OnSpin onSpin, app::CommandReply::OnError onError) {
  if (!Running() || IsBusy()) return engine::Fire(onError, "The event can't spin now");
  // Read before UseSpin, which may move _currentTab to another tab when this was the last spin.
  // The command and the multiplier must belong to the tab that was spun.
  const int tab = _currentTab, multiplier = Now().multipliers[size_t(tab)].multiplier;
  const std::string event = Now().name;
  UseSpin();
  // The server counts tabs from 1, and its "multiplier" is the tab's number, not the factor: the
  // first tab sends 1 whatever it multiplies by.
  Do("spin", {{"event", event}, {"multiplier", tab + 1}}, [=](const JsonObject& reply) {
    if (!reply) return engine::Fire(onError, "The spin has failed");
    app::CommandReply::Succeeds([&] { engine::Fire(onSpin, ReadSpin(reply, multiplier)); }, onError);
  });
}

engine::Task<std::optional<HolidayEventRollDieResult>> HolidayEventsPresenter::RollDice() {
  const engine::Answer<HolidayEventRollDieResult> answer;
  Do("rollDie", {{"event", Now().name}}, [end = answer.Success()](const JsonObject& reply) {
    if (!reply) return;
    auto result = reply.GetObject("response").ToObject<HolidayEventRollDieResult>();
    // Given here in the reply's callback and not after co_await, so the prize counts even if the
    // caller's task has been stopped meanwhile. The cell's coins and the chest's become one
    // reward.
    result.rewards = ui::GiveForSure({{app::ResourceType::Coins, result.money + result.chestReward},
                                      {app::ResourceType::Dice, result.dice}});
    end(result);
  });
  co_return co_await answer;
}

// It may have been taken already.
engine::Task<> HolidayEventsPresenter::CollectFreeSpin() {
  const std::string deed = "collectSpin";
  // Running is asked after the wait, since the event may have ended during it, and before Now is
  // used.
  if (!co_await CanOffer(deed) || !Running() || Now().timeToFreeSpin.Left() > 0) co_return;
  Do({.name = deed, .arguments = {{"event", Now().name}}, .bringsState = false}, nullptr);
}

// The id is taken by value because the coroutine goes on after the caller's string may be gone.
// The event can also end during the purchase, hence the second condition.
engine::Task<> HolidayEventsPresenter::BuySpins(std::string productId) {
  const Sale sale = co_await Buy(std::move(productId), "event.buyCard", "HolidayEventsWindow");
  if (sale != Sale::None && Running()) SelectTab(Now().FindBestTab());
}

}  // namespace events::holiday
