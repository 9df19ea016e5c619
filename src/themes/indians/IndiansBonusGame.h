#pragma once

#include <set>

#include "engine/motion/Animator.h"
#include "engine/picture/TextMesh.h"
#include "engine/sound/AudioClip.h"
#include "slot_machine/bonus/PlayedBonusGame.h"
#include "slot_machine/bonus_room/BonusGamePointsController.h"
#include "slot_machine/bonus_room/FlyingFXController.h"

namespace themes::indians {

// Which beads of the net match, and what each height of the pole is worth in total bets.
struct Dreams {
  std::vector<bool> steps;
  std::vector<int> couldBe;
  int64_t reward = 0;

  void OnRead(const framework::JsonObject& data);
  DESCRIBE(Dreams, (), steps, couldBe, reward)
};

// A pole that the player climbs, and the lamps that go out at each miss.
class IndiansBonusGameTotem : public engine::Component {
 public:
  void StartGame(const std::vector<int>& points);
  void SelectNextSlot();
  void SelectRedLight();
  int SelectedPoints() const { return _points[_selectedSlot]; }
  // Where the next match and the next miss lead to.
  engine::Vector3 NextSlotPosition() const;
  engine::Vector3 NextLampPosition() const;
  engine::Vector3 SelectedSlotPosition() const;
  void PlayGameOverAnimation();

  // Both from the bottom up.
  std::vector<engine::Ref<engine::Animator>> slots, lamps;
  engine::Ref<engine::AudioClip> slotSelectSound, lampSelectSound;
  float gameOverAnimationLampsDelay = 0.1f;
  DESCRIBE(IndiansBonusGameTotem, (Component), slots, lamps, slotSelectSound, lampSelectSound,
           gameOverAnimationLampsDelay)

 private:
  engine::Task<> EndLamps();

  std::vector<int> _points;
  size_t _selectedSlot = 0, _lampsOut = 0;
};

// The player touches beads in a net of dreams: a match leads up the pole, whose heights are worth more and
// more; four misses end the game.
class IndiansBonusGame : public slot_machine::PlayedBonusGame<Dreams> {
 public:
  void ClickOnSector(int sector);  // each once

  std::vector<engine::Ref<engine::Animator>> sectors;
  engine::Ref<IndiansBonusGameTotem> totem;
  engine::Ref<slot_machine::BonusGamePointsController> pointsController;
  engine::Ref<slot_machine::FlyingFXController> flyingFX;
  engine::Ref<engine::SceneObject> blueParticles, redParticles;  // models of what flies to the pole
  float particlesFlyTime = 1;                                    // seconds
  float sectorAnimationDuration = 1;
  engine::Ref<engine::AudioClip> blueSectorSound, redSectorSound;
  DESCRIBE(IndiansBonusGame, (PlayedBonusGame), sectors, totem, pointsController, flyingFX, blueParticles,
           redParticles, particlesFlyTime, sectorAnimationDuration, blueSectorSound, redSectorSound,
           ClickOnSector)

 protected:
  std::string ExtraFieldName() const override { return "indians.bonusGame"; }
  void Prepare(const Data& data) override;
  void StartGame() override;
  size_t MaxSteps() const override { return sectors.size(); }
  engine::Task<> ShowStep(bool isMatch, int sector) override;
  void OnLastStep() override { totem->PlayGameOverAnimation(); }
  engine::Task<> ShowOthers() override;

 private:
  std::set<int> _touched;
};

}  // namespace themes::indians
