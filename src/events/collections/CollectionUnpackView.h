#pragma once

#include "CollectionsPresenter.h"
#include "engine/motion/Animator.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/sound/AudioClip.h"

namespace events::collections {

// A card from a pack. One that the player has already is folded into a boat full of coins.
class CollectionUnpackCardView : public engine::Component {
 public:
  void Show(const CollectionUnpackEntry& entry);

  engine::Ref<engine::SpriteRenderer> image;
  engine::Ref<engine::ITextView> moneyLabel;
  engine::Ref<engine::Animator> animator;  // "New" or "Known"
  DESCRIBE(CollectionUnpackCardView, (Component), image, moneyLabel, animator)
};

// Opens packs, one by one or all at once, over the album. The player takes what was in them by a tap, and
// then comes the next pack.
class CollectionUnpackView : public engine::Component {
 public:
  void ShowWindow(std::function<void()> onClose);
  void UnpackOne() { Choose(Choice::One); }
  void UnpackAll() { Choose(Choice::All); }
  void Consume() { Choose(Choice::Take); }
  void Close();

  engine::Ref<engine::SceneObject> packRoot, cardsRoot, stacksRoot;  // one of them is shown
  engine::Ref<engine::ITextView> packsCountLabel;
  engine::Ref<engine::SceneObject> hint, unpackAllButton, loading;
  engine::Ref<engine::Animator> animator;  // "Appear", "Open", "Show" and "Take"
  engine::Ref<engine::SceneObject> cards;
  engine::Ref<CollectionUnpackCardView> cardView;  // a model
  engine::Ref<engine::SceneObject> newStack, duplicatesStack;
  engine::Ref<engine::ITextView> newCountLabel, duplicatesCountLabel, moneyLabel;
  engine::Ref<engine::AudioClip> packAppearSound, packOpenSound, cardsToMoneySound, cardsToAlbumSound;
  void OnDisable() override;
  DESCRIBE(CollectionUnpackView, (Component), packRoot, cardsRoot, stacksRoot, packsCountLabel, hint,
           unpackAllButton, loading, animator, cards, cardView, newStack, duplicatesStack, newCountLabel,
           duplicatesCountLabel, moneyLabel, packAppearSound, packOpenSound, cardsToMoneySound,
           cardsToAlbumSound, UnpackOne, UnpackAll, Consume, Close)

 private:
  enum class Choice { None, One, All, Take };
  void Choose(Choice choice);
  engine::Task<Choice> Chosen();

  engine::Task<> Play();
  void ShowPack();
  void ShowOpening();
  void ShowCards();
  void ShowStacks();
  void TakeCards();

  Choice _choice = Choice::None;
  bool _isWaiting = false;                // for the player
  CollectionsPresenter::Cards _unpacked;  // and not taken yet
  std::function<void()> _onClose;
};

}  // namespace events::collections
