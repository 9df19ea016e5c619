#pragma once

#include "MiniGameConfigs.h"
#include "MiniGameWindow.h"
#include "slot_machine/bonus_room/DiceScatter.h"

namespace events::mini_games {

// A place on the way to the top. Its animator follows "isLit", and swings when somebody lands ("Land").
class ReachTheTopStairsPlace : public engine::Component {
 public:
  void Reset(int multiplier);
  void Activate();
  void Deactivate() { animator->SetBool("isLit", false); }

  engine::Ref<engine::ITextView> multLabel;
  engine::Ref<engine::SceneObject> stand;  // where the figure stands on it
  engine::Ref<engine::Animator> animator;
  DESCRIBE(ReachTheTopStairsPlace, (Component), multLabel, stand, animator)
};

// The player climbs by the dice. The higher the place where they stop or have no rolls left, the more they
// win; but whoever goes beyond the top falls, and only the first prize is left.
class ReachTheTopMiniGameWindow : public MiniGameWindow {
 public:
  void MakeStep() { Do(Roll()); }
  void Stop() { Do(AskToStop()); }

  std::vector<engine::Ref<ReachTheTopStairsPlace>> places;  // from below; the last is the top
  engine::Ref<engine::SceneObject> firstPlace, skyPlace;    // before them, and beyond
  engine::Ref<engine::SceneObject> figure;
  engine::Ref<engine::Animator> figureAnimator;  // "Jump", "Fall" and, once it is down, "Land"
  engine::Ref<slot_machine::DiceScatter> diceScatter;
  engine::Ref<engine::SceneObject> stopButton;  // from the first place on
  engine::Ref<engine::ITextView> stopLabel;     // what the player has by then
  engine::Ref<engine::ITextView> turnsLabel, rewardLabel;
  engine::Ref<engine::SceneObject> rewardIcon;  // beside the first prize, which flies from there after a fall
  engine::Ref<MiniGamePanel> winWindow, tryAgainWindow, areYouSureWindow;
  engine::Ref<engine::AudioClip> rollDiceSound, figureStepSound, fallSound, areYouSureWindowOpenSound,
      tryAgainWindowOpenSound, winWindowOpenSound;
  float figureStepDuration = 0.35f, delayAfterFigureLand = 0.08f, fallDuration = 1.8f;  // seconds
  DESCRIBE(ReachTheTopMiniGameWindow, (MiniGameWindow), places, firstPlace, skyPlace, figure, figureAnimator,
           diceScatter, stopButton, stopLabel, turnsLabel, rewardLabel, rewardIcon, winWindow, tryAgainWindow,
           areYouSureWindow, rollDiceSound, figureStepSound, fallSound, areYouSureWindowOpenSound,
           tryAgainWindowOpenSound, winWindowOpenSound, figureStepDuration, delayAfterFigureLand,
           fallDuration, MakeStep, Stop)

 protected:
  void Read(const framework::JsonObject& config) override;
  void Begin() override;

 private:
  void ShowNumbers();
  engine::Task<> Roll();
  engine::Task<> Walk(int from);
  engine::Task<> Fall();
  engine::Task<> OfferAnother();
  engine::Task<> AskToStop();
  engine::Task<> Win();

  ReachTheTopMiniGameConfig _now;
};

}  // namespace events::mini_games
