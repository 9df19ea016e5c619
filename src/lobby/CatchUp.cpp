#include <algorithm>

#include "IOpenToAllLobby.h"
#include "LobbyController.h"
#include "app/features/FeatureManagersContainer.h"
#include "app/player/UserServices.h"
#include "app/services/AskUntilAnswered.h"
#include "app/services/ServiceInitializer.h"
#include "app/slot/HeldMachine.h"
#include "app/slot_list/AssetBundleManagerInitializer.h"
#include "engine/UntilOrAfter.h"
#include "engine/World.h"
#include "gifts/TimeBonusPresenter.h"
#include "slot_machine/machine/PlayedSlot.h"

namespace lobby {

using namespace engine;
using namespace app::ServiceProvider;
using slot_machine::FindPlayedSlot;

namespace {

// Asks for all that the game knows once it may be old. Who comes back to the running game after a while finds
// it as it is now: events have ended or begun, and coins may have changed on another device. So does who has
// moved on before the server has done what they wanted.
class CatchUp : public Object {
 public:
  CatchUp();

 private:
  void OnPause(bool paused);
  void Begin();

  double _leftAt = 0;
  bool _isAway = false;
  Connection _paused, _lateChange;
  TaskHandle _asking;
  Tasks _tasks;
};

}  // namespace

constexpr app::Service<CatchUp> catchUp{"catchUp"};
static const app::ServiceInitializer catchUpInitializer(catchUp,
                                                        app::Needs(serverConnection, userServices,
                                                                   availableSlotsInfo, assetBundleManager,
                                                                   featureManagersContainer),
                                                        [](auto...) { return std::make_shared<CatchUp>(); });

// The coins come first: once the server has told them, it can be reached again. In a slot the player may spin
// meanwhile, and the profile would tell too early what the reels are going to win.
static Task<> RefreshCoins() {
  using Profile = app::UserServices::Profile;
  const auto machine = FindPlayedSlot();
  if (!machine) {
    co_await userServices->RefreshUserData();
    co_return;
  }
  const uint64_t version = userServices->Version();
  const bool isIdle = machine->IsReady();
  const auto ask = [](std::function<void(Profile)> onSuccess, app::CommandReply::OnError onError) {
    app::GetUserProfileCommand(serverConnection.Find()).GetUserProfile(onSuccess, onError);
  };
  const auto profile = co_await app::AskUntilAnswered<Profile>(serverConnection.Find(), "Coins", ask);
  if (isIdle && userServices->Version() == version) userServices->UpdateUserData(profile);
}

// The slot and the features, too, would tell it too early: they are asked between two spins. Outside of slots
// there is nothing to hold.
static Task<std::shared_ptr<app::HeldMachine>> HoldAtRest() {
  const auto machine = FindPlayedSlot();
  co_await Until([machine] { return !machine || machine->FreeSpinsLeft() <= 0; });
  if (!machine) co_return nullptr;
  const auto held = std::make_shared<app::HeldMachine>(machine);
  co_await Until([machine] { return !machine || !machine->IsBusy(); });
  co_return held;
}

static bool AreFeaturesOld() {
  return std::ranges::any_of(featureManagersContainer->GetAll<app::IEventPresenter>(),
                             &app::IEventPresenter::IsOld);
}

// Where an event had let the player in, and is over, the server would refuse.
static bool IsOpen(const std::string& slotName) {
  const auto* const slots = userServices->Slots();
  const auto* const slot = slots ? slots->GetSlotInfo(slotName) : nullptr;
  const auto openToAll = featureManagersContainer->Get<IOpenToAllLobby>();
  return !slot || slot->isAvailable || (openToAll && openToAll->IsOpened(slotName));
}

// A slot's rules come last: a quest that was done on another device is gone once its map has been asked for.
static Task<> AskAnew() {
  serverConnection->Cache().ClearAll();
  featureManagersContainer->MarkAsOld();
  co_await RefreshCoins();
  assetBundleManager->Refresh();  // new events may have new looks
  const auto held = co_await HoldAtRest();
  featureManagersContainer->RequestNewState();
  app::PresenterOf<TimeBonusPresenter>().RequestConfig();
  const SceneObject& scene = World::Current().scenes.Active();
  if (const auto lobby = scene.Find<LobbyController>()) lobby->RefreshSlots();
  const auto machine = FindPlayedSlot();
  constexpr double patience = 5;
  co_await UntilOrAfter(patience, [machine] { return !machine || !AreFeaturesOld(); });
  if (machine && IsOpen(machine->Name())) machine->UpdateConfiguration();
}

CatchUp::CatchUp()
    : _paused(World::Current().Paused.Connect([this](bool paused) { OnPause(paused); })),
      _lateChange(serverConnection->OnLateChange.Connect([this] { Begin(); })) {}

void CatchUp::OnPause(bool paused) {
  constexpr double aWhile = 60;  // seconds; a dialog of the phone takes less
  const double now = World::Current().Now().real;
  if (!std::exchange(_isAway, paused)) _leftAt = now;
  if (!paused && now - _leftAt >= aWhile) Begin();
}

void CatchUp::Begin() {
  _asking.Stop();
  _asking = _tasks.Run(AskAnew());
}

}  // namespace lobby
