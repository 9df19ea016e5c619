#pragma once

#include "GangstersBonusGameCard.h"
#include "engine/SceneObject.h"
#include "engine/sound/AudioClip.h"

namespace themes::gangsters {

// What "bonusGame" tells of a hand.
struct GangstersBonusData {
  std::vector<std::string> cards;
  std::vector<int> rate;  // the points of each
  int Sum() const;
  DESCRIBE(GangstersBonusData, (), cards, rate)
};

// The table. Cards come from the deck one by one and lie in a row; over the last one stands their sum.
class GangstersBonusGameView : public engine::Component {
 public:
  static constexpr int TARGET_POINTS = 21;

  void Clear();
  engine::Task<> UpdateData(GangstersBonusData hand);  // deals what is new
  bool IsBusy() const { return _isBusy; }
  void PlayGameFinishAnim(int points);
  engine::Vector3 GetPointsPosition() const { return pointsLabel->Owner().transform.WorldPosition(); }

  engine::Ref<GangstersBonusGameCard> card;                          // a model
  engine::Ref<engine::SceneObject> deck, firstCardPos, lastCardPos;  // places
  int posAmount = 6;                                                 // cards that lie between them, or more
  engine::Ref<engine::SceneObject> pointsHint;
  engine::Ref<engine::TextMesh> pointsLabel;
  float startDelay = 0.4f, delayBetweenCards = 0.3f, cardFlyTime = 0.4f, hintMoveTime = 0.3f;  // seconds
  engine::Ref<engine::AudioClip> cardFlipSound, winSound, loseSound, collectSound;
  DESCRIBE(GangstersBonusGameView, (Component), card, deck, firstCardPos, lastCardPos, posAmount, pointsHint,
           pointsLabel, startDelay, delayBetweenCards, cardFlyTime, hintMoveTime, cardFlipSound, winSound,
           loseSound, collectSound)

 private:
  engine::Vector3 PlaceOf(size_t index, size_t count) const;
  void ShowPoints(int points);

  std::vector<engine::Ref<GangstersBonusGameCard>> _cards;  // on the table
  bool _isBusy = false;
};

}  // namespace themes::gangsters
