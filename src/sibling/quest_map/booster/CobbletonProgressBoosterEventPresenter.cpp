/*
 * Keeps the state of the player's boosters and of the one on sale. A state is read from the
 * configuration by OnRead and ReadAround, or put together by TakeOver from an answer that has the
 * boosters alone. OnStateReceived then starts a watch that asks the server again once the first
 * booster or the offer is over. First, OnSale and TakeNewOffer return pointers into the present
 * state, so callers must not hold them across a change of state. CheckBoosters opens the start
 * window, whose coins are claimed through CollectBooster; CollectSilently claims them without a
 * window.
 */
#include "CobbletonProgressBoosterEventPresenter.h"

#include "CQProgressBoosterEventStartWindow.h"
#include "app/player/UserServices.h"
#include "app/rewards/IRewardsUI.h"
#include "app/services/Projects.h"
#include "engine/World.h"
#include "slot_machine/machine/PlayedSlot.h"
#include "ui/windows/WindowManager.h"

namespace sibling::quest_map {

using namespace engine;
using framework::JsonObject;

static const app::OnlyIn projects{app::ProjectType::CobbletonSlots};

static const events::AddEvent<CobbletonProgressBoosterEventPresenter> boosters(
    app::PresenterInitializer::behindAll, {.configuration = "questXp.config",
                                           .bundle = "events/cq_booster",
                                           .rightCorner = "Button",
                                           .openWindow = CQProgressBoosterEventStartWindow::OpenWhatIsNext});

// The type is matched by name here, apart from the described fields. An unknown name leaves it as
// it was, which is Undefined for a fresh booster.
void CQProgressBoosterInfo::OnRead(const JsonObject& reply) {
  const std::string name = reply.GetString("type");
  for (const auto& known : NamedValues(CQProgressBoosterType()))
    if (known.name == name) type = known.value;
}

// Null entries are skipped and a missing list gives an empty one. The order is kept, and it
// matters: the entry at index 0 is the one that runs or is next.
static std::vector<CQProgressBoosterInfo> ReadBoosters(const JsonObject& reply) {
  std::vector<CQProgressBoosterInfo> boosters;
  for (const framework::Json& item : reply.GetArray("active", {}))
    if (const auto booster = JsonObject::FromObject(item))
      boosters.push_back(booster.ToObject<CQProgressBoosterInfo>());
  return boosters;
}

void CQProgressBoosterEventConfig::OnRead(const JsonObject& record) {
  // The event as a whole has no end; the times that run out are those of the single boosters and
  // of the offer.
  endIn = always;
  if (const auto offer = record.GetObject("payment")) payment = offer.ToObject<CQProgressBoosterInfo>();
  activeList = ReadBoosters(record);
}

// Both flags stand in the reply around the record, so OnRead, which is given the record alone,
// can't read them.
void CQProgressBoosterEventConfig::ReadAround(const JsonObject&, const JsonObject& reply) {
  showActivateWindow = reply.GetBoolean("showActivateWindow");
  showWindow = reply.GetBoolean("showEventPresentationWindow");  // of the one on sale
}

const CQProgressBoosterInfo* CQProgressBoosterEventConfig::GetActiveBooster(size_t index) const {
  return index < activeList.size() ? &activeList[index] : nullptr;
}

CobbletonProgressBoosterEventPresenter& CobbletonProgressBoosterEventPresenter::Current() {
  return app::PresenterOf<CobbletonProgressBoosterEventPresenter>();
}

// Only these three types are left out, so a type added to the enum later counts unless it is named
// here.
bool CobbletonProgressBoosterEventPresenter::IsQuestValid(const app::ISlotXQuest& quest) {
  using enum app::SlotXQuestTypes;
  const auto type = quest.Type();
  return type != break_n_chains && type != break_n_chains_for_m_bets && type != make_n_spins_for_free;
}

static bool IsOver(const CQProgressBoosterInfo& booster) { return booster.endIn.Left() <= 0; }

// Looks at the first entry only. Once that is over the result is null, even with a second booster
// in the list, until a new state puts that one in front.
const CQProgressBoosterInfo* CobbletonProgressBoosterEventPresenter::First() const {
  const auto* const first = Running() ? Now().GetActiveBooster(0) : nullptr;
  return first && IsOver(*first) ? nullptr : first;
}

const CQProgressBoosterInfo* CobbletonProgressBoosterEventPresenter::OnSale() const {
  return Running() && Now().payment && !IsOver(*Now().payment) ? &*Now().payment : nullptr;
}

// The mark is cleared even if there is no offer to return, so a second call gives null until the
// mark is set again.
const CQProgressBoosterInfo* CobbletonProgressBoosterEventPresenter::TakeNewOffer() {
  const bool isNew = IsToBeAnnounced();
  SetToBeAnnounced(false);
  return isNew ? OnSale() : nullptr;
}

void CobbletonProgressBoosterEventPresenter::UpdateConfigAndCheckBoosters() {
  // A question under way is dropped and asked anew, as its answer could lack what has been given
  // since.
  _question.Stop();
  _question = _tasks.Run(AskAndCheckBoosters());
}

// What the player has just been given comes also when an answer gets lost, and in a slot once it is at rest.
// Who has left that for the map goes on to the quests there.
Task<> CobbletonProgressBoosterEventPresenter::AskAndCheckBoosters() {
  // Noted before the waits, because the player may have left the slot by the time they end.
  const bool isInSlot = bool(slot_machine::FindPlayedSlot());
  co_await Refresh();
  co_await Until([] { return slot_machine::IsAtRest(slot_machine::FindPlayedSlot()); });
  const auto map = World::Current().scenes.Active().Find<LobbySlotXIslandsController>();
  // The map is passed on only if the question was asked in a slot. Asked elsewhere, the window
  // gets none, and then only an endless_sale booster leads to the quests, by its button.
  CheckBoosters(isInSlot ? map : nullptr);
}

void CobbletonProgressBoosterEventPresenter::CheckBoosters(Ref<LobbySlotXIslandsController> map) {
  if (!Running()) return;
  const auto& all = Now().activeList;
  // Finds the first entry whose wasWindow is false. With true, false, false that is the second;
  // the third has to wait for a later check.
  const auto isNew = std::ranges::find(all, false, &CQProgressBoosterInfo::wasWindow);
  if (isNew == all.end()) return;
  using Window = CQProgressBoosterEventStartWindow;
  auto& windows = ui::WindowManager::Current();
  windows.CancelWindow(Window::type);  // what it would tell is old by now
  // An open window isn't replaced. The booster found here keeps its wasWindow of false, so a later
  // check can find it again.
  if (!windows.IsWindowOpened(Window::type)) Window::Show({*isNew, std::move(map)});
}

// The booster is taken by value, since the state it came from may be replaced while this waits.
Task<> CobbletonProgressBoosterEventPresenter::CollectBooster(CQProgressBoosterInfo booster,
                                                              Ref<SceneObject> button) {
  co_await Collect(button, {{app::ResourceType::Coins, booster.coins}},
                   Deed{.name = "window",
                        .arguments = {{"id", booster.id}},
                        .failure = app::IRewardsUI::waitsForNextVisit});
}

// For who spins without having been told of it. What comes of it, the next state tells.
void CobbletonProgressBoosterEventPresenter::CollectSilently(const CQProgressBoosterInfo& booster) {
  const auto refresh = [] { app::ServiceProvider::userServices->RefreshUserData(); };
  const auto fail = [refresh](const std::string& error) {
    framework::Log::Error(error);
    refresh();  // the answer alone may be lost
  };
  app::CommandReply::Tell(*app::ServiceProvider::serverConnection, app::Change("questXp.window"),
                          {{"id", booster.id}}, refresh, fail);
}

// This answer has the player's boosters only.
void CobbletonProgressBoosterEventPresenter::TakeOver(const JsonObject& reply, uint64_t number) {
  // The state held is const and shared, so a copy is changed and then set. The offer and
  // showActivateWindow carry over from it, as the reply has neither; if the event isn't running,
  // the copy starts from defaults.
  const auto state =
      std::make_shared<CQProgressBoosterEventConfig>(Running() ? Now() : CQProgressBoosterEventConfig());
  state->endIn = events::EventState::always;
  // The copied flag belongs to an earlier answer and could have the same offer announced twice.
  state->showWindow = false;
  state->activeList = ReadBoosters(reply);
  SetState(State(std::shared_ptr<const CQProgressBoosterEventConfig>(state)), number);
}

void CobbletonProgressBoosterEventPresenter::OnStateReceived(const State& state) {
  // The old watch goes first, so there is one at most. An empty state leaves none.
  _end.Stop();
  if (state) _end = _tasks.Run(AskOnceOneIsOver());
  EventOf::OnStateReceived(state);
}

Task<> CobbletonProgressBoosterEventPresenter::AskOnceOneIsOver() {
  // The state is fetched inside the condition, so each test sees the present one. The watch asks
  // only once; the state that the answer brings starts the next watch.
  co_await Until([this] {
    const CQProgressBoosterEventConfig& now = Now();
    const auto* const first = now.GetActiveBooster(0);
    return (now.payment && IsOver(*now.payment)) || (first && IsOver(*first));
  });
  co_await Seconds(1);  // the server's clock may be a little behind
  co_await Refresh();
}

}  // namespace sibling::quest_map
