#pragma once

#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/sound/AudioClip.h"

namespace themes::musketeers {

// In free spins a banner hangs above each reel. Those that a respin names in "musketeers.flag" unfold: their
// reels are wild.
class MusketeersBannerAnim : public app::ExtraSpinActionsParserAbstract {
 public:
  bool TryParse(const app::SpinInfo&, app::IExtraSpinActionsContext&) override { return false; }
  bool OnFreeSpinsStart(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnEndRespin(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnSpinEnd(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnFreeSpinsEnd(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;

  // By reel. They know "Show", "Hide", "Activate" and "Deactivate".
  std::vector<engine::Ref<engine::Animator>> banners;
  float bannerTime = 0.4f;                                   // seconds that each of these takes
  engine::Ref<engine::ClipPlayer> rapierCross, rapierSwing;  // shown while they play
  float activateDelay = 0.2f, activateDelayBetweenReels = 0.1f;
  engine::Ref<engine::AudioClip> crossSound, swingSound;
  DESCRIBE(MusketeersBannerAnim, (ExtraSpinActionsParserAbstract), banners, bannerTime, rapierCross,
           rapierSwing, activateDelay, activateDelayBetweenReels, crossSound, swingSound)

 private:
  using Reels = std::vector<int>;

  void Append(app::IExtraSpinActionsContext& context, std::function<engine::Task<>()> show);
  Reels AllReels() const;
  Reels ReadFlags(const app::SpinInfo& info) const;
  engine::Task<> Start();
  engine::Task<> Unfold(Reels reels);
  engine::Task<> Set(Reels reels, std::string trigger);
  engine::Task<> Play(engine::Ref<engine::ClipPlayer> rapiers, engine::Ref<engine::AudioClip> sound);

  enum class State { Hiden, Showed, Activated };
  State _state = State::Hiden;
  Reels _unfolded;
};

}  // namespace themes::musketeers
