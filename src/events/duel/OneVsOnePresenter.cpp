/*
 * Reads the state of the duels from JSON, tells which duel is active in a slot, starts new ones
 * and works out fees, prizes and bets. Each state that arrives replaces the waiting task, which
 * calls Refresh once the offer or an active duel runs out. ActiveIn is the common gate: the bets
 * given to slots and the question before leaving both go through it. The chosen fee is kept as an
 * index and fitted to the current list whenever it is read.
 */
#include "OneVsOnePresenter.h"

#include <algorithm>
#include <cstdlib>
#include <limits>

#include "OneVSOneWindows.h"
#include "app/connection/JsonLists.h"
#include "app/features/LateNews.h"
#include "app/player/UserServices.h"
#include "app/services/Projects.h"
#include "framework/texts/Locale.h"
#include "lobby/IOpenToAllLobby.h"
#include "lobby/hud/IDisplayFeatures.h"
#include "slot_machine/actions/IDuels.h"
#include "ui/texts/Number.h"
#include "ui/texts/TextWith.h"
#include "ui/windows/MessageBox.h"

namespace events::duel {

using framework::JsonObject;

static const app::OnlyIn projects{app::ProjectType::VelmoraSlots, app::ProjectType::CobbletonSlots};

static const AddEvent<OneVsOnePresenter> duels(10, {.configuration = "event121.config",
                                                    .bundle = "events/onevsone",
                                                    .window = "events/onevsone:OneVSOneStartWindow",
                                                    .lowerBanner = "events/onevsone_banner:OneVsOneBanner",
                                                    .slotButton = "events/onevsone:OneVsOneInSlotButton",
                                                    .openWindow = OneVSOneStartWindow::Open,
                                                    .news = "event121"});

// --- Records

// Whether a duel is over is the server's word alone.
void OneVSOneTourney::OnRead(const JsonObject& reply) {
  // This end comes in milliseconds, while endInEvent below comes in seconds.
  constexpr double millisecond = 0.001;
  const double seconds = reply.GetDouble("endInTourney") * millisecond;
  // A positive time never falls to 0 here, because IsOver takes 0 as the server's word. With
  // 10,000 ms in news that are 30 s old, -20 s are left, and 0.1 is kept.
  endIn = seconds > 0 ? std::max(0.1, app::LateNews::SecondsLeft(seconds)) : 0;
}

void OneVSOneConfig::OnRead(const JsonObject& config) {
  betsOfFees = app::ReadLists(config.GetArray("betsOfFees", {}));
  for (const JsonObject& each : config.GetArray("tourneys", {}).AsObjects()) {
    auto tourney = each.ToObject<OneVSOneTourney>();
    // When two entries name the same slot, the later one replaces the earlier.
    tourneys.insert_or_assign(tourney.slotName, std::move(tourney));
  }
}

void OneVSOneConfig::ReadAround(const JsonObject& config, const JsonObject& reply) {
  EventState::ReadAround(config, reply);
  offeredFor = app::LateNews::SecondsLeft(config.GetDouble("endInEvent"));
  const auto isActive = [](const auto& entry) { return entry.second.isActive; };
  // An active duel keeps the whole state from ending, even with endInEvent at 0. New duels still
  // stop in time, since IsOffered looks at offeredFor. The tourneys must have been read before
  // this.
  endIn = std::ranges::any_of(tourneys, isActive) ? app::Countdown(always) : offeredFor;
}

const OneVSOneTourney* OneVSOneConfig::GetTourney(const std::string& slot) const {
  const auto found = tourneys.find(slot);
  return found == tourneys.end() ? nullptr : &found->second;
}

// --- What slots and their display ask

namespace {

class InSlots : public slot_machine::IDuels {
 public:
  explicit InSlots(engine::Ref<OneVsOnePresenter> duels) : _duels(std::move(duels)) {}
  std::vector<int> BetsOf(const std::string& slot) const override {
    // An empty list stands for no active duel in this slot.
    return _duels && _duels->ActiveIn(slot) ? _duels->Now().availableBets : std::vector<int>();
  }

 private:
  engine::Ref<OneVsOnePresenter> _duels;
};

const struct : lobby::IDisplayFeatures {
  // Returns true when it has asked; then leave runs only on answer 0. False means that no duel is
  // active there and nothing was shown.
  bool AskBeforeLeaving(const std::string& slotName, const std::function<void()>& leave) const override {
    using framework::Locale;
    const OneVSOneTourney* const duel = TheEvent().ActiveIn(slotName);
    if (!duel) return false;
    // Holds leave by copy, because the answer comes after this call has returned.
    const auto onAnswer = [leave](int answer) {
      if (answer == 0) engine::Fire(leave);
    };
    const std::string question = ui::TextWith("one_exit_message", {{"reward", ui::Number(duel->reward)}});
    ui::MessageBox::Show({Locale::GetText("one_exit_title"),
                          question,
                          {Locale::GetText("yes"), Locale::GetText("no")},
                          onAnswer,
                          true,
                          false});
    return true;
  }
} display;

}  // namespace

// --- The event

OneVsOnePresenter::OneVsOnePresenter(EventNames names) : EventOf(std::move(names)) {
  slot_machine::IDuels::SetCurrent(std::make_shared<InSlots>(this));
}

const OneVSOneTourney* OneVsOnePresenter::ActiveIn(const std::string& slot) const {
  const OneVSOneTourney* const tourney = Running() ? Now().GetTourney(slot) : nullptr;
  // The state may still call a duel active after its result was seen; its id in _settled hides it
  // from all who ask here.
  return tourney && tourney->isActive && tourney->id != _settled ? tourney : nullptr;
}

bool OneVsOnePresenter::IsOfferedIn(const std::string& slot) const {
  return IsOffered() && lobby::IsSlotOpen(slot);
}

void OneVsOnePresenter::OnStateReceived(const State& state) {
  // The old question waits for the ends of an earlier state, so it stops before a new one starts.
  // Without a state none is started.
  _question.Stop();
  if (state) _question = _tasks.Run(AskWhenSomethingEnds());
  EventOf::OnStateReceived(state);
  engine::World::Current().Raise(slot_machine::IDuels::Current().OnChange);
}

// Whether a duel is over, and who has won, is the server's word.
engine::Task<> OneVsOnePresenter::AskWhenSomethingEnds() {
  std::vector<app::Countdown> ends{Now().offeredFor};
  for (const auto& [slot, tourney] : Now().tourneys)
    if (tourney.isActive) ends.push_back(tourney.endIn);
  // Ends that have already passed must go, or the wait would be over at once and each new state
  // would bring another question. With the offer at 0 and a duel at 90 s, only the 90 s remain. If
  // nothing remains, any_of stays false and the task waits until it is stopped.
  std::erase_if(ends, [](const app::Countdown& end) { return end.Left() <= 0; });
  const auto isOver = [](const app::Countdown& end) { return end.Left() <= 0; };
  co_await engine::Until([&] { return std::ranges::any_of(ends, isOver); });
  co_await Refresh();
}

engine::Task<bool> OneVsOnePresenter::StartTourney(int id) {
  SetToBeAnnounced(false);  // whoever fights one needn't read that there are duels
  // Read once, so that the fee sent and the fee taken from the player are the same even if another
  // is chosen meanwhile.
  const int64_t fee = CurrentFee();
  const engine::Answer<bool> answer;
  // The money goes down only when there is a reply; an empty one ends the wait with false.
  const auto book = [fee, end = answer.Success()](const JsonObject& reply) {
    if (reply) app::ServiceProvider::userServices->DecreaseMoney(fee);
    end(bool(reply));
  };
  Do("start", {{"id", id}, {"fee", fee}}, book);
  co_return (co_await answer).value_or(false);
}

// --- The fee

int OneVsOnePresenter::CurrentFeeIndex() const {
  // If index 2 was chosen and only two fees are left, this gives 1, and with no fees -1. _feeIndex
  // itself stays as it was.
  return Running() ? std::min(_feeIndex, int(Now().entryFees.size()) - 1) : -1;
}

void OneVsOnePresenter::ChooseFee(int index) {
  // The outer max comes last, so an empty list stores 0 and not -1. Of three fees, 5 becomes 2.
  if (Running()) _feeIndex = std::max(0, std::min(index, int(Now().entryFees.size()) - 1));
}

int64_t OneVsOnePresenter::CurrentFee() const {
  const int index = CurrentFeeIndex();
  return index < 0 ? 0 : Now().entryFees[size_t(index)];
}

int64_t OneVsOnePresenter::WillWinCoins() const { return Running() ? CurrentFee() * Now().winMultiplier : 0; }

int OneVsOnePresenter::StakeOf(int64_t money, int lines) {
  // Whole division: 4,000 coins on 10 lines give 400, then 40 a line. Without lines the stake is
  // 0.
  const int64_t stake = lines > 0 ? money / 10 / lines : 0;
  return int(std::min<int64_t>(stake, std::numeric_limits<int>::max()));
}

int64_t OneVsOnePresenter::TotalBetOfNext(int64_t money, int lines) const {
  // An index of -1 turns into the largest size_t, which fails the size check below and so gives 0.
  const auto index = size_t(CurrentFeeIndex());
  if (!Running() || index >= Now().betsOfFees.size() || Now().betsOfFees[index].empty()) return 0;
  // The stake is negative for a player who can't pay the fee, and then the lowest bet is the
  // nearest.
  const auto distance = [stake = int64_t(StakeOf(money - CurrentFee(), lines))](int bet) {
    return std::abs(stake - bet);
  };
  // At equal distance the bet listed first wins: a stake of 30 between 20 and 40 takes 20.
  return int64_t(std::ranges::min(Now().betsOfFees[index], {}, distance)) * lines;
}

void OneVsOnePresenter::SetButtonFits(bool fits) {
  // Raised only on a real change, so the same value can be set again at no cost to listeners.
  if (std::exchange(_buttonFits, fits) != fits) engine::World::Current().Raise(OnChange);
}

}  // namespace events::duel
