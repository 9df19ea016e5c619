#pragma once

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/sound/AudioClip.h"
#include "slot_machine/bonus/PlayedBonusGame.h"
#include "slot_machine/bonus_room/BonusGamePointsController.h"
#include "slot_machine/bonus_room/FlyingFXController.h"

namespace themes::gnomes {

// A walk over a board of 5 by 5 cells, [x, y] from its upper left corner.
struct GnomesWalk {
  struct Board {
    std::vector<std::vector<std::string>> map;  // by column: "pass", "wall", or gems from "s1" to "s9"
    int64_t rate = 0;                           // points that each step brings
    DESCRIBE(Board, (), map, rate)
  };

  std::vector<std::vector<int>> steps;
  std::vector<int64_t> couldBe;  // points that lie on the way
  int64_t reward = 0;
  Board extra;
  std::vector<int> start;  // the reply has it as the first step
  DESCRIBE(GnomesWalk, (), steps, couldBe, reward, extra)
};

// A gnome looks for gems. Each touch sends him a cell farther, until he runs into something.
class GnomesBonusGame : public slot_machine::PlayedBonusGame<GnomesWalk> {
 public:
  void MakeStep();

  engine::Ref<engine::Animator> gnome;                     // stands on the same object as the cells
  std::vector<engine::Ref<engine::SpriteRenderer>> cells;  // row by row
  std::vector<engine::Ref<engine::Sprite>> pictures;       // of a wall and the nine gems
  engine::Ref<slot_machine::BonusGamePointsController> pointsController;
  engine::Ref<slot_machine::FlyingFXController> flyingFX;
  float cellSize = 1;
  float gnomeMoveTime = 0.6f;       // seconds
  float gnomeCollisionTime = 0.2f;  // that he runs into something
  engine::Ref<engine::AudioClip> moveGnomeSound, collideGnomeSound, gemSound, rareGemSound;
  DESCRIBE(GnomesBonusGame, (PlayedBonusGame), gnome, cells, pictures, pointsController, flyingFX, cellSize,
           gnomeMoveTime, gnomeCollisionTime, moveGnomeSound, collideGnomeSound, gemSound, rareGemSound,
           MakeStep)

 protected:
  std::string ExtraFieldName() const override { return "gnomes.bonusGame"; }
  DataProvider Parse(const framework::JsonObject& data, const app::SpinInfo& info) override;
  void Prepare(const Data& data) override;
  engine::Task<> ShowStep(std::vector<int> to, int thing) override;

 private:
  engine::Task<> RunInto(engine::Vector2 obstacle);
  engine::Task<> Earn(int64_t points, engine::Vector3 place);
  void Collect(const std::vector<int>& place);
  engine::Vector2 PositionOf(const std::vector<int>& place) const;

  engine::Tween _walk;  // to the next cell
};

}  // namespace themes::gnomes
