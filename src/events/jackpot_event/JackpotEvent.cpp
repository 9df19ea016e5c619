/*
 * Reads the jackpot event from the server's JSON, works out what each jackpot holds at the moment,
 * and drives the event while it runs. A new state reaches OnStateReceived, which starts the
 * one-second tick afresh; listeners of OnJackpotUpdate then ask for the amounts again, since these
 * are computed from the clock and not stored. Slots come to the same data through InSlots, which
 * the constructor installs as the current IJackpotEvent. When the state is reset after the time
 * has run out, the player is told of the end.
 */
#include "JackpotEvent.h"

#include <algorithm>

#include "JackpotEventStartWindow.h"
#include "app/connection/RequireMembers.h"
#include "app/features/LateNews.h"
#include "app/player/User.h"
#include "app/services/Projects.h"
#include "framework/texts/Locale.h"
#include "framework/values/EnumUtils.h"
#include "framework/values/StringConverter.h"
#include "slot_machine/actions/IJackpotEvent.h"
#include "slot_machine/machine/PlayedSlot.h"
#include "ui/windows/MessageBox.h"

namespace events::jackpot_event {

using framework::JsonObject;

static const app::OnlyIn projects{app::ProjectType::VelmoraSlots, app::ProjectType::CobbletonSlots};

static const AddEvent<JackpotEvent> jackpotEvent(9, {.configuration = "eventJackpot.configuration",
                                                     .saysWhoAsks = false,
                                                     .bundle = "jackpotevent",
                                                     .window = "StartWindow",
                                                     .openWindow = JackpotEventStartWindow::Open,
                                                     .news = "eventJackpot"});

// --- Records

static Tier ReadTier(const JsonObject& reply) {
  // A type that isn't in Tier counts as minor, so one unknown word doesn't cost the player the
  // whole configuration.
  return framework::EnumUtils::TryGetValueByLowerCaseString<Tier>(reply.GetString("type"))
      .value_or(Tier::minor);
}

// The start of the count is moved back by the age of the news, so that a jackpot read late has
// already grown by that time.
JackpotEventData::JackpotEventData()
    : _toldAt(engine::World::Current().Now().real - app::LateNews::Age()) {}

void JackpotEventData::OnRead(const JsonObject& reply) { type = ReadTier(reply); }

int64_t JackpotEventData::Amount() const {
  // The cast drops parts of a second. With moneyInit 1000, 3 a second and 10 seconds since the
  // hit, the amount is 1030 at first and, after 10.5 seconds, 1000 + 3 * (10 + 10) = 1060.
  const auto sinceThen = int64_t(engine::World::Current().Now().real - _toldAt);
  return moneyInit + moneyForSecond * (secondsFromLastHit + sinceThen);
}

// Nobody goes without their coins for want of a date.
void JackpotEventRewardData::OnRead(const JsonObject& reply) {
  type = ReadTier(reply);
  // If the parsing throws, nothing is assigned and date keeps the moment when the record was made.
  engine::World::Current().Guard(
      [&] { date = framework::StringConverter::ServerDateFromString(reply.GetString("hitAt")); });
}

JackpotEventRewards RewardsIn(const JsonObject& reply) {
  JackpotEventRewards rewards;
  for (const JsonObject& reward : reply.GetArray("reward", {}).AsObjects())
    rewards.push_back(reward.ToObject<JackpotEventRewardData>());
  return rewards;
}

void JackpotEventConfig::OnRead(const JsonObject& config) {
  app::RequireMembers(config, {"jackpots"});
  // Tiers sort by their order in the enum. Equal ones stay as the server sent them, as the sort is
  // stable.
  std::ranges::stable_sort(jackpots, {}, &JackpotEventData::type);
}

// The rewards lie beside the configuration in the reply, not inside it, so OnRead can't see them.
void JackpotEventConfig::ReadAround(const JsonObject& config, const JsonObject& reply) {
  EventState::ReadAround(config, reply);
  rewards = RewardsIn(reply);
}

// The pointers lead into jackpots: they hold only as long as this configuration lives and its list
// stays unchanged.
std::vector<const JackpotEventData*> JackpotEventConfig::GetJackpotsForSlot(const std::string& slot) const {
  std::vector<const JackpotEventData*> found;
  for (const JackpotEventData& jackpot : jackpots)
    if (jackpot.slotId == slot) found.push_back(&jackpot);
  return found;
}

// Compares the amounts of this moment, so a jackpot that grows faster may take the lead later. Of
// equal ones the first wins, which is the lower tier.
const JackpotEventData* JackpotEventConfig::GetMaxJackpot() const {
  const auto largest = std::ranges::max_element(jackpots, {}, &JackpotEventData::Amount);
  return largest == jackpots.end() ? nullptr : &*largest;
}

// An ownBet of 0 means that there is none to go back to. With ownBet 5 and jackpotBets {10}, a bet
// of 10 becomes 5, while 20 stays as it is.
int JackpotEventConfig::BetWhenOver(int bet) const {
  return ownBet > 0 && std::ranges::count(jackpotBets, bet) > 0 ? ownBet : bet;
}

// --- The event

namespace {

// What the slots themselves ask.
class InSlots : public slot_machine::IJackpotEvent {
 public:
  explicit InSlots(engine::Ref<JackpotEvent> event) : _event(std::move(event)) {}
  Bets GetBets() const override {
    if (!_event || !_event->Running()) return {};
    const JackpotEventConfig& now = _event->Now();
    return {now.availableBets, now.jackpotBets, now.betsWindowBets};
  }
  // Each pointer shares ownership of the whole state but points at one jackpot in it. So a caller
  // may keep it after the event has dropped that state.
  std::vector<std::shared_ptr<const app::IJackpotData>> JackpotsOf(const std::string& slot) const override {
    std::vector<std::shared_ptr<const app::IJackpotData>> jackpots;
    if (_event)
      for (const JackpotEventData* jackpot : _event->JackpotsOf(slot))
        jackpots.emplace_back(_event->GetState(), jackpot);
    return jackpots;
  }

 private:
  engine::Ref<JackpotEvent> _event;
};

}  // namespace

JackpotEvent::JackpotEvent(EventNames names) : EventOf(std::move(names)) {
  slot_machine::IJackpotEvent::SetCurrent(std::make_shared<InSlots>(this));
}

std::vector<const JackpotEventData*> JackpotEvent::JackpotsOf(const std::string& slot) const {
  // The time is checked besides Running(), so the jackpots vanish when it runs out even if the
  // state still stands.
  if (!Running() || Now().endIn.Left() <= 0) return {};
  return Now().GetJackpotsForSlot(slot);
}

void JackpotEvent::OnStateReceived(const State& state) {
  // The old tick stops first, or two would run side by side after a second state. Without a state
  // none is started.
  _ticks.Stop();
  if (state) _ticks = _tasks.Run(Tick());
  EventOf::OnStateReceived(state);
}

// Has no end of its own: it runs until _ticks is stopped. It goes on past the end of the time,
// which lets listeners find out that JackpotsOf is now empty.
engine::Task<> JackpotEvent::Tick() {
  for (;;) {
    co_await engine::Seconds(1);
    engine::World::Current().Raise(OnJackpotUpdate);
  }
}

void JackpotEvent::ResetState() {
  // Must be read before the base class resets the state that it depends on. A reset while time is
  // left brings no message.
  const bool isOver = Running() && Now().endIn.Left() <= 0;
  EventOf::ResetState();
  if (isOver) _tasks.Run(TellEnd());
}

engine::Task<> JackpotEvent::TellEnd() {
  using framework::Locale;
  // The message waits until the slot is at rest, so it doesn't break into a spin.
  co_await engine::Until([] { return slot_machine::IsAtRest(slot_machine::FindPlayedSlot()); });
  ui::MessageBox::Show({Locale::GetText("jackpot_event_end_title"),
                        Locale::GetText("jackpot_event_end_descr"),
                        {Locale::GetText("ok")}});
}

// The server goes on telling of the last winners: the player hears of each win once.
std::vector<std::shared_ptr<const JackpotEventData>> JackpotEvent::PopJackpotsToShow() {
  std::vector<std::shared_ptr<const JackpotEventData>> news;
  if (!Running() || !app::User::UserData()) return news;
  for (const JackpotEventData& jackpot : Now().jackpots) {
    const auto& winner = jackpot.winner;
    if (!winner || winner->userId == app::User::UserData()->id) continue;
    // A jackpot not seen before starts at 0, so its first winner is news. After a reward of 500 is
    // told, another 500 is silent and 700 is told.
    int64_t& told = _toldRewards[{jackpot.slotId, jackpot.type}];
    if (std::exchange(told, winner->reward) != winner->reward) news.emplace_back(GetState(), &jackpot);
  }
  return news;
}

}  // namespace events::jackpot_event
