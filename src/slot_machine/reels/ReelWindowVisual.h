#pragma once

#include <optional>

#include "IReelWindowVisual.h"

namespace slot_machine {

// The band of icons as a reel shows it. While the band turns, its icons move from one end to the
// other and no icon is made.
class ReelWindowVisual : public engine::Object, public IReelWindowVisual {
 public:
  explicit ReelWindowVisual(engine::Ref<SlotReelSpinAnimation> spinAnimation);
  explicit ReelWindowVisual(IReelWindow& window) { Attach(window); }

  void Attach(IReelWindow& window);
  void Detach(IReelWindow& window);
  void Update(double seconds);  // one frame
  // The place of the first window of this reel, or none.
  std::optional<int> GetWindowIndexByReelNumber(int reelNumber) const;

  void SetOffset(const engine::Vector3& offset) override;
  engine::Ref<SlotReelSpinAnimation> SpinAnimation() const override;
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

  bool HasItem(int windowIndex, int windowPos) const override;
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
    int windowPos;  // of the icon's top
    engine::Ref<app::IReelItem> item;
    engine::Vector3 pos;  // of that row, while the band is at rest
    bool isMock = false;  // a wide icon of the window to the left reaches over

    int End() const { return windowPos + reelPos.itemHeight; }
    bool MatchWindowPos(int row) const { return windowPos <= row && row < End(); }
  };
  struct Strip {
    engine::Ref<IReelWindow> window;
    std::vector<Visual> items;  // from the top down; no two share a row
  };

  void RequireWindows() const;
  engine::Vector3 RowPosition(int row) const {
    return engine::Vector3(_strips.front().window->Layout().CalcLocalPosition(row));
  }
  engine::Vector3 RowStep() const { return RowPosition(1) - RowPosition(0); }

  void Redraw();
  void Place(const Strip& strip, const Visual& visual) const;
  void RotateIfNeed();
  int RowsBeyondEnd() const;
  float RowsMoved() const;
  void SubstituteIfNeeded(Strip& strip, Visual& visual, int newRow);
  void Exchange(Strip& strip, const Visual& visual, const engine::Ref<app::IReelItem>& newItem);

  void ReadRun(IReelWindow& window, int reelIndex, int count);
  void AddRun(size_t stripIndex, int firstRow);
  void Append(int count, int reelOffset, bool isAbove);
  engine::Ref<app::IReelItem> FindNeighbour(size_t stripIndex, const ItemPosition& place, int row) const;
  static void GiveBack(const Strip& strip, const Visual& visual);
  void UpdateBounds();

  static const Visual* FindVisual(const Strip& strip, int row);  // that covers the row, or none
  const Visual& GetVisual(int windowIndex, int windowPos) const;

  engine::Ref<SlotReelSpinAnimation> _spinAnimation;
  std::function<int(int itemId)> _calcSubstitute;
  std::vector<Strip> _strips;      // a window each
  std::vector<ItemPosition> _run;  // the part of a strip that was read last
  int _minRow = 0, _endRow = 0;    // from the first window's first icon to behind its last
};

}  // namespace slot_machine
