#pragma once

#include "LuckyChilliBonusData.h"
#include "engine/sound/AudioClip.h"
#include "slot_machine/reels/SeparateReel.h"
#include "slot_machine/spinning/SeparateReelSpinAnimation.h"

namespace themes::luckychilli {

// The field of the bonus game: a reel for each cell. Coins and crowns stay where they have landed.
class LuckyChilliBonusView : public engine::Component {
 public:
  static constexpr size_t REEL_COUNT = 5, REEL_SIZE = 3;

  void ShowData(const LuckyChilliBonusData& data);
  void StartSpin();  // of all cells that hold nothing
  // Ends when all stand as the data tells. These cells keep the player in suspense.
  engine::Task<> StopSpin(LuckyChilliBonusData data, std::vector<app::ItemLocation> intrigues);
  engine::Task<> PlayJackpotIcons();
  void AnimateIconsToLight() const;

  engine::Vector3 GetReelPosition(const app::ItemLocation& cell) const;
  engine::Ref<app::IReelItem> GetItem(const app::ItemLocation& cell) const;

  std::vector<engine::Ref<slot_machine::SeparateReel>> cells;  // reel by reel from the top
  std::vector<engine::Ref<engine::SceneObject>> intrigueFX;    // of the cells
  float animLenght = 2;                                        // seconds for which they turn at least
  float intrigueLength = 1;                                    // the same with suspense, from the answer on
  float timeBetweenReels = 0.1f;
  engine::Ref<engine::AudioClip> intrigueSound;
  DESCRIBE(LuckyChilliBonusView, (Component), cells, intrigueFX, animLenght, intrigueLength, timeBetweenReels,
           intrigueSound)

 private:
  struct Turning {
    size_t cell;
    std::shared_ptr<app::IStoppableAction> animation;
  };
  static size_t IndexOf(const app::ItemLocation& cell);
  void ShowAtRest(size_t cell, int iconId);
  engine::Task<> Land(Turning turning);

  LuckyChilliBonusData _data;
  std::vector<Turning> _turning;
  double _startedAt = 0;
};

}  // namespace themes::luckychilli
