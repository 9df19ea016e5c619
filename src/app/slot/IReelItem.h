#pragma once

#include "IAction.h"
#include "framework/scene/ComponentsCacheHolder.h"

namespace app {

// An icon on a reel.
class IReelItem : public virtual framework::IComponentsCacheHolder {
 public:
  virtual int ItemId() const = 0;
  virtual int ItemHeight() const = 0;  // in rows
  virtual int ItemWidth() const = 0;   // in reels

  // None when the icon doesn't move.
  virtual engine::Ref<IStoppableAction> GetAnimation() = 0;
  virtual engine::Ref<IStoppableAction> GetIntrigueAnimation() = 0;

  // Lets another icon answer for this one's animation.
  virtual void SetOverrideItem(engine::Ref<IReelItem> item) = 0;
  virtual void ClearOverrideItem() = 0;
};

}  // namespace app
