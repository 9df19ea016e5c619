#include "TimedEvent.h"

#include <set>

#include "app/connection/CommandReply.h"
#include "app/features/LateNews.h"
#include "app/player/UserServices.h"
#include "app/rewards/IRewardsUI.h"
#include "app/services/Projects.h"
#include "commerce/purchases/SlotGamePurchasesInterface.h"
#include "engine/Answer.h"
#include "engine/Scalar.h"
#include "engine/UntilOrAfter.h"
#include "engine/World.h"
#include "engine/platform/Preferences.h"
#include "framework/bundles/AssetBundleSceneManager.h"
#include "framework/texts/Locale.h"
#include "lobby/loading/StartBundles.h"
#include "notifications/reminders/EventReminders.h"
#include "slot_machine/machine/PlayedSlot.h"
#include "ui/windows/MessageBox.h"

namespace events {

using framework::JsonObject;

void EventState::ReadAround(const JsonObject& record, const JsonObject& reply) {
  if (name.empty()) name = record.GetString("eventName", record.GetString("event"));
  if (endIn.Seconds() == 0) endIn = app::LateNews::SecondsLeft(record.GetDouble("endInEvent"));
  showWindow = reply.GetBoolean("showWindow") || record.GetBoolean("showWindow");
}

static const std::string announceKey = "announce.";

TimedEvent::TimedEvent(EventNames eventNames)
    : names(std::move(eventNames)), _isToBeAnnounced(engine::Preferences::Has(announceKey + Id())) {}

std::vector<TimedEvent*> TimedEvent::All() {
  const auto container = app::ServiceProvider::featureManagersContainer.Find();
  return container ? container->GetAll<TimedEvent>() : std::vector<TimedEvent*>();
}

std::vector<const SlotXDailyMission*> TimedEvent::CurrentTasks() const {
  const SlotXDailyMission* const task = CurrentTask();
  return task ? std::vector{task} : std::vector<const SlotXDailyMission*>();
}

std::vector<int> TimedEvent::Progress() const {
  std::vector<int> progress;
  for (const SlotXDailyMission* task : CurrentTasks())
    progress.push_back(task->finished ? 5 : std::min(int(task->Part() * 5), 4));
  return progress;
}

// A project where the event looks otherwise has a bundle of its own for it: "events/x_fishing" or
// "events/y_fishing" beside "events/fishing".
static std::string OwnBundle(const std::string& common) {
  const app::ProjectType project = app::CurrentProject();
  if (common.empty() || project == app::ProjectType::VelmoraSlots) return common;
  std::string own = common;
  own.insert(own.rfind('/') + 1, project == app::ProjectType::CobbletonSlots ? "x_" : "y_");
  const auto bundles = framework::AssetBundleSceneManager::AssetBundleManager()->AllBundles();
  return bundles && bundles->contains(own) ? own : common;
}

std::string TimedEvent::BundleName() const {
  return OwnBundle(names.bundle.ends_with('/') ? names.bundle + engine::LowerCase(_name) : names.bundle);
}

std::string TimedEvent::PathOf(const std::string& look) const {
  const size_t colon = look.find(':');
  if (look.empty()) return look;
  if (colon == look.npos) return BundleName() + ":" + _name + look;
  std::string path;
  for (size_t i = 0; i < look.size(); ++i)
    path += look[i] != '*' ? std::string(1, look[i]) : i < colon ? engine::LowerCase(_name) : _name;
  const size_t end = path.find(':');
  return OwnBundle(path.substr(0, end)) + path.substr(end);
}

bool TimedEvent::CanOpenAtOnce() const {
  using framework::AssetBundleSceneManager;
  const auto bundle = framework::AssetBundleManagerExtension::GetBundle(
      AssetBundleSceneManager::AssetBundleManager(), BundleName());
  return names.bundle.empty() || (bundle && bundle->IsBundleCached());
}

static const engine::PerWorld<std::set<std::string>> opened;  // those that have; a reset changes nothing

bool TimedEvent::TakeItsTurnToOpen() {
  return opened->insert(names.configuration).second || (Running() && NeedsPlayer());
}

// Saved at once: it comes neither twice nor never, however the game ends.
void TimedEvent::SetToBeAnnounced(bool isToBe) {
  if (std::exchange(_isToBeAnnounced, isToBe) == isToBe) return;
  if (isToBe)
    engine::Preferences::SetInteger(announceKey + Id(), 1);
  else
    engine::Preferences::Delete(announceKey + Id());
  engine::Preferences::Save();
}

void TimedEvent::OpenWindow(std::string from, std::function<void()> onClose) {
  _openedFrom = std::move(from);
  SetToBeAnnounced(false);
  opened->insert(names.configuration);
  engine::Fire(names.openWindow, std::move(onClose));
}

void TimedEvent::SetBusy(bool isBusy) {
  if (std::exchange(_isBusy, isBusy) != isBusy) engine::World::Current().Raise(OnBusyChange);
}

// The server's clock is a little ahead. It refuses what comes too late, but books what the player has earned:
// the event's end tells of that.
bool TimedEvent::IsInItsLastMoment() const {
  constexpr double moment = 2;
  return !Running() || Running()->endIn.Left() < moment;
}

// Only the server knows whether something was done whose answer got lost, and whether it has paid.
void TimedEvent::Do(const Deed& deed, OnDone onDone) {
  if (_isBusy && deed.waitsForTurn) return void(_tasks.Run(DoInTurn(deed, onDone)));
  if (_isBusy) return engine::Fire(onDone, JsonObject(nullptr));
  SetBusy(true);
  const bool isOver = !Running();  // what it had to tell at its end, the player knows
  const auto ifCounts = [=, this, event = engine::Ref<TimedEvent>(this), number = TakeNumber()](auto end) {
    return [=, this](const auto& answer) {
      if (!event) return;
      if (!IsOfPlayer(number)) return engine::Fire(onDone, JsonObject(nullptr));
      end(answer, number);
    };
  };
  // Who offers something hears that it is over with the new state, not by the one before.
  const auto takeOver = [this](const JsonObject& reply, uint64_t number) {
    _isBusy = false;
    if (app::CommandReply::Succeeds([&] { TakeOver(reply, number); }, nullptr))
      return engine::World::Current().Raise(OnBusyChange);
    app::ServiceProvider::userServices->RefreshUserData();
    AskWhatWasDone();
  };
  const std::function<void(JsonObject)> onSuccess =
      ifCounts([=, this](const JsonObject& reply, uint64_t number) {
        if (deed.bringsState) {
          takeOver(reply, number);
        } else {
          _lastDone = {deed.name, TakeNumber()};
          AskWhatWasDone();
        }
        app::CommandReply::Deliver(onDone, reply);
      });
  const auto onError = ifCounts([=, this, failure = deed.failure](const std::string& error, uint64_t) {
    const bool mayBeDone = app::CommandReply::IsAnswerLost(error);
    if (mayBeDone || isOver || !IsInItsLastMoment())
      app::IRewardsUI::ExplainFailure(error, failure);
    else
      app::ServiceProvider::userServices->RefreshUserData();
    if (mayBeDone) {
      AskWhatWasDone();
      OnDoubt(deed);
    } else {
      SetBusy(false);
      AskAnew();
    }
    engine::World::Current().Raise(OnFailure);
    app::CommandReply::Deliver(onDone, JsonObject(nullptr));
  });
  const std::string command = deed.name.contains('.') ? deed.name : Id() + "." + deed.name;
  app::CommandReply::Ask(*app::ServiceProvider::serverConnection, app::Change(command), deed.arguments,
                         std::identity(), onSuccess, onError);
}

// Each change is followed by OnBusyChange, and so is a new state that has changed nothing.
engine::Connection TimedEvent::OfferBy(std::function<void()> offer) {
  const auto offered = std::make_shared<uint64_t>(0);
  const auto offerWhatIsNew = [=, this, offer = std::move(offer)] {
    if (!IsBusy() && std::exchange(*offered, _changes) != _changes) offer();
  };
  engine::Connection change = OnBusyChange.Connect(offerWhatIsNew);
  offerWhatIsNew();
  return change;
}

// It mustn't be offered again, and windows never look open meanwhile: the state is old first.
void TimedEvent::AskWhatWasDone() {
  MarkAsOld();
  SetBusy(false);
  AskAnew();
}

engine::Task<> TimedEvent::DoInTurn(Deed deed, OnDone onDone) {
  const uint64_t number = TakeNumber();
  co_await engine::Until([this] { return !_isBusy; });
  if (IsOfPlayer(number))
    Do(deed, onDone);
  else
    engine::Fire(onDone, JsonObject(nullptr));
}

// Whoever has left meanwhile isn't shown what they have won: their balance tells.
engine::Task<JsonObject> TimedEvent::Do(std::string deed, JsonObject arguments) {
  const engine::Answer<JsonObject> answer;
  const auto waiting = std::make_shared<char>();
  Do(deed, arguments, [end = answer.Success(), waiting = std::weak_ptr(waiting)](const JsonObject& reply) {
    if (reply && waiting.expired()) app::ServiceProvider::userServices->RefreshUserData();
    end(reply);
  });
  co_return (co_await answer).value_or(nullptr);
}

engine::Task<bool> TimedEvent::Collect(ui::ResourcesAnimationManager::Start from, ui::Rewards rewards,
                                       Deed deed) {
  const engine::Answer<bool> answer;
  const auto fly = [=, end = answer.Success()](const JsonObject& reply) {
    if (!reply) return end(false);
    ui::FlyRewards(from, rewards, [end] { end(true); });
  };
  Do(deed, fly);
  co_return (co_await answer).value_or(false);
}

// What an earlier question brings may be older than what the caller wants to know.
void TimedEvent::AskAnew() {
  _question.Stop();
  _refusals = 0;
  _question = _tasks.Run(AskUntilAnswered());
}

// Others may ask meanwhile, such as a spin. Once nobody waits any more, FeatureManagersContainer alone does.
engine::Task<> TimedEvent::AskUntilAnswered() {
  constexpr int enough = 6;
  const auto isAnswered = [this, begin = TakeNumber()] { return StateNumber() > begin; };
  for (double pause = 1; _refusals < enough && !isAnswered(); pause = std::min(pause * 2, 5.)) {
    const engine::Answer<bool> answer;
    Ask(answer.Success());
    if ((co_await answer).value_or(false)) co_return;
    ++_refusals;
    co_await engine::UntilOrAfter(pause, isAnswered);
  }
  co_await engine::Until(isAnswered);
}

engine::Task<> TimedEvent::Refresh() {
  AskAnew();
  const engine::Ref<TimedEvent> event(this);
  co_await engine::Until([event] { return !event || !event->_question.IsRunning(); });
}

engine::Task<bool> TimedEvent::RefreshSoon(double patience) {
  constexpr int enough = 3;
  AskAnew();
  const engine::Ref<TimedEvent> event(this);
  const auto isAnswered = [event] { return !event || !event->_question.IsRunning(); };
  co_await engine::UntilOrAfter(patience, [=] { return isAnswered() || event->_refusals >= enough; });
  co_return isAnswered();
}

engine::Task<bool> TimedEvent::CanOffer(std::string deed) {
  using framework::Locale;
  constexpr double aMoment = 3;
  if (!IsStateOld()) co_return true;
  if (deed == _lastDone.first && StateNumber() < _lastDone.second) co_return false;
  if (_refusals > 0) _question.Stop();  // its next try may be seconds away
  const engine::Ref<TimedEvent> event(this);
  const uint64_t number = TakeNumber();
  co_await engine::UntilOrAfter(aMoment, [event] {
    if (!event || !event->IsStateOld()) return true;
    if (!event->_question.IsRunning()) event->AskAnew();  // the last one was asked too early
    return false;
  });
  const bool isSamePlayer = event && event->IsOfPlayer(number);
  if (!isSamePlayer || !event->IsStateOld()) co_return isSamePlayer;
  ui::MessageBox::Tell(Locale::GetText("just_a_moment_title"), Locale::GetText("just_a_moment"));
  co_return false;
}

engine::Task<TimedEvent::Sale> TimedEvent::Buy(std::string productId, std::string source,
                                               std::string window) {
  const engine::Answer<Sale> answer;
  _tasks.Run(Sell(std::move(productId), std::move(source), std::move(window), answer.Success()));
  co_return (co_await answer).value_or(Sale::None);
}

engine::Task<> TimedEvent::Sell(std::string productId, std::string source, std::string window,
                                std::function<void(Sale)> onEnd) {
  using framework::Locale;
  if (!co_await CanOffer()) co_return onEnd(Sale::None);
  if (!co_await app::IPurchases::Current().Buy(productId, source, window, true)) co_return onEnd(Sale::None);
  MarkAsOld();  // whoever leaves and comes back mustn't be offered the same again
  const bool isSeen = co_await RefreshSoon();
  // A pack of coins tells by how much it is larger, and the player has been thanked for all that is in it.
  const app::BankCard* const card = app::IPurchases::Current().FindProduct(productId);
  const bool isThankedFor = card && card->showWindow && card->plusPercentage > 0;
  if (!isSeen && !isThankedFor) ui::MessageBox::Tell("", Locale::GetText("event_paid_late"));
  onEnd(isSeen ? Sale::Seen : Sale::Paid);
}

void TimedEvent::OnSpinNews(const std::vector<JsonObject>& news) {
  const bool isMissing = news.empty() && IsNewsDue();
  const bool isOld = !news.empty() && StateNumber() > _spin;
  if (isMissing || isOld) return Ask(nullptr);
  for (const JsonObject& each : news)
    if (!app::CommandReply::Succeeds([&] { TakeNews(each, _spin); }, nullptr)) return Ask(nullptr);
}

// In a slot the next spin tells of them; meanwhile, a profile would tell what the reels are going to win.
static void ShowCoinsOfLobby() {
  if (!slot_machine::FindPlayedSlot()) app::ServiceProvider::userServices->RefreshUserData();
}

void TimedEvent::OnNewState() {
  using namespace notifications::EventReminders;
  if (Running()) _name = Running()->name;
  SetToBeAnnounced(Running() && (IsToBeAnnounced() || Running()->showWindow));
  const int64_t left = Running() && HasButton() ? Running()->endIn.WholeLeft() : 0;
  const bool wasRunning = std::exchange(_wasRunning, bool(Running()));
  const bool isItsReminder = wasRunning || _wasRunning;  // several events share some
  if (isItsReminder && !names.reminder.empty())
    InstallExpireReminder(names.reminder, left, names.remindBefore, names.reminderTiming);
  if (isItsReminder && !names.dailyReminder.empty()) InstallInProgressReminder(names.dailyReminder, left);
  if (wasRunning != _wasRunning && names.changesBank) commerce::SlotGamePurchasesInterface::RefreshCards();
  if (!_wasRunning) {
    opened->erase(names.configuration);
    toldProgress.reset();
  }
  if (wasRunning && !_wasRunning && HasPaidAtEnd()) {
    ShowCoinsOfLobby();
    app::IRewardsUI::Current().Refresh(app::ResourceType::X2Exp);
  }
  ++_changes;
  engine::World::Current().Raise(OnChange);
  engine::World::Current().Raise(OnBusyChange);  // what was old may be new now
}

void TimedEvent::ForgetPlayer() {
  _question.Stop();
  toldProgress.reset();
  _firstOfPlayer = TakeNumber();
  SetBusy(false);
}

// The looks of what runs are there when the lobby opens. Some buttons and banners have a bundle of their own.
static const lobby::EventBundles bundles([]() static->engine::Task<lobby::StartBundles::Names> {
  std::set<std::string> found;
  for (const TimedEvent* event : TimedEvent::All()) {
    if (!event->Running()) continue;
    found.insert(event->BundleName());
    const EventNames& names = event->names;
    for (const auto* look : {&names.upperBanner, &names.lowerBanner, &names.leftCorner, &names.rightCorner})
      if (const std::string path = event->PathOf(*look); !path.empty())
        found.insert(path.substr(0, path.find(':')));
  }
  found.erase("");  // of those whose looks come with the app
  co_return {found.begin(), found.end()};
});

}  // namespace events
