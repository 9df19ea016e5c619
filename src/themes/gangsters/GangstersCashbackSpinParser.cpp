/*
 * Keeps the meter of the cashback bag in step with the server. ApplyState loads it, OnSpinStart
 * adds the expected share of a bet, and TryParse takes the numbers of the reply and queues Update,
 * which flies the clips to the bag and calls PayOut if it is full. _data may run ahead of the
 * queued animations, while _shown is what the labels say.
 */
#include "GangstersCashbackSpinParser.h"

#include <cmath>

#include "app/slot/Actions.h"
#include "slot_machine/icons/BaseReelItem.h"
#include "slot_machine/machine/SlotMachineExtension.h"
#include "ui/flights/ResourcesAnimationManager.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/texts/Number.h"
#include "ui/texts/TextRunnerExtension.h"

namespace themes::gangsters {

REGISTER(GangstersCashbackSpinParser)

static constexpr auto field = "cashback";

void GangstersCashbackSpinParser::ApplyState(const app::SpinInfo& info) {
  const bool hasSome = app::ExtraContainerExtension::ContainsField(info.spin.get(), field);
  _data =
      hasSome ? info.spin->extra.GetObject(field).ToObject<GangstersCashbackData>() : GangstersCashbackData();
  ShowData(_data);
}

void GangstersCashbackSpinParser::ShowData(const GangstersCashbackData& data) {
  // The coins run from the old figure to the new one, so _shown may be replaced only after this.
  ui::TextRunnerExtension::AnimateWithLetters(coinsLabel, _shown.coins, data.coins);
  progressLabel->SetText(std::to_string(data.icons) + "/" + std::to_string(data.limit));
  _shown = data;
}

// The player sees his share at once; the reply then tells exactly. A half goes to the even neighbour.
bool GangstersCashbackSpinParser::OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext&) {
  // These spins add no share. The false here and below means that no action was added.
  if (info.parameters->IsFreeSpin() || info.parameters->IsReSpin()) return false;
  const auto bet = float(app::SlotMachineExtension::GetBet(*info.machine));
  // With a bet of 10, a rate of 25 gives 2.5 and adds 2, and 35 gives 3.5 and adds 4.
  _data.coins += std::llrint(_data.rate / 100 * bet);
  ShowData(_data);
  return false;
}

bool GangstersCashbackSpinParser::TryParse(const app::SpinInfo& info,
                                           app::IExtraSpinActionsContext& context) {
  if (!app::ExtraContainerExtension::ContainsField(info.spin.get(), field)) return false;
  _data = info.spin->extra.GetObject(field).ToObject<GangstersCashbackData>();
  // The action gets its own copy, taken before the reset below: it must still show the full bag
  // and know what to pay.
  const auto update = [this, machine = info.machine, data = _data] { return Update(machine, data); };
  context.AppendAction(std::make_shared<app::CoroutineAction>(update, this));
  // What is over the limit counts for the next bag: 9 icons of 8 leave 1.
  if (_data.IsFull()) {
    _data.coins = 0;
    _data.icons -= _data.limit;
  }
  return true;
}

engine::Task<> GangstersCashbackSpinParser::Update(engine::Ref<app::ISlotMachine> machine,
                                                   GangstersCashbackData data) {
  const auto clips = slot_machine::SlotMachineExtension::GetItems(*machine, cashbackItemId);
  if (clips.empty() && !data.IsFull()) co_return;
  const auto bag = iconBagAnimation->Owner().transform.WorldPosition();
  // The flights overlap: they start delayBetweenFly apart and are awaited together afterwards, so
  // the bag splashes when the last has landed.
  std::vector<engine::TaskHandle> flights;
  for (const auto& clip : clips) {
    slot_machine::ReelItemExtension::PlayAnimation(*clip);
    ui::AudioPlayer::PlayOneShot(flySound);
    flights.push_back(
        flyingFX->StartRewardAnimationFX(flyingClip, clip->GameObject().transform.WorldPosition(), bag));
    co_await engine::Seconds(delayBetweenFly);
  }
  for (const auto& flight : flights) co_await flight;
  co_await engine::Seconds(delayAfterFlyAnim);
  iconBagAnimation->SetTrigger("Splash");
  ui::AudioPlayer::PlayOneShot(splashAnimSound);
  ShowData(data);
  if (data.IsFull()) co_await PayOut(data);
}

engine::Task<> GangstersCashbackSpinParser::PayOut(GangstersCashbackData data) {
  bagCoinsLabel->SetText(ui::Number(data.coins));
  bagAnimation->SetTrigger("Appear");
  ui::AudioPlayer::PlayOneShot(rewardAnimSound);
  co_await engine::Seconds(delayBeforeCoinFly);
  ui::ResourcesAnimationManager::PlayMoneyAnimation(bagAnimation->Owner(), data.coins);
  // The rest of the animation, by default 3 - 1.8 = 1.2 seconds. delayBeforeCoinFly must not
  // exceed rewardAnimLength.
  co_await engine::Seconds(rewardAnimLength - delayBeforeCoinFly);
  // The member, not the parameter: it already holds the emptied bag and the icons left over.
  ShowData(_data);
}

bool GangstersCashbackSpinParser::OnFreeSpinsStart(const app::SpinInfo&, app::IExtraSpinActionsContext&) {
  view->SetActive(false);
  return false;
}

bool GangstersCashbackSpinParser::OnFreeSpinsEnd(const app::SpinInfo&, app::IExtraSpinActionsContext&) {
  view->SetActive(true);
  return false;
}

}  // namespace themes::gangsters
