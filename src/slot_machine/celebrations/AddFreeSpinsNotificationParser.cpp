/*
 * Turns a notification about added free spins into two actions, a greeting and then a count of the
 * label up to the new number. OnStart enters the parser in the machines that use the emotions
 * controller on its own object. The label is looked up by its tag each time it is needed, so it
 * may be absent.
 */
#include "AddFreeSpinsNotificationParser.h"

#include <charconv>

#include "app/slot/Actions.h"
#include "app/slot/NotificationsActionsAbstractParser.h"
#include "engine/Finally.h"
#include "framework/scene/GameObjectUtils.h"
#include "slot_machine/machine/SlotMachineDriver.h"
#include "ui/texts/TextRunnerExtension.h"

namespace slot_machine {

REGISTER(AddFreeSpinsNotificationParser)

void AddFreeSpinsNotificationParser::OnStart() {
  const auto emotions = Owner().Get<AbstractSlotEmotionsController>();
  for (const auto& machine : GetWorld().Root().FindAll<SlotMachineDriver>())
    if (emotions && machine->emotionsController == emotions) machine->spinStageActions.push_back(this);
}

static engine::Ref<engine::SceneObject> FindCounter() {
  const auto tagged =
      engine::World::Current().Root().FindTagged(AddFreeSpinsNotificationParser::counterTag);
  return tagged.empty() ? nullptr : tagged.front();
}

// The notification belongs to the last spin of a chain.
bool AddFreeSpinsNotificationParser::TryParse(const app::SpinInfo& info,
                                              app::IExtraSpinActionsContext& context) {
  if (!info.parameters || info.parameters->NextReSpin()) return false;
  const auto news =
      app::NotificationsContainerExtensions::GetNotifications(info.parameters.get(), "freeSpinsOnFreeSpins");
  // Only the first such notification is read. None at all counts as 0, which ends the parsing
  // below.
  const int added = news.empty() ? 0 : news.front().GetInt("number");
  if (added <= 0) return false;
  // The model is copied for the first notification only; later ones reuse the copy, which has its
  // sounds already.
  if (!_addFreeSpinsEmotionInstance) {
    _addFreeSpinsEmotionInstance =
        &framework::GameObjectUtils::AddChild(Owner(), *addFreeSpinsEmotion, true, false);
    _addFreeSpinsEmotionInstance->Init(Owner().Get<SlotEmotionsAudioController>());
  }
  context.AppendAction(_addFreeSpinsEmotionInstance->TryShowEmotion(added, FindCounter()));
  // The target number is copied now, but the label is read only when the coroutine runs.
  context.AppendAction(std::make_shared<app::CoroutineAction>(
      [this, left = info.parameters->FreeSpinsLeft()] { return IncreaseFreeSpins(left); }, this));
  return true;
}

// A counter that shows something else than a number is left alone.
engine::Task<> AddFreeSpinsNotificationParser::IncreaseFreeSpins(int newValue) {
  const auto counter = FindCounter();
  const auto label = counter ? engine::ITextView::On(*counter) : nullptr;
  if (!label) co_return;
  const std::string& shown = label->Text();
  int before = 0;
  // Leading digits are enough: "12 left" gives 12, while "Free" or an empty text is an error and
  // ends the count.
  if (std::from_chars(shown.data(), shown.data() + shown.size(), before).ec != std::errc()) co_return;
  // Made before countFX is shown, so that it is hidden again however the coroutine ends.
  const engine::Finally hide([fx = countFX] {
    if (fx) fx->SetActive(false);
  });
  if (countFX) countFX->SetActive(true);
  auto runner = counter->Get<ui::TextRunner>();
  if (!runner) runner = &counter->Add<ui::TextRunner>();
  ui::TextRunnerExtension::Animate(runner, before, newValue, nullptr, speed);
  // As long as the count itself, or else countFX would vanish while the number still runs.
  co_await engine::Seconds(speed);
}

}  // namespace slot_machine
