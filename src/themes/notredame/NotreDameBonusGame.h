/*
 * Keeps a turned value in each card and lets the game work on a list of such cards. The card knows
 * only its number, face and animation; the game takes the steps and the reward from its extra
 * field, chooses which card gets which value, and passes the bet and the points to the panel.
 */
#pragma once

#include <map>

#include "engine/motion/Animator.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/picture/TextMesh.h"
#include "engine/sound/AudioClip.h"
#include "slot_machine/bonus/FindingGame.h"

namespace themes::notredame {

// A card of glass on the table.
class NotreDameBonusGameItem : public engine::Component {
 public:
  void Init();
  void ShowCard(int value, bool isPicked);  // the others only shimmer through
  // Zero stands for a closed card, so a value must be positive to count as shown.
  bool IsShown() const { return _value > 0; }
  int Value() const { return _value; }
  void SetTrigger(const std::string& name) const { animator->SetTrigger(name); }

  engine::Ref<engine::Animator> animator;
  engine::Ref<engine::SpriteRenderer> face;
  // The keys of the first card's map are also the values that ShowAllCards deals from, so the maps
  // of the other cards must have them too, or ShowCard throws.
  std::map<int, engine::Ref<engine::Sprite>> cardsInfo;  // faces by their values
  engine::Ref<engine::TextMesh> number;
  DESCRIBE(NotreDameBonusGameItem, (Component), animator, face, cardsInfo, number)

 private:
  int _value = 0;
};

// The player turns cards until one value has come three times. It wins.
class NotreDameBonusGame : public slot_machine::PlayedBonusGame<slot_machine::Finds> {
 public:
  void OnCardClick(int card);

  // The place in this list is the card number that OnCardClick and ShowStep take. Prepare throws
  // if there are more steps than cards.
  std::vector<engine::Ref<NotreDameBonusGameItem>> items;
  engine::Ref<slot_machine::BonusGamePointsController> pointsController;
  engine::Ref<engine::AudioClip> turnCardSound, winSound;
  float turnCardAnimationLength = 0.6f;  // seconds
  DESCRIBE(NotreDameBonusGame, (PlayedBonusGame), items, pointsController, turnCardSound, winSound,
           turnCardAnimationLength, OnCardClick)

 protected:
  std::string ExtraFieldName() const override { return "notreDame.bonusGame"; }
  void Prepare(const Data& data) override;
  engine::Task<> ShowStep(int value, int card) override;
  void OnLastStep() override;

 private:
  void ShowAllCards() const;
};

}  // namespace themes::notredame
