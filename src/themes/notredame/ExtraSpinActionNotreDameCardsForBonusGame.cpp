/*
 * Sends a copy of a card from each bonus icon to the counter, and updates the numbers when the
 * copies have arrived. TryParse only queues this; Collect does the flight and then calls
 * ShowNumbers.
 */
#include "ExtraSpinActionNotreDameCardsForBonusGame.h"

#include "app/slot/Actions.h"
#include "engine/motion/Tween.h"
#include "framework/texts/LocaleExtension.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::notredame {

REGISTER(ExtraSpinActionNotreDameCardsForBonusGame)

using app::ExtraContainerExtension::ContainsField;

bool ExtraSpinActionNotreDameCardsForBonusGame::TryParse(const app::SpinInfo& info,
                                                         app::IExtraSpinActionsContext& context) {
  if (!ContainsField(info.spin.get(), "notreDame.cardsForBonusGame")) return false;
  // The action and the coroutine each hold info by value, because the reference given to TryParse
  // may end before they run.
  context.AppendAction(std::make_shared<app::CoroutineAction>([this, info] { return Collect(info); }, this));
  return true;
}

engine::Task<> ExtraSpinActionNotreDameCardsForBonusGame::Collect(app::SpinInfo info) {
  const int card = info.machine->BonusItemId();
  std::vector<engine::Ref<engine::SceneObject>> flying;
  for (const auto& icon :
       info.machine->GetItems([card](const app::IReelItem& item) { return item.ItemId() == card; })) {
    flying.push_back(&flyingCard->Clone(Owner()));
    flying.back()->transform.SetWorldPosition(icon->GameObject().transform.WorldPosition() +
                                              engine::Vector3{0, 0, -2});
    flying.back()->SetActive(true);
    auto target = cards->Owner().transform.WorldPosition();
    // The target takes the card's own depth, so the offset of -2 lasts for the whole flight: from
    // an icon at z 0 the card stays at -2.
    target.z = flying.back()->transform.WorldPosition().z;
    // Not awaited here, so that all cards fly together; the one wait of flyTime below covers them
    // all.
    engine::Tween::Move(*flying.back(), target, flyTime, engine::Tween::Space::World);
  }
  // Without cards there is no sound and no wait, but the numbers are still updated.
  if (!flying.empty()) {
    ui::AudioPlayer::PlayOneShot(cardFlySound);
    co_await engine::Seconds(flyTime);
  }
  for (const auto& one : flying) one->Destroy();
  ShowNumbers(info);
}

void ExtraSpinActionNotreDameCardsForBonusGame::ShowNumbers(const app::SpinInfo& info) const {
  if (ContainsField(info.spin.get(), "notreDame.cardsForBonusGame"))
    cards->SetText(std::to_string(info.spin->extra.GetInt("notreDame.cardsForBonusGame")));
  // A spin without the average bet leaves its label as it was, while a bet of 0 hides it.
  if (!ContainsField(info.spin.get(), "notreDame.averageBetForBG")) return;
  const int64_t bet = info.spin->extra.GetInt64("notreDame.averageBetForBG");
  betInfoObj->SetActive(bet > 0);
  betLabel->SetText(
      framework::LocaleExtension::GetNumberToTextWithLetters(framework::Locale::CurrentLocale(), bet, 2));
}

}  // namespace themes::notredame
