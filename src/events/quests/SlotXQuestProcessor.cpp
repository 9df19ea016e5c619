#include "SlotXQuestProcessor.h"

#include "AfterQuest.h"
#include "app/features/FeatureManagersContainer.h"
#include "app/player/UserServices.h"
#include "app/slot/Actions.h"
#include "app/slot/HeldMachine.h"
#include "engine/World.h"
#include "framework/texts/Locale.h"
#include "notifications/Notification.h"
#include "slot_machine/display/BackButtonHandler.h"
#include "ui/FeaturePlace.h"
#include "ui/screen/ScreenLock.h"
#include "ui/windows/MessageBox.h"
#include "ui/windows/WindowManager.h"

namespace events::quests {

using namespace engine;
using framework::Locale;
using slot_machine::SlotMachineDriver;

REGISTER(SlotXQuestProcessor)
REGISTER(SlotXQuestFailNotification)
static const ui::PartOfPlace questPanel("Quest", "quests/slot");

void SlotXQuestProcessor::OnCreate() {
  _machine = SlotMachineDriver::FindSlotMachineInScene(*Owner().Scene());
  SlotMachineDriver::Join(*this);
}

// A slot tells its rules more than once while it is open. They may be the first to tell that its quest is
// done.
bool SlotXQuestProcessor::ApplyConfig(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) {
  const auto quest = info.machine->CurrentQuest();
  if (!quest || std::exchange(_quest, quest) == quest) return false;
  _isOver = _isEnding = false;
  if (quest->IsFinished()) return false;
  if (_machine) _machine->ResetWin();  // it belongs to the quest before
  context.AppendAction(
      std::make_shared<app::AnonymousAction>(IfAlive(panel.Get(), &UIXSlotQuestComponent::StartQuest)));
  return true;
}

bool SlotXQuestProcessor::ShowProgress(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) {
  const auto quest = info.machine->CurrentQuest();
  if (!quest) return false;
  const int respin = app::SlotMachineSpinParametersExtension::GetRespinNumber(*info.parameters);
  context.AppendAction(std::make_shared<app::CoroutineAction>(
      [panel = panel, respin] { return panel->UpdateQuestData(respin); }, panel));
  return true;
}

// A window that has just been asked for opens with the next frame.
static bool IsAnythingToRead() {
  const auto& windows = ui::WindowManager::Current();
  return windows.IsAnyWindowOpened() || windows.CanOpenNewWindow();
}

bool SlotXQuestProcessor::IsSlotAtRest(const SlotMachineDriver& machine) {
  return machine.IsReady() && machine.FreeSpinsLeft() <= 0 &&
         machine.GameState() == app::StateSwitcherState::Slot && !IsAnythingToRead() &&
         !ui::ScreenLock::IsLocked();
}

// The quest is done as soon as the server says so, and lost once it no longer knows of it. All that the spin
// brings comes first: free spins, bonus games, a new level.
void SlotXQuestProcessor::OnUpdate() {
  if (!_quest || !_machine || _isEnding) return;
  const bool isLost = !_machine->CurrentQuest() || (_farewell && !_quest->IsFinished());
  if (!isLost && !_quest->IsFinished()) return;
  const auto features = app::ServiceProvider::featureManagersContainer.Find();
  if (!std::exchange(_isOver, true) && features) features->MarkAsOld();  // the next lobby asks
  _machine->SetAutoSpin(false);
  if (!IsSlotAtRest(*_machine)) return;
  _isEnding = true;
  Run(isLost ? LeaveLostQuest() : EndQuest());
}

static Task<> Tell(SlotXQuestProcessor::Farewell farewell) {
  co_await ui::MessageBox::ShowAsync({farewell.title, farewell.text, {Locale::GetText("ok")}});
}

// It was done on another device, belongs to a player who has logged out, or its event is over.
Task<> SlotXQuestProcessor::LeaveLostQuest() {
  const app::HeldMachine held(_machine);
  notifications::Notification::DeleteNotification(SlotXQuest::reminder);
  co_await Tell(
      _farewell.value_or(Farewell{Locale::GetText("quest_lost_title"), Locale::GetText("quest_lost")}));
  slot_machine::BackButtonHandler::TryGoToLobby();
}

Task<> SlotXQuestProcessor::EndQuest() {
  const app::HeldMachine held(_machine);
  // A pick in a bonus game tells the game's coins only.
  app::UserServices& user = *app::ServiceProvider::userServices;
  if (!AfterQuest::IsAnything()) user.RefreshUserData();
  co_await Run(panel->ShowCompleteQuestAnimation());
  co_await Until([] { return !IsAnythingToRead(); });  // it may have opened meanwhile
  if (co_await AfterQuest::PlayAll(_machine)) co_return;
  if (AfterQuest::IsAnything()) user.RefreshUserData();  // nothing has handed over the reward
  if (_farewell) co_await Tell(*_farewell);              // no other quest follows
  slot_machine::BackButtonHandler::TryGoToLobby();
}

void SlotXQuestFailNotification::OnCreate() { SlotMachineDriver::Join(*this); }

std::shared_ptr<app::IAction> SlotXQuestFailNotification::TryParse(
    const app::INotificationsContainer& notifications, Ref<app::ISlotMachine> slotMachine) {
  const auto news = app::NotificationsContainerExtensions::GetNotifications(&notifications, NotifId());
  const auto quest = slotMachine->CurrentQuest();
  if (news.empty() || !quest) return nullptr;
  return std::make_shared<app::CoroutineAction>(
      [this, notification = news.back(), quest] { return ProcessNotif(notification, quest); }, this);
}

Task<> SlotXQuestFailNotification::ProcessNotif(framework::JsonObject notification,
                                                std::shared_ptr<app::ISlotXQuest> quest) {
  co_await Run(Panel().ShowQuestFailed());
  quest->ApplyProgress(notification.GetObject("questProgress"));
  co_await Panel().UpdateQuestData(-1);
  Panel().StartQuest();  // the player has all spins again
}

}  // namespace events::quests
