#pragma once

#include "ScratchCardEvent.h"
#include "engine/motion/Animator.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/sound/AudioClip.h"
#include "engine/touch/Grid.h"
#include "ui/texts/TextRunner.h"

namespace events::scratch_card {

// A card that is for sale.
class ScratchCardEventWindowCardView : public engine::Component {
 public:
  void ShowData(const ScratchCardEventConfig& now);

  CardType type = CardType::silver;
  engine::Ref<engine::ITextView> priceLabel, moneyLabel;
  void Buy();
  DESCRIBE(ScratchCardEventWindowCardView, (Component), type, priceLabel, moneyLabel, Buy)
};

// A place of the card in play, or one of its factors. A cloud lies over it, which the player wipes away.
class ScratchCardScratchPlace : public engine::Component {
 public:
  // What is new is uncovered so much later; what the player sees for the first time lies open at once.
  void ShowData(const MapCell& place, double delay);
  void Forget() { _isOpen.reset(); }  // it will be another card's
  bool IsOpen() const { return _isOpen.value_or(false); }

  engine::Ref<engine::ITextView> rewardLabel;
  engine::Ref<engine::SceneObject> coinsIcon, chestIcon;
  engine::Ref<engine::Animator> animator;  // "Hidden", "Scratch" or "Show" it, "Scratched", "Shown"
  engine::Ref<engine::AudioClip> scratchSound;
  void Choose();
  DESCRIBE(ScratchCardScratchPlace, (Component), rewardLabel, coinsIcon, chestIcon, animator, scratchSound,
           Choose)

 private:
  engine::Task<> Uncover(bool isChosen, double delay);

  std::optional<bool> _isOpen;  // none before anything was shown
};

// What a finished card brings. The factor joins the coins.
class ScratchCardEventWindowCardRewardView : public engine::Component {
 public:
  void ShowData(const ActiveScratchCard& card);

  engine::Ref<engine::SceneObject> coinsView, chestView, multiplierView, claimButton;
  engine::Ref<ui::TextRunner> coinsLabel;
  engine::Ref<engine::ITextView> multiplierLabel, chestLabel;
  engine::Ref<engine::AudioClip> winSound;
  float animationDelay = 0.6f, flyAnimLength = 0.45f;  // seconds
  void ClaimReward();
  DESCRIBE(ScratchCardEventWindowCardRewardView, (Component), coinsView, chestView, multiplierView,
           claimButton, coinsLabel, multiplierLabel, chestLabel, winSound, animationDelay, flyAnimLength,
           ClaimReward)

 private:
  engine::Task<> Multiply(int64_t coins, int64_t factor);
};

// The card in play. Once its places are scratched, those that the player has chosen join into a
// constellation, and the factors wait.
class ScratchCardEventWindowActiveCardView : public engine::Component {
 public:
  void ShowData(const ActiveScratchCard& card);

  std::vector<engine::Ref<ScratchCardScratchPlace>> mapCells, multipliers;
  std::vector<engine::Ref<engine::SpriteRenderer>> frames;  // in the card's colour
  std::vector<engine::Ref<engine::SpriteRenderer>> lines;   // between two places each
  engine::Ref<engine::SceneObject> goldBlock;               // over the factors, until their turn
  engine::Ref<engine::ITextView> hintLabel;
  engine::Ref<ScratchCardEventWindowCardRewardView> rewardView;
  engine::Color silverColor, goldColor, royalColor;
  float uncoverDelay = 0.5f, rewardDelay = 1.3f, lineDuration = 0.25f;  // seconds
  void OnUpdate() override;
  void OnDisable() override;
  DESCRIBE(ScratchCardEventWindowActiveCardView, (Component), mapCells, multipliers, frames, lines, goldBlock,
           hintLabel, rewardView, silverColor, goldColor, royalColor, uncoverDelay, rewardDelay, lineDuration)

 private:
  engine::Task<> ShowReward(ActiveScratchCard card, double delay);

  std::vector<engine::Ref<engine::SceneObject>> _stars;  // the places of the constellation
  float _drawn = 0;                                      // how many of its lines the player sees
  bool _isNew = true;                                    // nothing of the card was shown yet
  bool _hasReward = false;
};

// The chests that all cards have brought. New ones fly here.
class ScratchCardEventWindowRewardView : public engine::Component {
 public:
  void ShowData(const ScratchCardBox& box);
  void Forget() { _chestsWon.reset(); }

  std::vector<engine::Ref<engine::SceneObject>> chests;       // each shown while it is won
  engine::Ref<engine::SceneObject> chestSource, flyingChest;  // from where new ones come, and as what
  engine::Ref<engine::ITextView> rewardLabel, countLabel;     // "3/7", until the player can collect
  engine::Ref<engine::SceneObject> collectBtn;
  engine::Ref<engine::AudioClip> appearSound, showViewSound;
  float flyAnimLength = 0.7f;  // seconds
  void OnDisable() override;
  DESCRIBE(ScratchCardEventWindowRewardView, (Component), chests, chestSource, flyingChest, rewardLabel,
           countLabel, collectBtn, appearSound, showViewSound, flyAnimLength)

 private:
  void ShowCount(int won, const ScratchCardBox& box);
  engine::Task<> AddChests(int from, ScratchCardBox box);

  std::optional<int> _chestsWon;  // that are shown
  engine::TaskHandle _flight;
};

}  // namespace events::scratch_card
