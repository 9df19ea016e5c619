/*
 * Shows a quest before it is played: its slot, reward, progress and a scrolling row of what can be
 * found there. Fill builds it all, and the row is built again when the player's collections
 * change. The boosters' controller reports through a callback whether one is attached, which
 * colours the items. PLAY checks the quest with the server's slots, has the booster attached and
 * only then calls onPlayButton.
 */
#include "DwQuestStartWindow.h"

#include <algorithm>
#include <cmath>

#include "QuestStartWindowLauncher.h"
#include "sibling/canal/DwSlots.h"
#include "sibling/canal/collections/DwUserCollections.h"
#include "ui/texts/Number.h"
#include "ui/texts/Progress.h"
#include "ui/widgets/Rows.h"

namespace sibling::canal {

using namespace engine;

REGISTER(QuestStartWindowCollectionItem)
REGISTER_WINDOW(DwQuestStartWindow, QuestStartWindowLauncher::ShowQuestStartForItem(11))

void QuestStartWindowCollectionItem::Set(const QuestStartItem& item) {
  itemSprite->ShowNamed(item.picture);
  shining->Owner().SetActive(item.isHighlighted);
}

void QuestStartWindowCollectionItem::SetBooster(bool isOn) {
  shining->color = isOn ? boostedColor : normalColor;
}

void DwQuestStartWindow::Fill(const QuestStartWindowInfo& info) {
  const events::quests::SlotXQuestData& quest = info.quest->Now();
  const DwSlot* const slot = DwSlots::Current().Find(quest.slot);
  slotTitle->SetText(slot ? slot->displayName : quest.slot);
  hero->ShowNamed("heroes/" + quest.slot + "/hero");
  questIcon->ShowIcon(*info.quest);
  questDescription->SetText(info.quest->Description());
  reward->SetActive(quest.reward.money > 0);
  rewardLabel->SetText(ui::Number(quest.reward.money));

  const float part = info.quest->Part();
  progressBar->Owner().SetActive(part > 0);
  progressBar->SetValue(part);
  progressValue->SetText(std::to_string(std::lrint(ui::PercentOf(part))) + "%");

  // Reset before the rows are built, since they read it. The controller doesn't call back while
  // the boosters' service isn't running, so a value from an earlier quest would stay.
  _isBoosted = false;
  SetUpItemsScroll();
  scrollArea->SetValue(0);
  _finds = DwUserCollections::Current().OnChange.Connect([this] { SetUpItemsScroll(); });
  // Set up after the rows, because the callback may come during this very call and colours those
  // in _items.
  boosters->SetupBusters(info.quest->Id(), [this](bool isAttached) {
    _isBoosted = isAttached;
    for (const auto& item : _items) item->SetBooster(isAttached);
  });
  waybill->Rebind();
  ShowWaiting(false);
}

void DwQuestStartWindow::SetUpItemsScroll() {
  const std::vector<QuestStartItem> items = Opened().findItems();
  _items = ui::ShowRows(itemsGrid->Owner(), *itemInstance, items,
                        [this](QuestStartWindowCollectionItem& view, const QuestStartItem& item) {
                          view.Set(item);
                          // Rows may be built again while a booster is on, with no callback to
                          // colour them.
                          view.SetBooster(_isBoosted);
                          view.onPress = [this, item, &view] { ShowHint(item, view.Owner()); };
                        });
  // Few stand in the middle.
  const float length = itemsGrid->cellWidth * float(items.size());
  // With cells 1 wide and 5 visible, three items give -3 / 2 = -1.5 and the grid stands at -1,
  // half a cell further. Eight items give -5 / 2 = -2.5, so the row begins at the left edge and
  // scrolls.
  const float start = std::max(-scrollArea->visibleLength, -length) / 2;
  itemsGrid->Owner().transform.SetPosition(Vector2{start + itemsGrid->cellWidth / 2, 0});
  scrollArea->contentLength = length;
  hint->SetActive(false);
  _scroll = scrollArea->Scrolled.Connect([this](float) { hint->SetActive(false); });
}

void DwQuestStartWindow::ShowHint(const QuestStartItem& item, const SceneObject& place) {
  hintLabel->SetText(item.hint);
  constexpr float reach = 1.9f;  // to the sides, as far as all of it lies on the board
  const float at = hint->Parent()->transform.ToLocal(place.transform.WorldPosition()).x;
  // For an item at 2.5 the hint stops at 1.9 and its tip moves the remaining 0.6, so it still
  // points at the item.
  const float middle = std::clamp(at, -reach, reach);
  hint->transform.SetPosition({middle, hint->transform.Position().y, hint->transform.Position().z});
  hintTip->transform.SetPosition(
      {at - middle, hintTip->transform.Position().y, hintTip->transform.Position().z});
  hint->SetActive(true);
  // The earlier countdown has to end first. After taps at 0 and 2 seconds it would hide the second
  // hint at 3 instead of 5.
  _hint.Stop();
  _hint = Run(HideHint());
}

Task<> DwQuestStartWindow::HideHint() {
  constexpr double secondsToRead = 3;
  co_await Seconds(secondsToRead);
  hint->SetActive(false);
}

void DwQuestStartWindow::ShowWaiting(bool isWaiting) {
  loading->SetActive(isWaiting);
  playButton->SetUsable(!isWaiting);
}

void DwQuestStartWindow::OnPlayButtonPress() {
  // Presses during a running Play are ignored, so the booster and onPlayButton aren't asked for
  // twice.
  if (!_playing.IsRunning()) _playing = Run(Play());
}

// The quest may have ended elsewhere. The booster lies on the quest before it begins. When that fails, the
// player knows it, and the next press plays without one.
Task<> DwQuestStartWindow::Play() {
  ShowWaiting(true);
  if (!co_await DwSlots::Current().CanOffer()) co_return ShowWaiting(false);
  // The quest is no longer on offer: the window closes without calling onPlayButton.
  if (!DwSlots::Current().IsOffered(*Opened().quest)) co_return Close();
  const bool isReady = co_await boosters->ForceActualAttachToQuest();
  // Only the loading sign goes here. The button stays unusable during the punch and is freed only
  // when attaching has failed.
  loading->SetActive(false);
  if (!isReady) co_return ShowWaiting(false);
  constexpr double secondsToSee = 0.4;
  waybill->SetTrigger("Punch");
  co_await Seconds(secondsToSee);
  Fire(Opened().onPlayButton);
  Close();
}

}  // namespace sibling::canal
