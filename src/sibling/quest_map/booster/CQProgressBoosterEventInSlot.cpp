/*
 * Shows the player's progress booster inside a slot: an icon beside the quest's progress, another
 * at the spin button, and a rocket that flies from the second to the first. Both icons decide by
 * the same quest test and are updated when the current quest changes. A spin goes through OnSpin
 * into Launch, which hides the button's icon, waits for the rocket and then requests the
 * configuration. A booster that comes with a spin's notifications takes another way: TryParse
 * turns it into an action that opens the start window.
 */
#include "CQProgressBoosterEventInSlot.h"

#include <cmath>
#include <numbers>

#include "CQProgressBoosterEventStartWindow.h"
#include "app/slot/Actions.h"
#include "engine/World.h"
#include "engine/motion/Path.h"
#include "slot_machine/machine/SlotMachineDriver.h"
#include "ui/FeaturePlace.h"
#include "ui/sound/AudioPlayer.h"

namespace sibling::quest_map {

using namespace engine;
using Boosters = CobbletonProgressBoosterEventPresenter;

REGISTER(CQProgressBoosterEventProgressIconController)
REGISTER(CQProgressBoosterEventRocketAnimation)
REGISTER(CQProgressBoosterEventSpinBtnIconController)
REGISTER(CQProgressBoosterSpinNotificationParser)
static const ui::PartOfPlace atProgress("Quest", "booster/progress"), atSpin("SpinButton", "booster/spin"),
    inSlot("Slot", "booster/slot");

// No quest, a finished one and a type that boosters don't count for all give false. The null test
// has to come first, since the other two dereference the quest.
static bool CountsFor(const std::shared_ptr<app::ISlotXQuest>& quest) {
  return quest && !quest->IsFinished() && Boosters::IsQuestValid(*quest);
}

void CQProgressBoosterEventProgressIconController::Init(Presenter presenter) {
  BaseUIComponent::Init(std::move(presenter));
  // The condition below also reads the current quest, which is not part of the booster handed to
  // it, so a change of quest has to ask for the update itself.
  _connections += _presenter->OnCurrentQuestUpdate.Connect([this] { icon->Update(); });
  icon->Follow([this](const CQProgressBoosterInfo& booster) {
    return booster.started && CountsFor(_presenter->CurrentQuest());
  });
}

Task<> CQProgressBoosterEventRocketAnimation::Fly(Vector2 from, Ref<SceneObject> endPoint) {
  Owner().SetActive(true);
  Transform& rocket = Owner().transform;
  if (launchSound) ui::AudioPlayer::PlayOneShot(launchSound, ui::Channels::Fx);
  rocket.SetWorldPosition(from);
  // The target's position is read anew in each frame, so the rocket follows an end point that
  // moves, and the flight ends early when that object is gone. At 0.7 of 1.4 seconds, part is 0.5.
  for (double flown = 0; flown < animationLength && endPoint; flown += GetWorld().Now().delta) {
    const Vector3 end = endPoint->transform.WorldPosition();
    const Vector2 to{end.x, end.y};
    const Vector2 way[] = {from, (from + to) / 2 + detour, to};
    const float part = float(flown / animationLength);
    // The rocket points along the short step to a place one hundredth of the way further on; a
    // step of equal x and y gives 45 degrees.
    const Vector2 place = PointOnPath(way, part), ahead = PointOnPath(way, part + 0.01f) - place;
    rocket.SetWorldPosition(place);
    rocket.SetWorldAngle(std::atan2(ahead.y, ahead.x) * 180 / std::numbers::pi_v<float>);
    co_await NextFrame();
  }
  Owner().SetActive(false);
}

void CQProgressBoosterEventSpinBtnIconController::Init(Presenter presenter) {
  BaseUIComponent::Init(std::move(presenter));
  _connections += _presenter->OnCurrentQuestUpdate.Connect([this] { icon->Update(); });
  _connections += _presenter->OnDisableUI.Connect([this] { OnSpin(); });  // the reels start
  // The condition is false while the flight runs, so an update in the middle of Launch doesn't
  // call for the icon that Launch has hidden.
  icon->Follow([this](const auto&) { return !_flight.IsRunning() && CountsFor(_presenter->CurrentQuest()); });
}

// The server starts the booster with the same spin.
void CQProgressBoosterEventSpinBtnIconController::OnSpin() {
  const CQProgressBoosterInfo* const booster = Boosters::Current().First();
  if (!booster || booster->started || !icon->Owner().IsActive()) return;
  if (_presenter->SlotMachine()->FreeSpinsLeft() > 0) return;
  // A spin passes over the start window, which would have handed over the coins, so they are
  // claimed here. The pointer leads into the presenter's present state and must not be kept for
  // later.
  if (!booster->wasWindow) Boosters::Current().CollectSilently(*booster);
  _flight = Run(Launch());
}

Task<> CQProgressBoosterEventSpinBtnIconController::Launch() {
  const Vector3 from = icon->Owner().transform.WorldPosition();
  icon->Hide();
  const auto running = Owner().Scene()->Find<CQProgressBoosterEventProgressIconController>();
  // Without a progress icon in the scene there is nowhere to fly to, but the configuration is
  // requested all the same.
  if (running) co_await rocketAnimation->Fly({from.x, from.y}, &running->Owner());
  Boosters::Current().RequestConfig();
}

void CQProgressBoosterSpinNotificationParser::OnCreate() { slot_machine::SlotMachineDriver::Join(*this); }

std::shared_ptr<app::IAction> CQProgressBoosterSpinNotificationParser::TryParse(
    const app::INotificationsContainer& notifications, Ref<app::ISlotMachine>) {
  const auto news = app::NotificationsContainerExtensions::GetNotifications(&notifications, "questXp");
  if (news.empty()) return nullptr;
  const auto booster = news.back().GetObject("new").ToObject<CQProgressBoosterInfo>();
  // The booster is captured by value, because the action can run after this method has returned.
  // Of several notifications the last one counts.
  return std::make_shared<app::CoroutineAction>(
      [booster] {
        // With no map IsForMap is false, so closing this window doesn't lead on to the quests.
        return CQProgressBoosterEventStartWindow::ShowAsync({booster, nullptr});
      },
      this);
}

}  // namespace sibling::quest_map
