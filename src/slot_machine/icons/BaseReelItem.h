#pragma once

#include "SlotItemAbstractAnimation.h"
#include "app/slot/IReelItem.h"

namespace slot_machine {

// An icon of the scene. It is the model of its copies on the reels.
class BaseReelItem : public engine::Component, public app::IReelItem {
 public:
  engine::SceneObject& GameObject() const override { return Owner(); }
  int ItemId() const override { return _itemId; }
  int ItemHeight() const override { return _itemHeight; }
  int ItemWidth() const override { return _itemWidth; }

  engine::Ref<app::IStoppableAction> GetAnimation() override;  // that of the settings, or else of the object
  engine::Ref<app::IStoppableAction> GetIntrigueAnimation() override { return _intrigueAnimation; }
  void SetOverrideItem(engine::Ref<app::IReelItem> item) override { _overrideItem = std::move(item); }
  void ClearOverrideItem() override { _overrideItem = nullptr; }

  DESCRIBE(BaseReelItem, (Component), _itemId, _itemHeight, _itemWidth, _reelItemAnimation,
           _intrigueAnimation)

 private:
  int _itemId = 0;
  int _itemHeight = 1;  // rows
  int _itemWidth = 1;   // reels
  engine::Ref<SlotItemAbstractAnimation> _reelItemAnimation;
  engine::Ref<SlotItemAbstractAnimation> _intrigueAnimation;
  engine::Ref<SlotItemAbstractAnimation> _animation;  // as found at the first question
  engine::Ref<app::IReelItem> _overrideItem;
};

class SimpleSlotIcon : public BaseReelItem {
 public:
  DESCRIBE(SimpleSlotIcon, (BaseReelItem))
};

namespace ReelItemExtension {

// Plays and returns the icon's animation, if it has one.
engine::Ref<app::IStoppableAction> PlayAnimation(app::IReelItem& item);
void StopAnimation(app::IReelItem& item);
bool IsAnimationInProgress(app::IReelItem& item);

}  // namespace ReelItemExtension

// Tells an icon on which reel it stands.
class SlotReelIconReelInfo : public engine::Component {
 public:
  virtual void SetReelNumber(int /*reelNumber*/) {}
  virtual void SetPosition(int /*reelNumber*/, int /*indexOnReel*/, int /*indexInWindow*/) {}
  DESCRIBE(SlotReelIconReelInfo, (Component))
};

}  // namespace slot_machine
