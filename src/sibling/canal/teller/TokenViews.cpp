/*
 * Fills the rows of tokens in the booth, both those that the player owns and those that the next
 * prediction costs. Each block keeps its own counts from Set and draws from them, so a payment can
 * be shown without waiting for another state. Set must therefore come before ShowTokensAfterBuy or
 * PlayAnimation.
 */
#include "TokenViews.h"

#include "framework/texts/Locale.h"
#include "ui/flights/ResourcesAnimationManager.h"
#include "ui/widgets/Rows.h"

namespace sibling::canal {

using engine::SceneObject;

REGISTER(TokenTemplateItem)
REGISTER(TokenTemplateItemCost)
REGISTER(BlockTokensInventory)
REGISTER(PredictionCostBlock)

void TokenTemplateItem::SetTokenForInventory(const std::string& picture, int64_t count) {
  sprite->ShowNamed(picture);
  // A kind of which the player has none stays in the row, but faded.
  sprite->color.a = count > 0 ? 1 : faded;
  countLbl->SetText(std::to_string(count));
}

void TokenTemplateItemCost::SetTokenAndCost(const std::string& picture, int64_t need, int64_t have) {
  sprite->ShowNamed(picture);
  textNeed->SetText(std::to_string(have) + " / " + std::to_string(need));
  // Having exactly as many as needed is good, in agreement with IsEnoughTokens.
  textNeed->color = have < need ? textColorBad : textColorGood;
}

// --- What the player owns

void BlockTokensInventory::Set(const FortuneTellerState& teller) {
  const FortuneTellerPrediction* const next = teller.status.GetNextPrediction();
  _counts.clear();
  for (const FortuneTellerTokenClass& token : teller.allTokens) {
    const int count = CountOf(teller.status.tellerTokens, token.id);
    // With 3 tokens and a cost of 1, the row keeps 3 for now and 2 for after the purchase. Once
    // all are told the cost is 0 and both are equal.
    const int cost = next ? CountOf(next->cost, token.id) : 0;
    _counts.push_back({DwFortuneTeller::Current().PictureOf(token.id), count, count - cost});
  }
  SetCounts(false);
}

void BlockTokensInventory::SetCounts(bool isPaid) {
  ui::ShowRows(*tokenViews, *tokenViews->Find<TokenTemplateItem>(SceneObject::Among::All), _counts,
               [isPaid](TokenTemplateItem& view, const Count& count) {
                 view.SetTokenForInventory(count.picture, isPaid ? count.afterBuy : count.now);
               });
}

void BlockTokensInventory::ShowTokensAfterBuy() { SetCounts(true); }

// --- What the next one costs

void PredictionCostBlock::Set(const FortuneTellerPrediction& prediction,
                              const std::vector<FortuneTellerToken>& userTokens) {
  _counts.clear();
  for (const FortuneTellerToken& token : prediction.cost)
    _counts.push_back(
        {DwFortuneTeller::Current().PictureOf(token.id), token.count, CountOf(userTokens, token.id)});
  ShowCost();
}

void PredictionCostBlock::ShowCost() {
  // The views are kept because PlayAnimation lets the tokens fly from their pictures.
  _views = ui::ShowRows(*costTokens, *costTokens->Find<TokenTemplateItemCost>(SceneObject::Among::All),
                        _counts, [](TokenTemplateItemCost& view, const NeedHaveCount& count) {
                          view.SetTokenAndCost(count.picture, count.need, count.have);
                        });
}

void PredictionCostBlock::PlayAnimation() {
  for (const auto& view : _views) {
    const SceneObject& token = view->sprite->Owner();
    ui::ResourcesAnimationManager::PlayAnimationWithCustomPrefab(token, ui::ESlotResources::DWToken, token);
  }
  // Only what the player has goes down: "3 / 1" becomes "2 / 1". A second call would subtract
  // again, until Set fills the counts anew.
  for (NeedHaveCount& count : _counts) count.have -= count.need;
  ShowCost();
}

// Button and text change together, so an unusable button comes with the hint that more tokens are
// needed.
void PredictionCostBlock::SetEnableToBuy(bool isEnough) {
  buttonGet->SetUsable(isEnough);
  hint->SetText(framework::Locale::GetText(isEnough ? "teller_cost" : "teller_more_tokens"));
}

}  // namespace sibling::canal
