#pragma once

#include <chrono>
#include <functional>
#include <optional>
#include <source_location>
#include <string>
#include <vector>

#include "SlotXDailyMission.h"
#include "app/features/Countdown.h"
#include "app/features/FeatureManagersContainer.h"
#include "notifications/reminders/EventReminders.h"
#include "ui/rewards/CollectReward.h"

namespace events {

// What the server says of every event that runs for a time. Each event's own record derives from it.
struct EventState {
  static constexpr double always = 1e9;  // seconds, for what has no end

  std::string name;         // of its looks, such as "Classic"
  app::Countdown endIn;     // seconds
  bool showWindow = false;  // by itself, as soon as the player can see it
  DESCRIBE(EventState, (), name, endIn)

  // Reads what isn't in the record, or has another name in the server's answer for this event.
  void ReadAround(const framework::JsonObject& record, const framework::JsonObject& reply);
};

// All names by which an event is known, and with them where it meets the player. It isn't where it has none.
struct EventNames {
  std::string configuration = {};  // the command that asks for its state; its other commands begin alike
  bool saysWhoAsks = true;         // with that command: {"systemRequest": false}
  std::string answer = "config";   // the member of the replies that is its record; empty where all of it is

  // Its templates are in one bundle: "gatcha/" is "gatcha/classic" while the event is called Classic, and a
  // template "Button" there "ClassicButton". A name with a colon is a whole path, in which "*" is the event's
  // name: "gatcha/*bank:*Banner".
  std::string bundle = {};
  std::string window = {};
  std::string upperBanner = {}, lowerBanner = {}, leftCorner = {}, rightCorner = {};  // of the lobby
  std::string slotButton = {};  // by turns above MAX BET
  std::string hint = {};        // a page of the panel in each slot
  bool isHintUrgent = false;    // it comes to the front with each new state
  std::string bankBanner = {}, smallBankBanner = {};
  bool changesBank = false;  // while it runs, the bank's packs bring more, or are others
  std::function<void(std::function<void()> onClose)> openWindow = {};

  // Of the notifications with which spins tell what has changed.
  std::string news = {};
  bool isInEverySpin = false;  // it is asked about after a spin without news

  // Calls players back before the end, and each day.
  std::string reminder = {}, dailyReminder = {};
  std::chrono::seconds remindBefore = std::chrono::hours(3);
  notifications::EventReminders::Timing reminderTiming = {};
};

// An event as all see it who show it: it has a name, an end and looks, and can be opened. EventOf has its
// record.
class TimedEvent {
 public:
  explicit TimedEvent(EventNames names);
  virtual ~TimedEvent() = default;
  static std::vector<TimedEvent*> All();  // of this game, whether or not they run

  const EventNames names;

  virtual const EventState* Running() const = 0;                            // none while it doesn't run
  virtual const SlotXDailyMission* CurrentTask() const { return nullptr; }  // that the player has begun
  virtual std::vector<const SlotXDailyMission*> CurrentTasks() const;       // where there are several at once
  engine::Event<> OnChange;                                                 // with each new state

  std::string Id() const {
    return names.configuration.substr(0, names.configuration.rfind('.'));
  }  // "eventGatcha"
  // After its end they are those of the last run, for who tells of the end.
  std::string BundleName() const;
  std::string PathOf(const std::string& look) const;  // "gatcha/classic:ClassicButton"
  // From where, such as "Lobby", is for the statistics.
  void OpenWindow(std::string from = "", std::function<void()> onClose = nullptr);
  std::string TakeOpenedFrom() { return std::exchange(_openedFrom, ""); }
  // By itself.
  virtual bool WantsToOpen() const {
    return Running() && HasButton() && (IsToBeAnnounced() || NeedsPlayer());
  }
  // The server asks for it once, and it is kept until the window has opened or the event is over, also for the
  // game's next start.
  bool IsToBeAnnounced() const { return _isToBeAnnounced; }
  // In its window alone, such as for a reward: it opens at each visit to the lobby.
  virtual bool NeedsPlayer() const { return false; }
  // Its window has something for the player, and doesn't wait for others that only want to be known.
  virtual bool HandsOver() const { return NeedsPlayer(); }
  bool CanOpenAtOnce() const;                      // its looks needn't be downloaded first
  virtual bool TakeItsTurnToOpen();                // by itself: else true once in each run of the event
  virtual bool HasButton() const { return true; }  // something to tell in the lobby right now
  virtual bool HasBankBanner() const { return HasButton(); }
  virtual bool HasHint() const { return true; }    // the same in a slot
  virtual int64_t MaxCoins() const { return 0; }   // that it can bring, for its banner in the bank

  // What the player can do in the event.
  struct Deed {
    std::string name;  // such as "startQuest"; one with a point is a whole command
    framework::JsonObject arguments = {};
    bool bringsState = true;                // in the server's answer; else it is asked for afterwards
    std::string failure = "command_error";  // what the player reads where the server doesn't say why
    bool waitsForTurn = false;              // as rewards that come in a row
  };
  // Does it. All who show the event have its new state by the time this one's callback runs, unless the
  // answer doesn't bring it; then comes the reply, which tests false when nothing was done. The player is
  // told why. There is one thing at a time: what comes meanwhile isn't done, unless it waits.
  using OnDone = std::function<void(const framework::JsonObject& reply)>;
  void Do(const Deed& deed, OnDone onDone);
  void Do(const std::string& deed, const framework::JsonObject& arguments, OnDone onDone) {
    Do(Deed{deed, arguments}, std::move(onDone));
  }
  // The same for a task.
  engine::Task<framework::JsonObject> Do(std::string deed, framework::JsonObject arguments = {});
  // Claims rewards, which then fly from the button. True once they have landed.
  engine::Task<bool> Collect(ui::ResourcesAnimationManager::Start from, ui::Rewards rewards, Deed deed);
  engine::Task<bool> Collect(const ui::ResourcesAnimationManager::Start& from, ui::Rewards rewards,
                             std::string deed = "claimReward", framework::JsonObject arguments = {}) {
    return Collect(from, std::move(rewards), Deed{std::move(deed), std::move(arguments)});
  }
  // Nobody can do anything in it now: a deed is under way, or what the game knows of it is old.
  bool IsBusy() const { return _isBusy || IsStateOld(); }
  virtual bool IsStateOld() const = 0;
  engine::Event<> OnBusyChange;
  engine::Event<> OnFailure;  // of what was to be done
  // For who hands something over by itself: calls at once and with each change, but never while IsBusy(),
  // only after it. What was taken, though its answer got lost, isn't offered again before the server has
  // told.
  engine::Connection OfferBy(std::function<void()> offer);

  // Asks for the state until the server has answered.
  engine::Task<> Refresh();
  // The same for who shows it: false when that takes too long, or is refused again and again. The question
  // goes on behind.
  static constexpr double patience = 16;  // seconds; one lost answer takes 15
  engine::Task<bool> RefreshSoon(double patience = TimedEvent::patience);
  // For who offers something by its state: true at once, unless that is old. Then it waits a moment for a new
  // one, or the player reads that it takes longer.
  //
  //   if (!co_await SlotXMap::Current().CanOffer()) co_return;
  //
  // A deed that was done since the last state is no offer any more: a second tap on it is answered by nothing.
  engine::Task<bool> CanOffer(std::string deed = "");
  // Sells one of its products, and asks for the state that has it, also for who leaves meanwhile. Whoever has
  // paid and can't see yet what they have bought is told so. The names of where it is sold are for the
  // statistics.
  enum class Sale { None, Paid, Seen };
  engine::Task<Sale> Buy(std::string productId, std::string source, std::string window);

  // Spins tell their news when all they have won was seen, but these are as new as the spin's question: only
  // a state that was asked for later is newer.
  void OnSpinStart() { _spin = TakeNumber(); }
  void OnSpinNews(const std::vector<framework::JsonObject>& news);
  // How many fifths of each task are done; all of them only when it is over.
  std::vector<int> Progress() const;
  // What the player knows of it, by the event's window or a slot. Slots tell of more.
  std::optional<std::vector<int>> toldProgress;

 protected:
  // The server books at the end what the player has left; not so where a window hands it over.
  virtual bool HasPaidAtEnd() const { return true; }
  // Of the question for its state.
  virtual framework::JsonObject Arguments() const {
    return names.saysWhoAsks ? framework::JsonObject{{"systemRequest", false}} : framework::JsonObject();
  }
  virtual bool IsNewsDue() const { return names.isInEverySpin && Running(); }  // from the last spin
  virtual void TakeOver(const framework::JsonObject& reply, uint64_t number) = 0;
  virtual void TakeNews(const framework::JsonObject& news, uint64_t number) = 0;
  virtual void Ask(std::function<void(bool isAnswered)> onEnd) = 0;
  virtual uint64_t TakeNumber() = 0;
  virtual uint64_t StateNumber() const = 0;
  virtual void MarkAsOld() = 0;

  // Nobody knows whether it was done. The state is old, but may still be shown: a feature of which it always is
  // takes out what the deed was about.
  virtual void OnDoubt(const Deed&) {}

  void OnNewState();    // before all others hear of it
  void ForgetPlayer();  // nothing that was done for the last one counts any more
  void SetBusy(bool isBusy);
  bool IsOfPlayer(uint64_t number) const { return number >= _firstOfPlayer; }  // and not of the last one
  void SetToBeAnnounced(bool isToBe);

 private:
  bool IsInItsLastMoment() const;
  void AskAnew();
  void AskWhatWasDone();
  engine::Task<> AskUntilAnswered();
  engine::Task<> DoInTurn(Deed deed, OnDone onDone);
  engine::Task<> Sell(std::string productId, std::string source, std::string window,
                      std::function<void(Sale)> onEnd);

  std::string _name;  // of its looks
  std::string _openedFrom;
  uint64_t _changes = 1;  // of what the event tells
  bool _isBusy = false;
  bool _wasRunning = false;
  bool _isToBeAnnounced;  // as the preferences have it; slots ask in each frame
  uint64_t _spin = 0;     // the number of the last one
  uint64_t _firstOfPlayer = 0;
  std::pair<std::string, uint64_t> _lastDone;  // the last deed that only a later state tells of
  engine::TaskHandle _question;  // for the state; there is one at a time
  int _refusals = 0;             // of it
  engine::Tasks _tasks;
};

// Holds the one state of an event for all who show it: its record, or nothing while it doesn't run.
//
//   struct GatchaConfig : EventState { ... };
//   static const AddEvent<EventOf<GatchaConfig>> gatcha(1, {.configuration = "eventGatcha.configuration",
//   ...});
//
// An event that can more derives from it. The time that is over ends an event at once; then the server is
// asked.
template <std::derived_from<EventState> Config>
class EventOf : public app::EventPresenter<Config>, public TimedEvent {
 public:
  using Record = Config;
  using State = typename app::EventPresenter<Config>::State;
  using TimedEvent::TimedEvent;

  const EventState* Running() const override { return this->GetState().get(); }
  void OnPlayerChanged() override {
    app::EventPresenter<Config>::OnPlayerChanged();
    ForgetPlayer();
  }
  void MarkAsOld() override {
    app::EventPresenter<Config>::MarkAsOld();
    engine::World::Current().Raise(OnBusyChange);
  }

 protected:
  // What a spin tells may be half a state, which changes just that half of the last one.
  virtual State ReadNews(const framework::JsonObject& news) const { return Read(news); }
  // Where a reply has the record; nothing while the event doesn't run.
  virtual framework::JsonObject RecordIn(const framework::JsonObject& reply) const {
    return names.answer.empty() ? reply : reply.GetObject(names.answer);
  }

  State Read(const framework::JsonObject& reply) const {
    const auto record = RecordIn(reply);
    if (!record) return nullptr;
    Config config = record.template ToObject<Config>();
    config.ReadAround(record, reply);
    if (config.endIn.Left() <= 0) return nullptr;
    return std::make_shared<const Config>(std::move(config));
  }

  void OnStateReceived(const State&) override {
    _end.Stop();
    if (Running()) _end = _tasks.Run(EndInTime());
    OnNewState();
  }

  using OnConfig = typename app::EventPresenter<Config>::OnConfig;
  using OnFailure = typename app::EventPresenter<Config>::OnFailure;
  void GetConfigApi(OnConfig onSuccess, OnFailure onError) override {
    const auto read = [this](const framework::JsonObject& reply) { return Read(reply); };
    app::CommandReply::Ask(*app::ServiceProvider::serverConnection, names.configuration, Arguments(), read,
                           std::move(onSuccess), std::move(onError));
  }
  uint64_t TakeNumber() override { return app::EventPresenter<Config>::TakeNumber(); }

 private:
  void TakeOver(const framework::JsonObject& reply, uint64_t number) override {
    this->SetState(Read(reply), number);
  }
  void TakeNews(const framework::JsonObject& news, uint64_t number) override {
    this->SetState(ReadNews(news), number);
  }
  void Ask(std::function<void(bool isAnswered)> onEnd) override {
    this->RequestConfig([onEnd](const State&) { engine::Fire(onEnd, true); },
                        [onEnd](const std::string&) { engine::Fire(onEnd, false); });
  }
  uint64_t StateNumber() const override { return app::EventPresenter<Config>::StateNumber(); }
  bool IsStateOld() const override { return this->IsOld(); }

  engine::Task<> EndInTime() {
    co_await engine::Until([this] { return this->Now().endIn.Left() <= 0; });
    this->ResetState();
    this->RequestConfig();
  }

  engine::TaskHandle _end;
  engine::Tasks _tasks;
};

// Adds an event to the game, in its own .cpp. The number is its place among the presenters.
template <std::derived_from<TimedEvent> Event>
class AddEvent {
 public:
  AddEvent(int place, EventNames names, std::source_location where = std::source_location::current())
      : _presenter(place, [names = std::move(names)] { return std::make_shared<Event>(names); }, where) {}

 private:
  app::PresenterInitializer _presenter;
};

}  // namespace events
