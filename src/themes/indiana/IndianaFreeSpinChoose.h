#pragma once

#include "engine/motion/Animator.h"
#include "engine/picture/TextMesh.h"

namespace themes::indiana {

// What a mask gives.
struct IndianaFreeSpinOption {
  std::string color;  // "ra", "bastet" or "anubis"
  int spins = 0;
  int multiplier = 1;
  DESCRIBE(IndianaFreeSpinOption, (), color, spins, multiplier)
};

// Three masks, of which the player takes one for his free spins: many spins, or a high multiplier.
class IndianaFreeSpinChoose : public engine::Component {
 public:
  // Ends once one is taken. The masks stand in the order of the options.
  engine::Task<> Show(std::vector<IndianaFreeSpinOption> options);
  void MakeChoise(int index);
  int Choise() const { return _choise; }
  engine::Task<> Close();

  struct Mask {
    std::string triggerName;
    engine::Ref<engine::TextMesh> freeSpins, multiplier;
    DESCRIBE(Mask, (), triggerName, freeSpins, multiplier)
  };
  std::vector<Mask> choises;
  engine::Ref<engine::Animator> animator;  // "Open", "Close" and the masks' triggers
  float closingTime = 0.4f;                // seconds
  DESCRIBE(IndianaFreeSpinChoose, (Component), choises, animator, closingTime, MakeChoise)

 private:
  int _choise = -1;
};

}  // namespace themes::indiana
