/*
 * Shows the icons of one or several windows as a single band that moves as a whole. Create, Reset
 * and the Append methods read a run of icons from each window's strip into _run and add it to the
 * band; Clear and RemoveOffScreenItems give icons back to their windows. Movement changes only the
 * shared position and offset until a loop rotation carries icons from one end to the other. The
 * items of a strip must stay sorted by row, and the band's bounds, taken from the first strip,
 * must be renewed after icons are added or removed.
 */
#include "ReelWindowVisual.h"

#include <algorithm>

#include "framework/scene/GameObjectUtils.h"
#include "slot_machine/icons/BaseReelItem.h"
#include "slot_machine/icons/ReelItemFactoryExtension.h"
#include "slot_machine/spinning/SlotReelSpinAnimation.h"

namespace slot_machine {

using app::IReelItem;
using engine::Ref;
using engine::Vector3;
using framework::InvalidOperationError;
using LoopRotation = ReelWindowVisualLoopTotation;

ReelWindowVisual::ReelWindowVisual(Ref<SlotReelSpinAnimation> spinAnimation)
    : _spinAnimation(std::move(spinAnimation)) {}

Ref<SlotReelSpinAnimation> ReelWindowVisual::SpinAnimation() const { return _spinAnimation; }

void ReelWindowVisual::Attach(IReelWindow& window) {
  _strips.push_back({&window, {}});
  _strips.back().items.reserve(64);
  window.SetVisual(this);
}

void ReelWindowVisual::Detach(IReelWindow& window) {
  // Empties all strips and not only this one, since neighbours may share wide icons. The window
  // must still be listed at this point to get its icons back.
  Clear();
  std::erase_if(_strips, [&](const Strip& strip) { return strip.window == &window; });
}

void ReelWindowVisual::RequireWindows() const {
  if (_strips.empty()) throw InvalidOperationError("Not initialized.");
}

// --- Movement

void ReelWindowVisual::Update(double seconds) {
  position = position + velocity * float(seconds);
  Redraw();
}

void ReelWindowVisual::SetOffset(const Vector3& offset) {
  constexpr float noticeable = 1e-5f;
  const float change = (offset - _offset).Length();
  // The offset is stored even when the change is too small to redraw; the next redraw includes it.
  _offset = offset;
  if (change >= noticeable) Redraw();
}

void ReelWindowVisual::Redraw() {
  for (const Strip& strip : _strips)
    for (const Visual& visual : strip.items)
      if (!visual.isMock) Place(strip, visual);
  // Comes after the placing, because it moves only the icons of a band that has gone too far and
  // places those again itself.
  if (loopRotation != LoopRotation::None) RotateIfNeed();
}

void ReelWindowVisual::Place(const Strip& strip, const Visual& visual) const {
  strip.window->Layout().SetLocalPosition(*visual.item, visual.pos + position + _offset);
}

// Moves the icons that have left the band to its other end, and the band back by as many rows: nothing else
// changes on the screen.
void ReelWindowVisual::RotateIfNeed() {
  const int beyond = RowsBeyondEnd();
  if (beyond == 0) return;
  const int rows = loopRotation == LoopRotation::RotateUpToDown ? beyond : -beyond;
  // The step back and the higher row numbers cancel out. With one row beyond, an icon of row 0
  // gets row 1 while the band moves back by one row, so it stays where it was on the screen.
  position = position - RowStep() * float(rows);
  for (Strip& strip : _strips) {
    for (Visual& visual : strip.items) {
      // Wraps within the band. For rows -1 to 3, where _endRow is 4, an icon of row 3 that goes on
      // by one comes to row -1.
      const int row = _minRow + Reel::NormalizeIndex(visual.windowPos + rows - _minRow, _endRow - _minRow);
      SubstituteIfNeeded(strip, visual, row);
      visual.windowPos = row;
      visual.pos = RowPosition(row);
      Place(strip, visual);
    }
    // The wrapped icons are now at the wrong end of the list, while the bounds and the insertion
    // in AddRun rely on its order.
    std::ranges::sort(strip.items, {}, &Visual::windowPos);
  }
}

// Counts the rows of the icons that are more than half a row beyond the band's end.
int ReelWindowVisual::RowsBeyondEnd() const {
  if (_strips.empty()) return 0;
  const float moved = RowsMoved();
  int rows = 0;
  // All strips move together, so the first one speaks for the rest.
  for (const Visual& visual : _strips.front().items) {
    const float row = float(visual.windowPos) + moved;
    // With _endRow at 4, an icon of row 3 is beyond when it is drawn lower than 3.5: a shift of
    // 0.5 is not enough, 0.6 is. The half row keeps the band from turning back and forth at the
    // edge.
    const bool isBeyond = loopRotation == LoopRotation::RotateUpToDown ? row > float(_endRow) - 0.5f
                                                                       : row < float(_minRow) - 0.5f;
    if (isBeyond) rows += visual.reelPos.itemHeight;
  }
  return rows;
}

// Counts the rows by which the band is drawn away from its place at rest.
float ReelWindowVisual::RowsMoved() const {
  const auto dot = [](const Vector3& a, const Vector3& b) { return a.x * b.x + a.y * b.y + a.z * b.z; };
  const Vector3 step = RowStep();
  const float square = dot(step, step);
  // Projects the shift onto the step of one row: a step of (0, -2, 0) and a shift of (0, -3, 0)
  // give 6 / 4 = 1.5 rows. A step of zero length gives 0 and avoids the division.
  return square == 0 ? 0 : dot(position + _offset, step) / square;
}

void ReelWindowVisual::SubstituteIfNeeded(Strip& strip, Visual& visual, int newRow) {
  // An icon may change only while its old row is outside the window. With three rows, an icon of
  // one row in row -1 or 3 may change, those in rows 0 to 2 may not. A borrowed icon changes with
  // its owner.
  const bool wasSeen = visual.End() > 0 && visual.windowPos < strip.window->WindowSize();
  if (!_calcSubstitute || visual.isMock || wasSeen || newRow == visual.windowPos) return;
  const int id = visual.item->ItemId(), newId = _calcSubstitute(id);
  if (newId != id) Exchange(strip, visual, strip.window->CreateItem(newId));
}

// Windows that borrow the old icon take the new one, too.
void ReelWindowVisual::Exchange(Strip& strip, const Visual& visual, const Ref<IReelItem>& newItem) {
  // This has to be a copy: the loop overwrites the very item that visual refers to, and the old
  // icon is still needed for the comparison and for the disposal.
  const auto old = visual.item;
  for (Strip& any : _strips)
    for (Visual& shown : any.items)
      if (shown.item == old) shown.item = newItem;
  strip.window->DisposeItem(old);
}

// --- The band

void ReelWindowVisual::Create(int reelIndex, int count, int windowOffset) {
  RequireWindows();
  Clear();
  // Goes from left to right, because a window can borrow a wide icon only if the strip to its left
  // is already filled.
  for (size_t i = 0; i < _strips.size(); ++i) {
    IReelWindow& window = *_strips[i].window;
    ReadRun(window, reelIndex, count);
    // The run is placed by where its first icon begins. With the window at 10, a run from 8 and no
    // offset start in row -2. _run is shared, so it must be used before the next window is read.
    AddRun(i, windowOffset + _run.front().reelPosition - window.IndexOnReel());
  }
  UpdateBounds();
}

void ReelWindowVisual::Reset() {
  RequireWindows();
  Clear();
  for (size_t i = 0; i < _strips.size(); ++i) {
    IReelWindow& window = *_strips[i].window;
    ReadRun(window, window.IndexOnReel(), window.WindowSize());
    AddRun(i, _run.front().reelPosition - window.IndexOnReel());
  }
  UpdateBounds();
}

void ReelWindowVisual::AppendIconsAbove(int count, int reelOffset) { Append(count, reelOffset, true); }
void ReelWindowVisual::AppendIconsBelow(int count, int reelOffset) { Append(count, reelOffset, false); }

void ReelWindowVisual::Append(int count, int reelOffset, bool isAbove) {
  RequireWindows();
  for (size_t i = 0; i < _strips.size(); ++i) {
    const auto& [window, items] = _strips[i];
    ReadRun(*window, window->IndexOnReel() + reelOffset, count);
    // An empty band grows from row 0. Above a band that begins in row 0, a run with icons of one
    // and two rows starts in row -3, so that its end meets the band.
    const int end = items.empty() ? 0 : isAbove ? items.front().windowPos : items.back().End();
    AddRun(i, isAbove ? end - ReelItemFactoryExtension::GetHeight(_run) : end);
  }
  UpdateBounds();
}

void ReelWindowVisual::ReadRun(IReelWindow& window, int reelIndex, int count) {
  Reel& reel = window.GetReel();
  // Without a thinner, or when it returns nothing, the strip itself is read. The local pointer
  // keeps the thinned strip alive during the reading.
  const auto thinned = reelThinner ? reelThinner->GetThinnedReel(reel, window.ReelNumber()) : nullptr;
  ReelItemFactoryExtension::GetItems(thinned ? *thinned : reel, window.Factory(), reelIndex, count, _run);
}

void ReelWindowVisual::AddRun(size_t stripIndex, int firstRow) {
  Strip& strip = _strips[stripIndex];
  int row = firstRow;
  for (const ItemPosition& place : _run) {
    // Two icons in one row would make every search by row ambiguous, so an overlap at an icon's
    // first row is refused.
    if (FindVisual(strip, row)) throw InvalidOperationError("Duplicates!");
    Visual visual{place, row, FindNeighbour(stripIndex, place, row), RowPosition(row)};
    // An icon found next door is borrowed: this window shows it but neither moves it nor gives it
    // back.
    visual.isMock = bool(visual.item);
    if (!visual.isMock) visual.item = strip.window->CreateItem(place.itemId);
    Place(strip, visual);
    if (const auto info =
            framework::ComponentsCacheHolderExtension::GetComponentViaCache<SlotReelIconReelInfo>(
                *visual.item))
      info->SetPosition(strip.window->ReelNumber(), place.reelPosition, row);
    // Inserts by row, so the first and last items remain the edges of the band.
    strip.items.insert(std::ranges::upper_bound(strip.items, row, {}, &Visual::windowPos), std::move(visual));
    row += place.itemHeight;
  }
}

// A wide icon belongs to the leftmost window that it covers; the other windows borrow it.
Ref<IReelItem> ReelWindowVisual::FindNeighbour(size_t stripIndex, const ItemPosition& place, int row) const {
  if (stripIndex == 0) return nullptr;
  const int width = _strips[stripIndex].window->Factory().GetItemWidth(place.itemId);
  const auto showsSame = [&](size_t i) {
    const Visual* visual = FindVisual(_strips[i], row);
    return visual && visual->item->ItemId() == place.itemId;
  };
  int same = 0;
  // Counts the windows directly to the left that show the same id in this row. For an icon three
  // windows wide the counts 1 and 2 borrow, while 3 is a multiple of the width and starts a new
  // icon.
  for (size_t i = stripIndex; i > 0 && showsSame(i - 1); --i) ++same;
  return width > 1 && same % width != 0 ? FindVisual(_strips[stripIndex - 1], row)->item : nullptr;
}

void ReelWindowVisual::Clear() {
  for (Strip& strip : _strips) {
    for (const Visual& visual : strip.items) GiveBack(strip, visual);
    strip.items.clear();
  }
  UpdateBounds();
}

void ReelWindowVisual::GiveBack(const Strip& strip, const Visual& visual) {
  // The owner alone returns the icon; otherwise a wide one would be disposed of once for each
  // window it covers.
  if (!visual.isMock) strip.window->DisposeItem(visual.item);
}

void ReelWindowVisual::Show(int windowIndex, bool show) {
  for (const Visual& visual : _strips.at(size_t(windowIndex)).items)
    visual.item->GameObject().SetActive(show);
}

void ReelWindowVisual::RemoveOffScreenItems() {
  if (_strips.empty()) throw InvalidOperationError("There is no window to look through");
  // A band that stands higher than its rows still shows the row below the window.
  const float raised = std::min(RowsMoved(), 0.f);
  for (Strip& strip : _strips)
    std::erase_if(strip.items, [&](const Visual& visual) {
      // An icon that ends right above the window is kept. Below, with three rows and a band raised
      // by half a row, row 3 is drawn at 2.5 and stays; without the raise it goes.
      const bool isSeen =
          visual.End() >= 0 && float(visual.windowPos) + raised < float(strip.window->WindowSize());
      if (!isSeen) GiveBack(strip, visual);
      return !isSeen;
    });
  UpdateBounds();
}

void ReelWindowVisual::UpdateBounds() {
  // The other strips are taken to cover the same rows as the first.
  const bool isEmpty = _strips.empty() || _strips.front().items.empty();
  _minRow = isEmpty ? 0 : _strips.front().items.front().windowPos;
  _endRow = isEmpty ? 0 : _strips.front().items.back().End();
}

// --- What is where

const ReelWindowVisual::Visual* ReelWindowVisual::FindVisual(const Strip& strip, int row) {
  const auto found =
      std::ranges::find_if(strip.items, [&](const Visual& visual) { return visual.MatchWindowPos(row); });
  // Points into the strip's list, so it must not be kept while icons are added or removed.
  return found == strip.items.end() ? nullptr : &*found;
}

const ReelWindowVisual::Visual& ReelWindowVisual::GetVisual(int windowIndex, int windowPos) const {
  const Visual* visual = FindVisual(_strips.at(size_t(windowIndex)), windowPos);
  if (!visual) throw InvalidOperationError("No icon covers the row " + std::to_string(windowPos));
  // A row may still have its entry although the icon itself no longer exists; that is a different
  // error from an empty row.
  if (!visual->item)
    throw framework::KeyNotFoundError("The icon is gone from the row " + std::to_string(windowPos));
  return *visual;
}

bool ReelWindowVisual::HasItem(int windowIndex, int windowPos) const {
  return FindVisual(_strips.at(size_t(windowIndex)), windowPos) != nullptr;
}

Ref<IReelItem> ReelWindowVisual::GetItem(int windowIndex, int windowPos) const {
  return GetVisual(windowIndex, windowPos).item;
}

int ReelWindowVisual::GetReelIndex(int windowIndex, int windowPos) const {
  // Gives the place where the icon begins, not that of the row asked for. All three rows of a tall
  // icon from 9 answer 9, which is what a caller needs to find its top.
  return GetVisual(windowIndex, windowPos).reelPos.reelPosition;
}

Vector3 ReelWindowVisual::GetOffsetTo(int windowIndex, int reelIndex) const {
  const Strip& strip = _strips.at(size_t(windowIndex));
  const auto visual =
      std::ranges::find_if(strip.items, [&](const Visual& any) { return any.reelPos.Match(reelIndex); });
  if (visual == strip.items.end())
    throw InvalidOperationError("No icon shows the place " + std::to_string(reelIndex) + " of the reel");
  // Inside a tall icon the steps from its first row are added: place 11 of an icon that begins at
  // 9 lies two steps further on.
  return visual->pos + position + _offset + RowStep() * float(reelIndex - visual->reelPos.reelPosition);
}

void ReelWindowVisual::ReplaceItem(int windowIndex, int windowPos, Ref<IReelItem> newItem) {
  Strip& strip = _strips.at(size_t(windowIndex));
  const Visual& visual = GetVisual(windowIndex, windowPos);
  // Passes the request to the left until it reaches the window that owns the icon, so that the new
  // one gets the owner as its parent. This ends at window 0 at the latest, which has no neighbour
  // to borrow from.
  if (visual.isMock) return ReplaceItem(windowIndex - 1, windowPos, newItem);
  framework::GameObjectUtils::AddTo(newItem->GameObject(), strip.window->GameObject(), true, true);
  // From here on visual holds the new icon, and the next line puts it in the old one's place.
  Exchange(strip, visual, newItem);
  Place(strip, visual);
}

Ref<IReelItem> ReelWindowVisual::CreateItem(int windowIndex, int itemId) {
  return GetWindow(windowIndex).CreateItem(itemId);
}

void ReelWindowVisual::DisposeItem(int windowIndex, const Ref<IReelItem>& item) {
  GetWindow(windowIndex).DisposeItem(item);
}

// --- The windows

int ReelWindowVisual::GetWindowIndex(const IReelWindow& window) const {
  const auto strip = std::ranges::find_if(_strips, [&](const Strip& any) { return any.window == &window; });
  // Indexes follow the order of attaching and shift when an earlier window is detached, so they
  // should be asked for anew after that.
  if (strip == _strips.end()) throw framework::ArgumentError("Ask for wrong window");
  return int(strip - _strips.begin());
}

std::optional<int> ReelWindowVisual::GetWindowIndexByReelNumber(int reelNumber) const {
  for (size_t i = 0; i < _strips.size(); ++i)
    if (_strips[i].window->ReelNumber() == reelNumber) return int(i);
  return {};
}

std::vector<int> ReelWindowVisual::GetReelNumbers() const {
  std::vector<int> numbers;
  for (const Strip& strip : _strips) numbers.push_back(strip.window->ReelNumber());
  return numbers;
}

void ReelWindowVisual::SetupItems(int indexOnReel) {
  for (const Strip& strip : _strips) strip.window->SetupItems(indexOnReel);
}

void ReelWindowVisual::SetupItems(const std::vector<int>& items, int indexOnReel, int windowIndex) {
  GetWindow(windowIndex).SetupItems(items, indexOnReel);
}

}  // namespace slot_machine
