/*
 * Describes the bonus game's data and the gems that show it. GemField brings the steps in the
 * order of opening and the contents of the other gems; the game gives each GemStep to a gem as it
 * opens. A gem keeps only whether it is open, so the points are held by the panel and the course
 * of the game by its base class.
 */
#pragma once

#include "engine/motion/Animator.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/picture/TextMesh.h"
#include "engine/sound/AudioClip.h"
#include "slot_machine/bonus/PlayedBonusGame.h"
#include "slot_machine/bonus_room/BonusGamePointsController.h"
#include "slot_machine/bonus_room/FlyingFXController.h"

namespace themes::rarure777 {

// What a gem holds: bets, all that the closed ones hold, or the end.
enum class GemKind { mult, collect, end };
DESCRIBE_ENUM(GemKind, mult, collect, end)

struct GemStep {
  GemKind type = GemKind::mult;
  // Read only for the kind mult: it is the text after the "x" and the number of points added.
  int mult = 0;
  DESCRIBE(GemStep, (), type, mult)
};

struct GemField {
  // Together they may not outnumber the gems, or Prepare throws.
  std::vector<GemStep> steps, couldBe;  // the opened ones in their order; the others
  int64_t reward = 0;
  DESCRIBE(GemField, (), steps, couldBe, reward)
};

class Rarure777BonusGem : public engine::Component {
 public:
  void Init(size_t colour);
  // The flag goes to the animator. It is false for a gem that the player opened, true for those
  // shown after the end, and during a collect true only for a gem of the kind end.
  void ShowReward(const GemStep& step, bool couldBe);
  bool IsOpened() const { return _isOpened; }

  engine::Ref<engine::Animator> animator;
  engine::Ref<engine::SpriteRenderer> picture;
  std::vector<engine::Ref<engine::Sprite>> colours;
  engine::Ref<engine::TextMesh> multiplierText;
  DESCRIBE(Rarure777BonusGem, (Component), animator, picture, colours, multiplierText)

 private:
  // Set as soon as ShowReward is called, before its animation has played; Init closes the gem
  // again.
  bool _isOpened = false;
};

// The player opens closed gems until one ends the game.
class Rarure777BonusGame : public slot_machine::PlayedBonusGame<GemField> {
 public:
  void MakeStep(int gem);  // one at a time

  // The place in this list is the number that MakeStep and ShowStep take.
  std::vector<engine::Ref<Rarure777BonusGem>> gems;
  engine::Ref<slot_machine::BonusGamePointsController> pointsController;
  engine::Ref<slot_machine::FlyingFXController> flyingFXController;
  engine::Ref<engine::Animator> frameAnimator;
  // A collect step waits this long twice, after the gem opens and after the frame's trigger: 1.2
  // seconds by default before the first flight.
  float waitAfterGemOpen = 0.6f;  // seconds
  engine::Ref<engine::AudioClip> openGemSound, multiplyerSound, collectAllSound, endSound;
  DESCRIBE(Rarure777BonusGame, (PlayedBonusGame), gems, pointsController, flyingFXController, frameAnimator,
           waitAfterGemOpen, openGemSound, multiplyerSound, collectAllSound, endSound, MakeStep)

 protected:
  std::string ExtraFieldName() const override { return "rarure777.bonusGame"; }
  void Prepare(const Data& data) override;
  engine::Task<> ShowStep(GemStep step, int gem) override;
  void OnLastStep() override;

 private:
  engine::Task<> CollectAll();
  engine::Task<> Collect(int value, engine::Ref<Rarure777BonusGem> gem);
  std::vector<engine::Ref<Rarure777BonusGem>> ClosedGems() const;
};

}  // namespace themes::rarure777
