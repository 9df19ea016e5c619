#pragma once

#include "engine/motion/Animator.h"
#include "engine/picture/TextMesh.h"
#include "engine/sound/AudioClip.h"
#include "slot_machine/machine/SlotMachineDriver.h"
#include "ui/texts/TextRunner.h"

namespace themes::luckychilli {

// Three pots of coins that grow with the bet. So many crowns in the field of the bonus game win one of them.
class LuckyChilliJackpotPanel : public engine::Component {
 public:
  struct Jackpot {
    int count = 0;       // of crowns
    int multiplier = 0;  // of the total bet
  };
  void SetMultipliers(std::vector<Jackpot> jackpots);  // the smallest first

  void ComeForward(bool isForward);  // over the room of the bonus game, or back beside the reels
  void Reset();
  void CheckJackpot(int count);
  bool WillBeJackpot() const { return _active >= 0; }
  void ShowJackpot();  // that is won
  engine::Vector3 GetActiveLabelPosition() const;
  int64_t GetJackpotReward() const;

  struct Level {
    engine::Ref<engine::TextMesh> countLabel;
    engine::Ref<ui::TextRunner> reward;
    engine::Ref<engine::AudioClip> winSound;
    DESCRIBE(Level, (), countLabel, reward, winSound)
  };
  std::vector<Level> levels;
  engine::Ref<engine::Animator> jackpotAnimator;  // "Reset", "Jackpot_1" to "Jackpot_3", "Win"
  engine::Ref<slot_machine::SlotMachineDriver> slotMachine;
  float stepForward = 21;

  void OnStart() override;
  void OnDisable() override { _betChange = {}; }
  DESCRIBE(LuckyChilliJackpotPanel, (Component), levels, jackpotAnimator, slotMachine, stepForward)

 private:
  int64_t RewardOf(size_t level) const;
  void UpdateView();

  std::vector<Jackpot> _jackpots;
  std::vector<int64_t> _shown;
  int _active = -1;
  bool _isForward = false;
  engine::Connection _betChange;
};

}  // namespace themes::luckychilli
