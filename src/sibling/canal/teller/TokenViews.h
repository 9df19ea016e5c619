#pragma once

#include "DwFortuneTeller.h"
#include "engine/picture/ITextView.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/picture/TextMesh.h"
#include "ui/PressedLook.h"

namespace sibling::canal {

// One kind of token, and how many of it the player has.
class TokenTemplateItem : public engine::Component {
 public:
  void SetTokenForInventory(const std::string& picture, int64_t count);

  engine::Ref<engine::SpriteRenderer> sprite;
  engine::Ref<engine::ITextView> countLbl;
  float faded = 0.35f;  // how well one is seen that the player hasn't got
  DESCRIBE(TokenTemplateItem, (Component), sprite, countLbl, faded)
};

// The same with how many are needed.
class TokenTemplateItemCost : public engine::Component {
 public:
  void SetTokenAndCost(const std::string& picture, int64_t need, int64_t have);

  engine::Ref<engine::SpriteRenderer> sprite;
  engine::Ref<engine::TextMesh> textNeed;
  engine::Color textColorGood, textColorBad;  // there are enough, or too few
  DESCRIBE(TokenTemplateItemCost, (Component), sprite, textNeed, textColorGood, textColorBad)
};

// What the player owns, and will own once the next prediction is paid for.
class BlockTokensInventory : public engine::Component {
 public:
  void Set(const FortuneTellerState& teller);
  void ShowTokensAfterBuy();

  engine::Ref<engine::SceneObject> tokenViews;  // their place, with a first one
  DESCRIBE(BlockTokensInventory, (Component), tokenViews)

 private:
  void SetCounts(bool isPaid);

  struct Count {
    std::string picture;
    int64_t now = 0, afterBuy = 0;
  };
  std::vector<Count> _counts;
};

// What the next prediction costs, with the button that buys it.
class PredictionCostBlock : public engine::Component {
 public:
  void Set(const FortuneTellerPrediction& prediction, const std::vector<FortuneTellerToken>& userTokens);
  void PlayAnimation();  // the tokens are given away
  void SetEnableToBuy(bool isEnough);

  engine::Ref<engine::SceneObject> costTokens;  // their place, with a first one
  engine::Ref<ui::PressedLook> buttonGet;
  engine::Ref<engine::ITextView> hint;
  DESCRIBE(PredictionCostBlock, (Component), costTokens, buttonGet, hint)

 private:
  void ShowCost();

  struct NeedHaveCount {
    std::string picture;
    int64_t need = 0, have = 0;
  };
  std::vector<NeedHaveCount> _counts;
  std::vector<engine::Ref<TokenTemplateItemCost>> _views;
};

}  // namespace sibling::canal
