#pragma once

#include "engine/motion/Animator.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/sound/AudioClip.h"

namespace themes::fruitcocktail {

// A ring of fruit around the small reels. A light runs around it and stops on one; in its corners are ways
// out.
class FruitCocktailBonusGameFrame : public engine::Component {
 public:
  static constexpr int exit = 0;  // in place of a fruit

  void ShowData(const std::vector<int>& edge);  // the fruits between the corners, in running order
  void Spin();
  engine::Task<> Stop(int item);  // slowly, on the next one but a few
  void PlaySelectAnimation() { selectAnimator->SetTrigger("GlowOn"); }
  int LitItem() const { return _items[_lit]; }

  std::vector<engine::Ref<engine::SpriteRenderer>> icons;  // in running order, from a corner on
  std::vector<engine::Ref<engine::Sprite>> fruits;         // from the first on
  engine::Ref<engine::SceneObject> select;                 // the light
  engine::Ref<engine::Animator> selectAnimator;
  engine::Ref<engine::AudioClip> intrigueSound;
  float spinUpdateFrequency = 0.1f, intrigueUpdateFrequency = 0.35f;  // seconds for each step
  DESCRIBE(FruitCocktailBonusGameFrame, (Component), icons, fruits, select, selectAnimator, intrigueSound,
           spinUpdateFrequency, intrigueUpdateFrequency)

 private:
  engine::Task<> Circle();
  void Light(size_t cell);

  std::vector<int> _items;  // by cell
  size_t _lit = 0;
  engine::TaskHandle _circling;
};

}  // namespace themes::fruitcocktail
