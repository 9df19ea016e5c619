#pragma once

#include <vector>

#include "IReelSpinAnimation.h"
#include "engine/Component.h"
#include "engine/motion/Curve.h"
#include "engine/sound/AudioClip.h"
#include "slot_machine/reels/IReelWindowVisual.h"

namespace slot_machine {

// How a single icon leaves its reel. Any of the three steps may be missing.
class IDisposeIconAnimationProvider {
 public:
  virtual ~IDisposeIconAnimationProvider() = default;
  using Item = engine::Ref<app::IReelItem>;
  using Action = std::shared_ptr<app::IAction>;

  // The first step plays as soon as the spin begins, the second when its result is there, the third together
  // with the icons of all other reels. An icon without a third step is hidden.
  virtual Action GetDisappearAnimation(IReelWindowVisual& window, int windowPos, const Item& item) = 0;
  virtual Action GetAnimationBeforeDispose(IReelWindowVisual& window, int windowPos, const Item& item) = 0;
  virtual Action GetDisposeAnimation(IReelWindowVisual& window, int windowPos, const Item& item) = 0;
};

class DisposeItemsAnimationProvider : public engine::Component, public IDisposeIconAnimationProvider {
 public:
  DESCRIBE(DisposeItemsAnimationProvider, (Component))
};

struct DisposeAnimationParameters {
  engine::Ref<engine::Component> component;                           // runs the animation
  engine::Ref<IDisposeIconAnimationProvider> animationProvider = {};  // or none
  float duration = 0;                                                 // in which the lowest icon falls
  engine::Curve curve = {};                                           // of the falls; may be empty
  float delayBetweenItems = 0;                                  // that each icon above the lowest takes more
  std::shared_ptr<app::IStoppableAction> synchronization = {};  // ends when all reels have come so far
  engine::Ref<IReelThinner> reelThinner = {};
  engine::Ref<engine::AudioClip> burstSound = {};  // with the third step
};

// Takes some icons off a reel in place of spinning it: the icons above fall into the gaps, and new ones after
// them. A cascade makes one for each reel and gives it to the spin, which owns it:
//
//   parameters->SetReelAnimation(reel, std::make_shared<DisposeItemsAndFillGapsAnimationBuilder>(...));
class DisposeItemsAndFillGapsAnimationBuilder : public engine::Object, public IReelSpinAnimation {
 public:
  DisposeItemsAndFillGapsAnimationBuilder(DisposeAnimationParameters parameters,
                                          std::vector<int> allIconsToDispose)
      : _parameters(std::move(parameters)), _allIconsToDispose(std::move(allIconsToDispose)) {}
  std::shared_ptr<app::IStoppableAction> Create(IReelWindowVisual& window, int reelIndex,
                                                IReelSpinAnimationState& state) override;

 private:
  class Animation;

  DisposeAnimationParameters _parameters;
  std::vector<int> _allIconsToDispose;  // their rows
};

}  // namespace slot_machine
