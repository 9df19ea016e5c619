/*
 * Follows the stamp card as the server reports it and decides when its windows open. A state that
 * arrives passes through OnStateReceived, which compares its stamps with those of the state before
 * and shows the stamp window when there are more. Apart from that, an offer waits for coins that
 * can be had and for reels at rest, then opens the reward window. A claim holds the offer back
 * through _wasClaimed until a state without coins arrives or OfferReward() is called.
 */
#include "CashbackPresenter.h"

#include "CashbackWindows.h"
#include "app/services/Projects.h"
#include "app/services/SlotGlobalEvents.h"
#include "engine/World.h"
#include "slot_machine/machine/PlayedSlot.h"
#include "ui/FeaturePlace.h"
#include "ui/windows/WindowManager.h"

namespace events::cashback {

using namespace engine;

static const app::OnlyIn projects{app::ProjectType::VelmoraSlots, app::ProjectType::CobbletonSlots};

static const AddEvent<CashbackPresenter> cashback(17, {.configuration = "cashBack.config",
                                                       .saysWhoAsks = false,
                                                       .bundle = "cashback",
                                                       .changesBank = true});

// What the time has left over can still be had.
void CashbackConfig::OnRead(const framework::JsonObject&) {
  // HasTimeLeft() is false after this, because it asks for less than always.
  if (canCollect && endIn.Left() <= 0) endIn = always;
}

// The account that the player has just connected may have another card. Its stamps aren't new.
CashbackPresenter::CashbackPresenter(EventNames names) : EventOf(std::move(names)) {
  OfferReward();
  const auto globalEvents = app::ServiceProvider::globalEvents.Find();
  if (!globalEvents) return;
  _loggedIn = globalEvents->OnUserLoggedIn.Connect([this](const auto&) { ResetState(); });
}

// A new player's stamps aren't new.
void CashbackPresenter::OnPlayerChanged() {
  EventOf::OnPlayerChanged();
  ResetState();
}

void CashbackPresenter::OnStateReceived(const State& state) {
  // Without a state before there is nothing to compare with: 2 after nothing stays silent, 2 after
  // 1 opens the window, and 0 after 4 is a new card.
  if (state && _stampsBefore && *_stampsBefore < state->stampsCount)
    CashbackStampWindow::Show({state->stampsCount});
  _stampsBefore = state ? std::optional(state->stampsCount) : std::nullopt;
  if (!state || !state->canCollect) _wasClaimed = false;
  EventOf::OnStateReceived(state);
}

void CashbackPresenter::OfferReward() {
  _wasClaimed = false;
  _offer = OfferBy([this] {
    // An earlier wait ends first, so that no two of them open the window.
    _opening.Stop();
    if (Running() && Now().canCollect && !_wasClaimed) _opening = _tasks.Run(OpenRewardWindow());
  });
}

// Reels under an open window don't count, nor does a missing slot, so the reward doesn't wait for
// them.
static bool AreReelsSeenTurning() {
  const auto slot = slot_machine::FindPlayedSlot();
  return slot && slot->IsBusy() && !ui::WindowManager::Current().IsAnyWindowOpened();
}

// Where the state has grown old by then, the next one offers it.
Task<> CashbackPresenter::OpenRewardWindow() {
  // The card may change during the wait, so what can be had is asked again after it.
  co_await Until([] { return !AreReelsSeenTurning(); });
  if (!IsBusy() && Running() && Now().canCollect) CashbackRewardWindow::Open();
}

Task<> CashbackPresenter::Claim(Ref<SceneObject> button) {
  // Set before the request, so that a state which arrives meanwhile doesn't offer the same coins
  // again. A failure leaves it set.
  _wasClaimed = true;
  const ui::Rewards reward{{app::ResourceType::Coins, Now().estimatedReward}};
  co_await Collect(std::move(button), reward, "claimMoney");
}

void CashbackPresenter::Debug(int seconds) {
  Send("cashBack.debug", {{"debugSeconds", seconds}, {"debugMoney", 0}, {"debugStamps", 0}});
}

void CashbackPresenter::Send(const std::string& command, const framework::JsonObject& arguments) {
  const auto read = [this](const framework::JsonObject& reply) { return Read(reply); };
  // The number is taken as the command is sent, not as the reply comes.
  const std::function<void(State)> onSuccess =
      IfAlive(this, [this, number = TakeNumber()](const State& state) { SetState(state, number); });
  app::CommandReply::Ask(*app::ServiceProvider::serverConnection, command, arguments, read, onSuccess,
                         IfAlive(this, &CashbackPresenter::ProcessError));
}

namespace {

// A new lobby offers again what couldn't be had.
class CashbackInLobby : public Component {
 public:
  void OnStart() override { TheEvent().OfferReward(); }
  DESCRIBE(CashbackInLobby, (Component))
};
REGISTER(CashbackInLobby)
const ui::PartOfPlace inLobby("Lobby", "cashback/lobby");

}  // namespace

}  // namespace events::cashback
