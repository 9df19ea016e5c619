/*
 * Keeps the coins of the large chest and takes new values from spins in two ways. ApplyState sets
 * the value directly, while TryParse queues an action that first sends a spark from each chest
 * icon and sets the value when they have landed. Both end in SetChestValue, which runs the text
 * from the old value to the new one.
 */
#include "MusketeersChest.h"

#include "app/slot/Actions.h"
#include "engine/Finally.h"
#include "engine/motion/Tween.h"
#include "framework/texts/Locale.h"
#include "framework/texts/LocaleExtension.h"
#include "slot_machine/machine/SlotMachineExtension.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/texts/TextRunnerExtension.h"

namespace themes::musketeers {

REGISTER(MusketeersChest)
REGISTER(ExtraSpinActionMusketeersChest)

static std::string Format(int64_t coins) {
  return framework::LocaleExtension::GetNumberToTextWithLetters(framework::Locale::CurrentLocale(), coins);
}

// Before the first value _value is -1, which counts as no coins.
int64_t MusketeersChest::Coins() const { return std::max<int64_t>(0, _value); }
std::string MusketeersChest::Text() const { return Format(Coins()); }

void MusketeersChest::SetChestValue(int64_t value) {
  // An unchanged value starts no animation.
  if (value == _value) return;
  const int64_t before = std::exchange(_value, value);
  // The first value comes without this trigger, and its text runs up from 0 instead of -1: 5000
  // runs from 0 to 5000.
  if (before >= 0) chestAnimator->SetTrigger("AddCoins");
  ui::TextRunnerExtension::AnimateWithLetters(chestText, std::max<int64_t>(0, before), value);
}

constexpr auto field = "musketeers.chest";

void ExtraSpinActionMusketeersChest::ApplyState(const app::SpinInfo& info) {
  if (app::ExtraContainerExtension::ContainsField(info.spin.get(), field))
    chest->SetChestValue(info.spin->extra.GetInt64(field));
}

bool ExtraSpinActionMusketeersChest::TryParse(const app::SpinInfo& info,
                                              app::IExtraSpinActionsContext& context) {
  // Respins send no sparks and leave the chest to other calls.
  if (info.parameters->IsReSpin() || !app::ExtraContainerExtension::ContainsField(info.spin.get(), field))
    return false;
  // The value and the machine are copied into the action, which may run after info is gone.
  context.AppendAction(std::make_shared<app::CoroutineAction>(
      [this, machine = info.machine, value = info.spin->extra.GetInt64(field)] {
        return Fill(machine, value);
      },
      this));
  return true;
}

engine::Task<> ExtraSpinActionMusketeersChest::Fill(engine::Ref<app::ISlotMachine> machine, int64_t value) {
  std::vector<engine::TaskHandle> flights;
  // All sparks start together and are awaited afterwards, so the value changes only when the last
  // has landed. Without chest icons it changes at once and silently.
  for (const auto& icon : slot_machine::SlotMachineExtension::GetItems(*machine, chestItemId))
    flights.push_back(Run(FlyFrom(icon->GameObject().transform.WorldPosition())));
  if (!flights.empty()) ui::AudioPlayer::PlayOneShot(flySound);
  for (const auto& flight : flights) co_await flight;
  chest->SetChestValue(value);
}

// In an arc, before all icons.
engine::Task<> ExtraSpinActionMusketeersChest::FlyFrom(engine::Vector3 place) {
  const engine::Ref<engine::SceneObject> spark = &flyParticlePrefab->Clone(Owner());
  // Removes the spark however the coroutine ends, also by an exception; the test covers a spark
  // that is already gone.
  const engine::Finally remove([spark] {
    if (spark) spark->Destroy();
  });
  const auto target = chest->Owner().transform.WorldPosition();
  spark->transform.SetWorldPosition(engine::Vector2{place.x, place.y});
  spark->SetActive(true);
  // The arc's middle point lies halfway across and one unit above the higher end: from (0, 2) to
  // (4, 6) it is (2, 7).
  const engine::Vector2 above{(place.x + target.x) / 2, std::max(place.y, target.y) + 1};
  co_await engine::Tween::MoveAlong(*spark, {{place.x, place.y}, above, {target.x, target.y}}, 1,
                                    engine::Tween::Space::World);
}

}  // namespace themes::musketeers
