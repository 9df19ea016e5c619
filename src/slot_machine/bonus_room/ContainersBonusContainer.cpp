/*
 * A container tells the game when it is clicked, and shows content only when it is told to.
 * OpenContainer and ShowContainerContent put in the icon in the same way, but call different
 * hooks, and only the first gives a handle to wait for. Init has to come before the first click,
 * as it sets the game.
 */
#include "ContainersBonusContainer.h"

#include "engine/picture/ITextView.h"
#include "engine/touch/Collider.h"

namespace slot_machine {

REGISTER(ContainersBonusContainer)

void ContainersBonusContainer::Init(engine::Ref<IContainersGame> game, int id) {
  _game = std::move(game);
  _id = id;
  CloseContainer();
}

void ContainersBonusContainer::CloseContainer() {
  RemoveIcon();
  SetTouchable(true);
}

void ContainersBonusContainer::OnContainerClick() { _game->OpenContainer(_id); }

engine::TaskHandle ContainersBonusContainer::OpenContainer(const ContainerContent& content) {
  // The content is in place before the hook for the theme runs.
  PutIn(content);
  OnOpenContainer();
  return Run(WaitForOpening());
}

engine::Task<> ContainersBonusContainer::WaitForOpening() {
  co_await engine::Seconds(openContainerAnimaitonLength);
}

void ContainersBonusContainer::ShowContainerContent(const ContainerContent& content) {
  PutIn(content);
  OnShowContainerContent();
}

void ContainersBonusContainer::PutIn(const ContainerContent& content) {
  // Takes out an earlier icon first, so that there is never more than one. Touch goes off even
  // when there is no icon to show.
  RemoveIcon();
  SetTouchable(false);
  if (!content.icon) return;
  _rewardIcon =
      &content.icon->Clone(rewardIconOpenedContainerRoot ? *rewardIconOpenedContainerRoot : Owner());
  _rewardIcon->transform.Reset();
  // The icon may be an inactive model, so its copy has to be switched on.
  _rewardIcon->SetActive(true);
  if (const auto label = _rewardIcon->Find<engine::ITextView>()) label->SetText(content.amount);
}

void ContainersBonusContainer::RemoveIcon() {
  if (_rewardIcon) _rewardIcon->Destroy();
  // Forgotten as well, so that the next call finds nothing to destroy.
  _rewardIcon = nullptr;
}

void ContainersBonusContainer::SetTouchable(bool isTouchable) const {
  if (const auto area = Owner().Get<engine::Collider>()) area->SetEnabled(isTouchable);
}

}  // namespace slot_machine
