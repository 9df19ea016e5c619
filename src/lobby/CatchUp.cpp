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
  void Begin(bool isLateChange);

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
// meanwhile, and the profile would tell too early what the reels are going to win. Other experience than
// before means that they have played on another device, unless a spin from here was under way.
static Task<bool> RefreshCoins() {
  using Profile = app::UserServices::Profile;
  const auto machine = FindPlayedSlot();
  const Profile known = userServices->UserData();
  if (!machine || !known) {
    co_await userServices->RefreshUserData();
    co_return false;
  }
  const uint64_t version = userServices->Version();
  const bool isIdle = machine->IsReady();
  const auto ask = [](std::function<void(Profile)> onSuccess, app::CommandReply::OnError onError) {
    app::GetUserProfileCommand(serverConnection.Find()).GetUserProfile(onSuccess, onError);
  };
  const auto profile = co_await app::AskUntilAnswered<Profile>(serverConnection.Find(), "Coins", ask);
  if (isIdle && userServices->Version() == version) userServices->UpdateUserData(profile);
  co_return isIdle && profile->id == known->id && profile->exp != known->exp;
}

// What is asked between two spins can't tell what the next one will bring. Outside of slots there is nothing
// to hold.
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

// The machine rests only until the questions have left: no player waits for their answers. A slot's rules are
// asked for where they may have changed, after play on another device and in a quest. One that was done there
// is gone once its map has been asked for, so its slot's rules come last. The player waits for them only
// where something is known to have changed. Where an event had let the player in, and is over, the server
// would refuse.
static Task<> AskAnew(bool isLateChange) {
  serverConnection->Cache().ClearAll();
  featureManagersContainer->MarkAsOld();
  const bool hasPlayedElsewhere = co_await RefreshCoins();
  assetBundleManager->Refresh();  // new events may have new looks
  auto held = co_await HoldAtRest();
  featureManagersContainer->RequestNewState();
  app::PresenterOf<TimeBonusPresenter>().RequestConfig();
  const SceneObject& scene = World::Current().scenes.Active();
  if (const auto lobby = scene.Find<LobbyController>()) lobby->RefreshSlots();
  const auto machine = FindPlayedSlot();
  if (machine && machine->CurrentQuest()) {
    held.reset();
    constexpr double patience = 5;
    co_await UntilOrAfter(patience, [machine] { return !machine || !AreFeaturesOld(); });
    held = co_await HoldAtRest();
  } else if (!hasPlayedElsewhere) {
    co_return;
  }
  if (!machine || !IsSlotOpen(machine->Name())) co_return;
  if (hasPlayedElsewhere || isLateChange)
    machine->UpdateConfiguration();
  else
    machine->CheckConfiguration();
}

CatchUp::CatchUp()
    : _paused(World::Current().Paused.Connect([this](bool paused) { OnPause(paused); })),
      _lateChange(serverConnection->OnLateChange.Connect([this] { Begin(true); })) {}

void CatchUp::OnPause(bool paused) {
  constexpr double aWhile = 60;  // seconds; a dialog of the phone takes less
  const double now = World::Current().Now().real;
  if (!std::exchange(_isAway, paused)) _leftAt = now;
  if (!paused && now - _leftAt >= aWhile) Begin(false);
}

void CatchUp::Begin(bool isLateChange) {
  _asking.Stop();
  _asking = _tasks.Run(AskAnew(isLateChange));
}

}  // namespace lobby
