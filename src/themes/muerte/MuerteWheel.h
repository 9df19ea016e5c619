#pragma once

#include "engine/motion/Animator.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/picture/TextMesh.h"
#include "ui/widgets/WheelRotation.h"

namespace themes::muerte {

struct MuerteWheelSector {
  std::string type;  // "freeSpins" or "bonusGame"
  int icon = 0;      // that unpainted skulls become in the free spins
  int count = 0;
  DESCRIBE(MuerteWheelSector, (), type, icon, count)
};

// The wheel over the reels, which the player starts.
class MuerteWheel : public engine::Component {
 public:
  engine::Task<> Show(std::vector<MuerteWheelSector> sectors, int targetSector);  // ends when it stands
  void SpinToTargetSector() { _isPushed = true; }

  struct Item {
    engine::Ref<engine::SpriteRenderer> picture;
    engine::Ref<engine::TextMesh> freeSpinCount;
    engine::Ref<engine::Animator> animator;  // "on", "win" and "off"
    DESCRIBE(Item, (), picture, freeSpinCount, animator)
  };
  std::vector<Item> items;
  std::vector<engine::Ref<engine::Sprite>> icons;  // by their ids from 1 on
  engine::Ref<engine::Sprite> bonusGamePicture;
  engine::Ref<ui::WheelRotation> wheel;
  engine::Ref<engine::SceneObject> spinButton;
  engine::Ref<engine::AudioClip> winSound;
  DESCRIBE(MuerteWheel, (Component), items, icons, bonusGamePicture, wheel, spinButton, winSound,
           SpinToTargetSector)

 private:
  void SetSector(const Item& item, const MuerteWheelSector& sector) const;

  bool _isPushed = false;
};

}  // namespace themes::muerte
