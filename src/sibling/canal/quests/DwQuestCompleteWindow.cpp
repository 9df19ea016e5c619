/*
 * Runs the crate's window through its steps: Fill shows it closed, the first tap opens it, and a
 * press on OK or replay decides what follows. Two flags keep this order, so that each step happens
 * once per showing. The decision starts a task that lets the finds fly away, reports the choice
 * through onDecided and closes the window.
 */
#include "DwQuestCompleteWindow.h"

#include <algorithm>

#include "app/player/UserServices.h"
#include "ui/flights/ResourcesAnimationManager.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/texts/Number.h"
#include "ui/widgets/Rows.h"

namespace sibling::canal {

using namespace engine;
using ui::ESlotResources;
namespace ResourcesAnimationManager = ui::ResourcesAnimationManager;

REGISTER(QuestCompleteWindowItem)
REGISTER_WINDOW(DwQuestCompleteWindow,
                DwQuestCompleteWindow::Show({.reward = 500,
                                             .message = "Bow",
                                             .finds = {{"finds/bow", true}, {"finds/drum"}, {"finds/canoe"}},
                                             .canReplay = true,
                                             .onDecided = nullptr}))

void QuestCompleteWindowItem::Set(const QuestCompleteFind& find) {
  itemSprite->ShowNamed(find.picture);
  foundItemDecor->SetActive(find.isFound);
  boosterDecor->SetActive(find.isGivenByBooster);
}

void DwQuestCompleteWindow::Fill(const QuestCompleteInfo& info) {
  // Both flags start anew with each showing, or a window filled a second time would ignore the
  // tap.
  _isOpened = _isDecided = false;
  crane->Rebind();
  message->SetText(info.message);
  reward->SetActive(info.reward > 0);
  rewardLabel->SetText("+" + ui::Number(info.reward));
  buttonReplay->SetActive(info.canReplay);
  _items = ui::ShowRows(*items, *itemInstance, info.finds,
                        [](QuestCompleteWindowItem& view, const QuestCompleteFind& find) { view.Set(find); });
}

void DwQuestCompleteWindow::OnBoxTap() {
  if (std::exchange(_isOpened, true)) return;
  crane->SetTrigger("Open");
  ui::AudioPlayer::PlayOneShot(openChestSound);
  // One find that was asked for is enough; an empty crate gets the other sound.
  const bool isFound = std::ranges::any_of(Opened().finds, &QuestCompleteFind::isFound);
  ui::AudioPlayer::PlayOneShot(isFound ? foundSound : notFoundSound);
}

void DwQuestCompleteWindow::Decide(bool isReplay) {
  // A press before the crate is open returns before the exchange, so it doesn't use up the one
  // decision.
  if (!_isOpened || std::exchange(_isDecided, true)) return;
  Run(AnimateWaitAndClose(isReplay));
}

// Free spins may have told the balance with the reward in it: the coins only fly, and the server is asked.
Task<> DwQuestCompleteWindow::AnimateWaitAndClose(bool isReplay) {
  constexpr double secondsBetween = 0.07, secondsToFly = 0.9;
  app::ServiceProvider::userServices->RefreshUserData();
  ui::AudioPlayer::PlayOneShot(flySound);
  crane->SetTrigger("Close");
  if (Opened().reward > 0) ResourcesAnimationManager::PlayAnimation(ESlotResources::Money, *reward);
  // Row i shows find i, so the picture that flies and its type belong together.
  for (size_t i = 0; i < Opened().finds.size(); ++i) {
    const SceneObject& find = _items[i]->itemSprite->Owner();
    const auto type = Opened().finds[i].isToken ? ESlotResources::DWToken : ESlotResources::DWCollectionItem;
    ResourcesAnimationManager::PlayAnimationWithCustomPrefab(find, type, find);
    co_await Seconds(secondsBetween);
  }
  // The wait counts from the last start: with three finds the window stays for about 3 * 0.07 +
  // 0.9 = 1.11 seconds.
  co_await Seconds(secondsToFly);
  Fire(Opened().onDecided, isReplay);
  Close();
}

}  // namespace sibling::canal
