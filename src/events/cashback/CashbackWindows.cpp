/*
 * Fills the windows of the stamp card and adds its icon to the thanks window. The stamp window
 * plays one animation and closes by itself. The reward window follows the event's state and claims
 * through the presenter, whether the player collects or closes it.
 */
#include "CashbackWindows.h"

#include "ui/FeaturePlace.h"
#include "ui/PieceOfBundle.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/texts/Number.h"

namespace events::cashback {

using namespace engine;

REGISTER_EVENT_WINDOW(CashbackInfoWindow, "cashback", CashbackInfoWindow::Open())
REGISTER_EVENT_WINDOW(CashbackStampWindow, "cashback", CashbackStampWindow::Show({3}))
REGISTER_EVENT_WINDOW(CashbackRewardWindow, "cashback", CashbackRewardWindow::Open())
REGISTER(ThanksWindowCashbackIconsProvider)
static const ui::PartOfPlace inThanks("Thanks", "cashback/thanks");

void CashbackInfoWindow::Open() {
  const auto info = std::make_shared<Info>(ui::Nothing());
  info->windowPriority = ui::FlagsOf(ui::WindowType::BankWindow).windowPriority + 1;
  BaseWindow::Show(info);
}

Task<> CashbackStampWindow::ShowStamp(int number) {
  constexpr int fullCard = 4;
  // A count outside 1 to 4 has no place on the card, so the window closes without sound or
  // animation.
  if (number < 1 || number > fullCard) {
    Close();
    co_return;
  }
  ui::AudioPlayer::PlayOneShot(stampSound, ui::Channels::Fx);
  animator->SetTrigger("Stamp_" + std::to_string(number));
  co_await Seconds(animationTime);
  Close();
}

// Another device may have taken them.
void CashbackRewardWindow::Update(const CashbackConfig& now) {
  // Only a change from true to false closes the window; a first state without coins just fills the
  // label.
  if (std::exchange(_canCollect, now.canCollect) && !now.canCollect) return Close();
  rewardLabel->SetText(ui::Number(now.estimatedReward));
}

bool CashbackRewardWindow::TryClose() {
  Collect();
  return true;
}

Task<> CashbackRewardWindow::Claim() {
  // A second tap during a claim ends here and leaves the closing to the first.
  if (TheEvent().IsBusy()) co_return;
  if (_canCollect && TheEvent().Running()) co_await TheEvent().Claim(collectButton);
  Close();
}

Task<Ref<SceneObject>> ThanksWindowCashbackIconsProvider::AddIcon(std::shared_ptr<const app::BankCard> card,
                                                                  Ref<SceneObject> row) {
  if (!card->hasCashback) co_return nullptr;
  co_return co_await ui::LoadPiece(row, "cashback:ThanksIcon");
}

}  // namespace events::cashback
