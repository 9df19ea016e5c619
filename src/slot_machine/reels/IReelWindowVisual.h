#pragma once

#include <functional>
#include <vector>

#include "IReelWindow.h"
#include "ReelThinner.h"

namespace slot_machine {

class SlotReelSpinAnimation;

// In which direction icons that leave the band come back at its other end.
enum class ReelWindowVisualLoopTotation { None, RotateUpToDown, RotateDownToUp };
DESCRIBE_ENUM(ReelWindowVisualLoopTotation, None, RotateUpToDown, RotateDownToUp)

// The band of icons in and around one reel window, or around several that turn together. Rows are counted
// from the window's top row; rows above the window are negative. A window's index is its place in the visual,
// not the number of its reel.
class IReelWindowVisual {
 public:
  virtual ~IReelWindowVisual() = default;

  // Movement. The band is drawn at position + offset, from the next frame on.
  engine::Vector3 velocity, position;
  ReelWindowVisualLoopTotation loopRotation = ReelWindowVisualLoopTotation::None;
  bool isMoveEnable = true;
  const engine::Vector3& Offset() const { return _offset; }
  virtual void SetOffset(const engine::Vector3& offset) = 0;  // is seen at once

  virtual engine::Ref<SlotReelSpinAnimation> SpinAnimation()
      const = 0;                          // none leaves the choice to the machine
  engine::Ref<IReelThinner> reelThinner;  // for the icons made from now on
  // Tells what an icon turns into when it comes back out of sight. Without a function icons stay as they are.
  virtual void SetTypeSubstitution(std::function<int(int itemId)> calcSubstitute) = 0;

  // The icons. Create shows a part of the strip, from this row on; Reset exactly the windows' rows.
  virtual void Create(int reelIndex, int count, int windowOffset) = 0;
  virtual void Reset() = 0;
  void Rest();  // also stops the band
  bool IsAtRest() const;
  virtual void Clear() = 0;
  virtual void Show(int windowIndex, bool show) = 0;
  virtual void RemoveOffScreenItems() = 0;  // keeps the row above the window
  // Adds so many places of the strip at an end of the band, from the windows' index + reelOffset on.
  virtual void AppendIconsAbove(int count, int reelOffset) = 0;
  virtual void AppendIconsBelow(int count, int reelOffset) = 0;

  // What stands in a row, and where a place of the strip is drawn now. A row without an icon is an error.
  virtual bool HasItem(int windowIndex, int windowPos) const = 0;
  virtual engine::Ref<app::IReelItem> GetItem(int windowIndex, int windowPos) const = 0;
  virtual int GetReelIndex(int windowIndex, int windowPos) const = 0;
  virtual engine::Vector3 GetOffsetTo(int windowIndex, int reelIndex) const = 0;
  virtual void ReplaceItem(int windowIndex, int windowPos, engine::Ref<app::IReelItem> newItem) = 0;
  // Icons that belong to a window, but not to the band.
  virtual engine::Ref<app::IReelItem> CreateItem(int windowIndex, int itemId) = 0;
  virtual void DisposeItem(int windowIndex, const engine::Ref<app::IReelItem>& item) = 0;

  virtual IReelWindow& GetWindow(int windowIndex) const = 0;
  virtual int GetWindowIndex(const IReelWindow& window) const = 0;
  virtual std::vector<int> GetReelNumbers() const = 0;
  // Choose what the windows show (see IReelWindow): all of them, or one.
  virtual void SetupItems(int indexOnReel) = 0;
  virtual void SetupItems(const std::vector<int>& items, int indexOnReel, int windowIndex) = 0;

 protected:
  engine::Vector3 _offset;
};

}  // namespace slot_machine
