/*
 * Lets the player uncover the coins of wild wolves in the dark, in the order in which the rewards
 * arrived. TryParse queues Collect, which clones the icons, lights them and gives each a callback;
 * a click passes through ClickOnWild to that callback, which shows the next reward. A step counter
 * shared with the callback ends the wait, and a final block clears up however the coroutine ends.
 */
#include "IndiansWolfWilds.h"

#include "app/slot/Actions.h"
#include "engine/Finally.h"
#include "engine/UntilOrAfter.h"
#include "engine/touch/Touches.h"
#include "framework/texts/Locale.h"
#include "framework/texts/LocaleExtension.h"
#include "slot_machine/icons/BaseReelItem.h"
#include "slot_machine/machine/SlotMachineExtension.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::indians {

REGISTER(IndiansWildIcon)
REGISTER(IndiansMainFeatureSpinParser)

using framework::Locale;
namespace Cells = slot_machine::SlotMachineExtension;

void IndiansWildIcon::SwitchToInteractState(std::function<void(IndiansWildIcon&)> onClick) {
  _onClick = std::move(onClick);
  collider->SetEnabled(true);
}

void IndiansWildIcon::ClickOnWild() {
  // Switched off before the callback, so that a wolf takes no more than one reward.
  collider->SetEnabled(false);
  engine::Fire(_onClick, *this);
}

void IndiansWildIcon::ShowReward(int64_t reward) {
  coinsLabel->SetText(
      framework::LocaleExtension::GetNumberToTextWithLetters(Locale::CurrentLocale(), reward));
  coinsLabelAnimator->SetTrigger("inner");
}

bool IndiansMainFeatureSpinParser::TryParse(const app::SpinInfo& info,
                                            app::IExtraSpinActionsContext& context) {
  constexpr auto field = "indians.wild";
  if (!app::ExtraContainerExtension::ContainsField(info.spin.get(), field)) return false;
  const auto found = info.spin->extra.GetObject(field);
  const auto cells = app::ExtraSpinActionsParserExtension::GetLocations(found.GetArray("coordinates"));
  auto rewards = found.GetInt64Array("rewards");
  // Two cells with three rewards keep two. With fewer rewards than cells nothing is cut, and the
  // feature ends before all wolves are touched.
  rewards.resize(std::min(rewards.size(), cells.size()));  // else the player would look for more wolves
  context.AppendAction(std::make_shared<app::CoroutineAction>(
      [=, this, machine = info.machine] { return Collect(machine, cells, rewards); }, this));
  return true;
}

engine::Task<> IndiansMainFeatureSpinParser::Collect(engine::Ref<app::ISlotMachine> machine,
                                                     std::vector<app::ItemLocation> cells,
                                                     std::vector<int64_t> rewards) {
  std::vector<slot_machine::ReelItemClone> clones;
  size_t step = 0;
  const auto press = [&](IndiansWildIcon& icon) {
    hintController->StopHint();
    // Wolves may outnumber the rewards, and a click on a spare one would read past the end.
    if (step == rewards.size()) return;
    ui::AudioPlayer::PlayOneShot(clickWildSound);
    icon.ShowReward(rewards[step++]);
  };
  bool isNight = true;
  const auto endNight = [&] {
    // Called both when the last coins are out and from the final block; the exchange lets just the
    // first call through.
    if (!std::exchange(isNight, false)) return;
    descriptionObject->SetActive(false);
    darkThing->SetTrigger("off");
  };
  // Runs on a normal end, on the exception below and when the coroutine is dropped. It must be
  // declared after the locals it refers to, because they are destroyed in reverse order.
  const engine::Finally end([&] {
    if (!machine) return;  // the scene is left
    _lit.clear();
    hintController->StopHint();
    endNight();
    for (auto& clone : clones) clone.DeleteClone();
  });

  darkThing->SetTrigger("on");
  hintController->positions.clear();
  for (const auto& cell : cells) {
    // The feature works on copies, which the final block deletes, so moving and lighting them
    // leaves the icons on the reels alone.
    clones.push_back(Cells::CloneItem(*machine, cell));
    auto& object = clones.back().Clone()->GameObject();
    const auto icon = object.Get<IndiansWildIcon>();
    if (!icon) throw framework::InvalidOperationError("Icon is not indians wild");
    object.transform.Move({0, 0, -1.5f});  // before the night
    icon->SwitchToInteractState(press);
    slot_machine::ReelItemExtension::PlayAnimation(*clones.back().Clone());
    // The list follows the order of the cells, not that of the touches.
    _lit.push_back(icon);
    hintController->positions.push_back(&object);
  }
  ui::AudioPlayer::PlayOneShot(startFeatureSound);
  hintController->StartHint();
  descriptionLabel->SetText(framework::LocaleExtension::GetText(Locale::CurrentLocale(), "indians_wolf_wilds",
                                                                int64_t(rewards.size()), "wolf_wilds"));
  descriptionObject->SetActive(true);
  co_await engine::Until([&] { return step == rewards.size(); });

  // The light returns before the pause, so the last coins are read without the darkness and the
  // description.
  endNight();
  bool isRead = false;
  const engine::Connection tap = engine::Touches::AnyPress().Connect([&] { isRead = true; });
  // Waits for a press, but no longer than waitBeforeHide.
  co_await engine::UntilOrAfter(waitBeforeHide, [&] { return isRead; });
  for (const auto& icon : _lit) icon->HideLabel();
  // The clones are deleted on leaving, so without this wait the labels would vanish in the middle
  // of their animation.
  co_await engine::Seconds(hideAnimationLength);
}

}  // namespace themes::indians
