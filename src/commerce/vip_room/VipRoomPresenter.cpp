/*
 * Keeps track of whether the VIP room is open to the player, and turns what the server says about
 * it into windows. The presenter's state comes from two sides: the reply to vipRoom.configuration,
 * which is handled in OnStateReceived, and a spin's vipRoomOpen notification, which ends in Open.
 * Both set _isKnown and _isAnnounced, so that a later reply stays silent about an opening that was
 * announced before. The parser gathers whatever windows a spin's notifications call for into one
 * row of actions.
 */
#include "VipRoomPresenter.h"

#include "VipRoomWindows.h"
#include "app/features/FeatureManagersContainer.h"
#include "app/player/UserServices.h"
#include "app/services/Projects.h"
#include "app/slot/Actions.h"
#include "app/slot/SpinAnimationInARow.h"
#include "commerce/vip/VipStatusPresenter.h"
#include "slot_machine/machine/SlotMachineDriver.h"

namespace commerce {

using engine::World;
using framework::JsonArray;
using framework::JsonObject;
namespace ServiceProvider = app::ServiceProvider;

REGISTER(VipRoomNotificationParser)

static const app::OnlyIn projects{app::ProjectType::VelmoraSlots, app::ProjectType::CobbletonSlots};

static const app::PresenterInitializer vipRoomPresenter(6, [] {
  return std::make_shared<VipRoomPresenter>(*ServiceProvider::serverConnection);
});

VipRoomPresenter& VipRoomPresenter::Current() { return app::PresenterOf<VipRoomPresenter>(); }

// Only the first entry counts: a list that starts with an amount of 500 gives 500, whatever
// follows. A missing or empty list gives 0.
static int64_t ReadJackpot(const JsonArray& jackpots) {
  return jackpots && jackpots.Count() > 0 ? jackpots.GetObject(0).GetInt64("amount") : 0;
}
void VipRoomAvailability::OnRead(const JsonObject& config) {
  jackpot = ReadJackpot(config.GetArray("jackPot"));
}

// Another player has to find the way into the room anew.
VipRoomPresenter::VipRoomPresenter(app::IServerConnection& connection) : _connection(connection) {
  // The flags go back together with the state. With _isKnown still set, the next player's first
  // reply would count as news and announce a room they have had all along; with _isAnnounced still
  // set, a real opening would stay silent.
  const auto forget = [this](const auto&) {
    _isKnown = _isAnnounced = false;
    ResetState();
  };
  _userChange += ServiceProvider::userServices->OnUserChanged.Connect(forget);
  _userChange += ServiceProvider::userServices->OnUserInitialized.Connect(forget);
}

// Asks for the status each time and stores nothing, so this way in ends as soon as IsVip says no.
static bool IsOpenByStatus() {
  const bool isForVips = app::CurrentProject() == app::ProjectType::CobbletonSlots;
  return isForVips && VipStatusPresenter::Current().IsVip();
}

bool VipRoomPresenter::IsAvailable() const { return IsOpenForGood() || IsOpenByStatus(); }

void VipRoomPresenter::RequestConfig() {
  // An opening for good needs no second look. Those who are in by status alone still ask, since
  // that can end.
  if (!IsOpenForGood()) EventPresenter::RequestConfig();
}

void VipRoomPresenter::GetConfigApi(OnConfig onSuccess, OnFailure onError) {
  const auto read = [](const JsonObject& data) {
    return app::CommandReply::Read<VipRoomAvailability>(data.GetObject("config", JsonObject()));
  };
  app::CommandReply::Ask(_connection, "vipRoom.configuration", {}, read, std::move(onSuccess),
                         std::move(onError));
}

// It is no news to who has the room by their status.
static void Announce(const VipRoomAvailability& config) {
  if (IsOpenByStatus()) return;
  if (app::CurrentProject() == app::ProjectType::DuskwaterSlots)
    framework::Log::Warning("Try open VIP Room Available window in project that not support it.");
  else
    VipRoomAvailableWindow::Show(config.jackpot);
}

void VipRoomPresenter::OnStateReceived(const State& state) {
  // Raised for a null state as well, because losing the state can close the room too.
  World::Current().Raise(OnAvailabilityChanged);
  if (!state) return;
  // The first reply only tells how things stood. If it says available = false, _isKnown becomes
  // true and nothing shows; a second one with available = true is then news. showWindow makes even
  // a first reply news. The exchange stands left of || so that it runs in either case.
  const bool isNews = std::exchange(_isKnown, true) || state->showWindow;
  // The order matters: a closed room must not use up _isAnnounced, and a room found open by the
  // first reply must set it although nothing is shown, or the next reply would announce it.
  if (state->available && !std::exchange(_isAnnounced, true) && isNews) Announce(*state);
}

void VipRoomPresenter::Open(const VipRoomAvailability& config) {
  // Set ahead of SetState: should that lead to OnStateReceived, the announcement there is skipped
  // and the one below is not doubled.
  _isKnown = _isAnnounced = true;
  SetState(std::make_shared<IVipRoomAvailability>(config));
  Announce(config);
}

void VipRoomNotificationParser::OnStart() { slot_machine::SlotMachineDriver::Join(*this); }

std::shared_ptr<app::IAction> VipRoomNotificationParser::TryParse(
    const app::INotificationsContainer& notifications, engine::Ref<app::ISlotMachine> slotMachine) {
  const auto open = [](const JsonObject& notification) -> std::function<void()> {
    const JsonObject config = notification.GetObject("config");
    if (!config || !config.GetBoolean("showWindow")) return nullptr;
    // The room is read now and kept by value, since the window is shown later, when its turn in
    // the row comes.
    return [room = config.ToObject<VipRoomAvailability>()] { VipRoomPresenter::Current().Open(room); };
  };
  const auto offerCoins = [&](const JsonObject& notification) -> std::function<void()> {
    return [offer = VipRoomOffer{notification.GetString("payment"), slotMachine}] {
      VipRoomNotEnoughForJackpotWindow::Show(offer);
    };
  };
  const auto invite = [](const JsonObject& notification) -> std::function<void()> {
    const JsonArray config = notification.GetArray("config");
    if (!config) return nullptr;
    return [jackpot = ReadJackpot(config)] { VipRoomPlayWindow::Show(jackpot); };
  };

  auto actions = std::make_shared<app::SpinAnimationInARow>();
  bool isEmpty = true;
  // A reader returns the function that shows its window, or an empty one when there is nothing to
  // show, which adds no action.
  const auto append = [&](const char* type, const auto& read) {
    ForEachNotifWithType(notifications, type, [&](const JsonObject& notification) {
      const std::function<void()> show = read(notification);
      if (!show) return;
      actions->AppendAction(std::make_shared<app::AnonymousAction>(show));
      isEmpty = false;
    });
  };
  // These calls set the order of the row, however the notifications were mixed: openings, then
  // offers of coins, then invitations.
  append("vipRoomOpen", open);
  append("vipSlotPayment", offerCoins);
  append("vipSlotPlay", invite);
  return isEmpty ? nullptr : actions;
}

}  // namespace commerce
