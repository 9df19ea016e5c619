/*
 * Offers the first bonus, waits for the tap, then runs the claim and returns whether it succeeded,
 * with the lamp's animation started just before the success is passed on.
 */
#include "TutorialFirstBonusWindow.h"

#include "engine/Answer.h"
#include "ui/texts/Number.h"

namespace events::coin_gift {

using namespace engine;

REGISTER(TutorialFirstBonusWindow)

Task<bool> TutorialFirstBonusWindow::Offer(int64_t money, ui::Claim claim) {
  moneyLabel->SetText("+" + ui::Number(money));
  collectButton->SetUsable(true);
  // A tap on an earlier offer mustn't count for this one.
  _isTapped = false;
  co_await Until([this] { return _isTapped; });
  collectButton->SetUsable(false);
  animator->SetTrigger("Wink");
  const Answer<bool> taken;
  const auto tip = [lamp = animator, claim = std::move(claim)](const auto& onSuccess, const auto& onError) {
    claim(
        [lamp, onSuccess](const ui::Rewards& rewards) {
          // The lamp may be gone when the answer comes, but onSuccess has to be called even then.
          if (lamp) lamp->SetTrigger("Tip");
          onSuccess(rewards);
        },
        onError);
  };
  ui::CollectReward(*lantern, tip, taken.Success());
  const bool isTaken = (co_await taken).value_or(false);
  if (!isTaken) animator->SetTrigger("Wait");
  co_return isTaken;
}

}  // namespace events::coin_gift
