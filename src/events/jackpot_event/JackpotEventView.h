#pragma once

#include "JackpotEvent.h"
#include "engine/motion/Animator.h"
#include "engine/picture/SpriteRenderer.h"
#include "ui/texts/TextRunner.h"

namespace events::jackpot_event {

// A bell with its jackpot, which counts up.
class JackpotEventView : public engine::Component {
 public:
  void UpdateData(const JackpotEventData& jackpot);
  void SetEnabled(bool isEnabled);  // swings and shines, or sleeps
  void Ring();                      // it was won

  engine::Ref<ui::TextRunner> jackpotLabel;
  engine::Ref<engine::SpriteRenderer> bell;
  std::vector<engine::Ref<engine::Sprite>> bells, sleepingBells;  // by tier
  engine::Ref<engine::Animator> animator;
  DESCRIBE(JackpotEventView, (Component), jackpotLabel, bell, bells, sleepingBells, animator)

 private:
  void ShowBell();

  Tier _type = Tier::minor;
  bool _isEnabled = true;
  int64_t _lastValue = 0;
};

// Some of them side by side. The fewer there are, the larger they hang.
class JackpotEventRow : public engine::Component {
 public:
  // Those of a slot; false when there are none.
  bool ShowJackpotsOf(const std::string& slot);
  engine::Ref<JackpotEventView> Find(Tier tier) const;

  engine::Ref<JackpotEventView> model;
  std::vector<float> scales;  // of one, of two...
  std::vector<engine::Ref<JackpotEventView>> views;
  DESCRIBE(JackpotEventRow, (Component), model, scales)

 private:
  std::vector<Tier> _tiers;
};

}  // namespace events::jackpot_event
