#pragma once

#include "FruitCocktailBonusGameFrame.h"
#include "engine/picture/TextMesh.h"
#include "slot_machine/bonus/PlayedBonusGame.h"
#include "slot_machine/bonus_room/BonusGamePointsController.h"
#include "slot_machine/bonus_room/FlyingFXController.h"
#include "slot_machine/reels/SeparateReel.h"
#include "slot_machine/spinning/SeparateReelSpinAnimation.h"

namespace themes::fruitcocktail {

struct FruitCocktailSpin {
  std::vector<int> slot;  // what the small reels show
  int table = 0;          // on which the light stops
  int rate = 0;           // in total bets; none unless a reel shows the same
  DESCRIBE(FruitCocktailSpin, (), slot, table, rate)
};

struct FruitCocktailBonusData {
  struct Row {
    int icon = 0, rate = 0;
    DESCRIBE(Row, (), icon, rate)
  };
  struct Table {
    std::vector<Row> paytable;
    std::vector<int> edge;
    DESCRIBE(Table, (), paytable, edge)
  };

  std::vector<std::vector<FruitCocktailSpin>> steps;  // by turn
  int64_t reward = 0;
  Table extra;

  void OnRead(const framework::JsonObject& data);
  DESCRIBE(FruitCocktailBonusData, (), steps, reward, extra)
};

// Three small reels turn while a light runs around them. It wins when it stops on a fruit that they show, and
// each turn ends when it finds a way out. All of this goes by itself.
class FruitCocktailBonusGame : public slot_machine::PlayedBonusGame<FruitCocktailBonusData> {
 public:
  engine::Ref<slot_machine::BonusGamePointsController> pointsController;
  engine::Ref<slot_machine::FlyingFXController> flyingFXController;
  engine::Ref<FruitCocktailBonusGameFrame> frame;
  std::vector<engine::Ref<engine::TextMesh>> paytable;  // by fruit
  std::vector<engine::Ref<slot_machine::SeparateReel>> reels;
  float minSpinTime = 1, maxSpinTime = 3;  // seconds
  // Shown for a while: at the start, when another turn begins, and when points have arrived.
  engine::Ref<engine::SceneObject> startAnimation, turnLabelAnim, pointAnim;
  float startAnimationLength = 4.2f, turnLabelAnimLength = 1.5f, pointAnimLength = 1.5f;
  engine::Ref<engine::TextMesh> turnLabel;
  engine::Ref<engine::AudioClip> slotMusic, exitSound, frameStopSound, matchSound, addPointsSound;
  DESCRIBE(FruitCocktailBonusGame, (PlayedBonusGame), pointsController, flyingFXController, frame, paytable,
           reels, minSpinTime, maxSpinTime, startAnimation, turnLabelAnim, pointAnim, startAnimationLength,
           turnLabelAnimLength, pointAnimLength, turnLabel, slotMusic, exitSound, frameStopSound, matchSound,
           addPointsSound)

 protected:
  std::string ExtraFieldName() const override { return "fruitCocktail.bonusGame"; }
  void Prepare(const Data& data) override;
  void StartGame() override;
  engine::Task<> ShowStep(Step turn, int) override;

 private:
  engine::Task<> PlayTurns();
  engine::Task<> ShowForAWhile(engine::Ref<engine::SceneObject> object, float seconds);
  engine::Task<> TurnReels(std::vector<int> result);
  engine::Task<> ShowWin(FruitCocktailSpin spin);
};

}  // namespace themes::fruitcocktail
