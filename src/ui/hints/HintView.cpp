/*
 * Takes a hint from its turn to its text: ShowHint asks CanShow, has the subclass write the
 * message and plays the popup. A switch of the locale writes the message anew, and an item under
 * the pointer can show and stop the hint.
 */
#include "HintView.h"

#include "app/slot/Actions.h"
#include "framework/texts/LocaleExtension.h"
#include "ui/texts/Number.h"

namespace ui {
using framework::Locale;

void HintView::OnCreate() {
  BaseHintView::OnCreate();
  _connections += Locale::OnLocaleSwitch().Connect([this] {
    if (CanShow()) ShowMessage();
  });
  if (!showOnHoverItem) return;
  _connections += showOnHoverItem->PointerIn.Connect([this] { Show(); });
  _connections += showOnHoverItem->PointerOut.Connect([this] {
    // While the item is pressed, the hint stays even if the pointer leaves it.
    if (InProgress() && !showOnHoverItem->IsPressed()) Stop();
  });
}

void HintView::ShowHint() {
  // Tested when the turn comes, not when the hint is asked for, as things may have changed while
  // it waited.
  if (!CanShow()) return;
  ShowMessage();
  PlayHint();
}

std::string HintView::GetText(const std::string& key, const Numbers& numbers) {
  std::string text = Locale::GetText(key);
  // Only the first place of each word is replaced; a word that the text lacks is passed over.
  for (const auto& [word, number] : numbers)
    if (const size_t place = text.find(word); place != std::string::npos)
      text.replace(place, word.size(), Number(number));
  return text;
}

std::shared_ptr<app::IAction> ShowHintAction(engine::Ref<BaseHintView> hint) {
  return std::make_shared<app::AnonymousAction>([hint = std::move(hint)] {
    if (hint) hint->Show();
  });
}

}  // namespace ui
