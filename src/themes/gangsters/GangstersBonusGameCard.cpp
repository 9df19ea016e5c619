/*
 * Draws one card from its code by switching on the matching suit sign and one of two value labels.
 */
#include "GangstersBonusGameCard.h"

#include "engine/SceneObject.h"

namespace themes::gangsters {

REGISTER(GangstersBonusGameCard)

void GangstersBonusGameCard::Show(const std::string& cardCode) {
  // The order must be that of the suits list, as they are matched by index.
  constexpr std::string_view letters = "DHCS";
  const char suit = cardCode.empty() ? ' ' : cardCode.back();
  const bool isRed = suit == 'D' || suit == 'H';
  for (size_t i = 0; i < suits.size(); ++i) suits[i]->SetActive(i < letters.size() && letters[i] == suit);
  redValue->Owner().SetActive(isRed);
  blackValue->Owner().SetActive(!isRed);
  (isRed ? redValue : blackValue)->SetText(cardCode.substr(0, cardCode.size() - !cardCode.empty()));
}

}  // namespace themes::gangsters
