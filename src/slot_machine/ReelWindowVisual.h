#pragma once

#include <limits>

#include "IReelWindowVisual.h"

namespace slot_machine {

// The band of icons as a reel shows it. While it turns, its icons are moved from one end to the other and
// none is made.
class ReelWindowVisual : public engine::Object, public IReelWindowVisual {
 public:
  explicit ReelWindowVisual(engine::Ref<SlotReelSpinAnimation> spinAnimation)
      : _spinAnimation(std::move(spinAnimation)) {}
  explicit ReelWindowVisual(IReelWindow& window) { Attach(window); }

  void Attach(IReelWindow& window);
  void Detach(IReelWindow& window);
  void Update(double seconds);  // one frame
  // The place of the first window of this reel, or none.
  std::optional<int> GetWindowIndexByReelNumber(int reelNumber) const;

  void SetOffset(const engine::Vector3& offset) override;
  engine::Ref<SlotReelSpinAnimation> SpinAnimation() const override { return _spinAnimation; }
  void SetTypeSubstitution(std::function<int(int itemId)> calcSubstitute) override {
    _calcSubstitute = std::move(calcSubstitute);
  }
  void Create(int reelIndex, int count, int windowOffset) override;
  void Reset() override;
  void Clear() override;
  void Show(int windowIndex, bool show) override;
  void RemoveOffScreenItems() override;
  void AppendIconsAbove(int count, int reelOffset) override;
  void AppendIconsBelow(int count, int reelOffset) override;

  engine::Ref<app::IReelItem> GetItem(int windowIndex, int windowPos) const override;
  int GetReelIndex(int windowIndex, int windowPos) const override;
  engine::Vector3 GetOffsetTo(int windowIndex, int reelIndex) const override;
  void ReplaceItem(int windowIndex, int windowPos, engine::Ref<app::IReelItem> newItem) override;
  engine::Ref<app::IReelItem> CreateItem(int windowIndex, int itemId) override;
  void DisposeItem(int windowIndex, const engine::Ref<app::IReelItem>& item) override;

  IReelWindow& GetWindow(int windowIndex) const override { return *_strips.at(size_t(windowIndex)).window; }
  int GetWindowIndex(const IReelWindow& window) const override;
  std::vector<int> GetReelNumbers() const override;
  void SetupItems(int indexOnReel) override;
  void SetupItems(const std::vector<int>& items, int indexOnReel, int windowIndex) override;

 private:
  // An icon in its place.
  struct Visual {
    ItemPosition reelPos;
    int windowPos;  // its top row
    engine::Ref<app::IReelItem> item;
    bool isMock;               // the icon reaches over from the window to its left, which owns it
    engine::Vector3 pos = {};  // of its row, while the band is at rest

    int End() const { return windowPos + reelPos.itemHeight; }
    bool MatchWindowPos(int row) const { return windowPos <= row && row < End(); }
  };
  struct Strip {
    engine::Ref<IReelWindow> window;
    std::vector<Visual> items;  // from the top down; no two share a row
  };

  void RequireWindows() const;
  const IReelLayout& Layout() const { return _strips.front().window->Layout(); }
  engine::Vector3 RowPosition(int row) const { return engine::Vector3(Layout().CalcLocalPosition(row)); }
  engine::Vector3 RowStep() const { return RowPosition(1) - RowPosition(0); }
  const Visual& FindVisual(int windowIndex, int windowPos) const;
  Visual& FindVisual(int windowIndex, int windowPos) {
    return const_cast<Visual&>(std::as_const(*this).FindVisual(windowIndex, windowPos));
  }

  // Adds a run of the strip to a window, from this row on.
  enum class End { Upper, Lower };
  void ReadRun(IReelWindow& window, int reelIndex, int count);
  void AddRun(size_t strip, int firstRow);
  void Append(End end, int count, int reelOffset);
  Visual MakeVisual(size_t strip, const ItemPosition& position, int row);
  engine::Ref<app::IReelItem> FindNeighbour(size_t strip, const ItemPosition& position, int row) const;
  void Take(Strip& strip, Visual& visual);  // gives its icon back

  void UpdateBounds();
  void Place(const Strip& strip, const Visual& visual) const;
  void UpdatePosition() const;
  void RotateIfNeed();
  int CountBeyondEnd() const;
  void SubstituteIfNeeded(Strip& strip, Visual& visual);

  engine::Ref<SlotReelSpinAnimation> _spinAnimation;
  std::function<int(int itemId)> _calcSubstitute;
  std::vector<Strip> _strips;  // a window each
  std::vector<ItemPosition> _run;
  int _minRow = 0, _endRow = 0;  // of the first window's icons; the end is not among them
};

}  // namespace slot_machine
