#include "DwQuestCompleteWindow.h"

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
}

void DwQuestCompleteWindow::Decide(bool isReplay) {
  if (!_isOpened || std::exchange(_isDecided, true)) return;
  Run(AnimateWaitAndClose(isReplay));
}

// Free spins may have told the balance with the reward in it. So the coins only fly, and once they are there
// the server is asked.
Task<> DwQuestCompleteWindow::AnimateWaitAndClose(bool isReplay) {
  constexpr double secondsToFly = 0.9;
  ui::AudioPlayer::PlayOneShot(flySound);
  if (Opened().reward > 0)
    ResourcesAnimationManager::PlayAnimation(ESlotResources::Money, *reward,
                                             [] { app::ServiceProvider::userServices->RefreshUserData(); });
  for (const auto& item : _items)
    ResourcesAnimationManager::PlayAnimationWithCustomPrefab(item->itemSprite->Owner(),
                                                             ESlotResources::DWCollectionItem, item->Owner());
  crane->SetTrigger("Close");
  co_await Seconds(secondsToFly);
  Fire(Opened().onDecided, isReplay);
  Close();
}

}  // namespace sibling::canal
