/*
 * Shows one icon in the book: the item is hung in before the book opens and goes back to the
 * factory after the closing time.
 */
#include "BookOfRaBook.h"

#include "framework/scene/GameObjectUtils.h"

namespace themes::bookofra {

REGISTER(BookOfRaBook)

engine::Task<> BookOfRaBook::Show(int iconId) {
  const auto item = itemsFactory->CreateItem(iconId);
  framework::GameObjectUtils::AddTo(item->GameObject(), *resultItemRoot, true, true);
  animator->SetTrigger("Appear");
  co_await engine::Seconds(openAnimationLength + waitTime);
  animator->SetTrigger("Disapear");
  co_await engine::Seconds(closeAnimationLength);
  itemsFactory->DisposeItem(item);
}

}  // namespace themes::bookofra
