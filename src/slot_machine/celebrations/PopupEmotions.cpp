/*
 * Decides whether a result deserves a card, fills the card in and returns the action that shows
 * it. Null means that the result is too small or that this same card still shows or waits.
 */
#include "PopupEmotions.h"

#include <algorithm>

#include "SpinWinEmotion.h"
#include "framework/log/Log.h"
#include "framework/texts/LocaleExtension.h"
#include "ui/hints/HintView.h"
#include "ui/hints/HintsManager.h"

namespace slot_machine {

REGISTER(BigWinEmotion)
REGISTER(AllOfOneKindEmotion)

using Action = PopupEmotion::Action;

bool PopupEmotion::IsPending() { return ui::HintsManager::Current().Has(this); }

Action BigWinEmotion::TryShowEmotion(int64_t reward, int64_t bet) {
  const auto tier = SpinWinEmotion::TierOf(reward, bet);
  if (IsPending() || tier == SpinWinEmotion::None) return nullptr;
  framework::Log::Warning("Show big win emotion");
  // The tier is the index of its word: tier 1 shows words[1] and hides the others. None has
  // returned above.
  for (size_t i = 0; i < words.size(); ++i) words[i]->SetActive(i == size_t(tier));
  return ui::ShowHintAction(this);
}

Action AllOfOneKindEmotion::TryShowEmotion(const std::vector<app::SlotWinningPayLine>& lines,
                                           int reelsCount) {
  // On five reels a line of five matching icons counts and one of four doesn't; no lines give no
  // card.
  const bool isFull = std::ranges::count(lines, reelsCount, &app::SlotWinningPayLine::matchIcons) > 0;
  if (!isFull || IsPending()) return nullptr;
  using namespace framework;
  if (label)
    label->SetText(LocaleExtension::GetText(Locale::CurrentLocale(), "celebration_of_a_kind", reelsCount));
  return ui::ShowHintAction(this);
}

}  // namespace slot_machine
