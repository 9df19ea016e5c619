#pragma once

#include <vector>

#include "Reel.h"
#include "app/slot/IReelItem.h"
#include "engine/Geometry.h"

namespace slot_machine {

class IReelWindowVisual;

// Makes icons by their ids and takes them back. An unknown id is an error.
class IReelItemFactory {
 public:
  virtual ~IReelItemFactory() = default;
  virtual engine::Ref<app::IReelItem> CreateItem(int itemId) = 0;
  virtual int GetItemHeight(int itemId) = 0;
  virtual int GetItemWidth(int itemId) = 0;
  virtual void DisposeItem(const engine::Ref<app::IReelItem>& item) = 0;
};

// Where the rows of a window lie.
class IReelLayout {
 public:
  virtual ~IReelLayout() = default;
  virtual engine::Vector2 CalcLocalPosition(int indexInReelWindow) const = 0;
  virtual void SetLocalPosition(app::IReelItem& item, int indexInReelWindow) const = 0;  // keeps its depth
  virtual void SetLocalPosition(app::IReelItem& item, const engine::Vector3& position) const = 0;
};

// The part of a reel that the player sees: which strip it shows, from where on, and how many rows. The icons
// themselves belong to the visual.
class IReelWindow {
 public:
  virtual ~IReelWindow() = default;
  virtual engine::SceneObject& GameObject() const = 0;
  virtual int ReelNumber() const = 0;  // from the left
  virtual Reel& GetReel() = 0;         // the window's own copy of the strip
  virtual IReelItemFactory& Factory() const = 0;
  virtual const IReelLayout& Layout() const = 0;
  virtual int IndexOnReel() const = 0;  // what the top row shows
  virtual int WindowSize() const = 0;   // rows

  // Choose what the window shows, on the strip as it is or with these icons written onto a fresh copy. The
  // picture follows with the visual's next Reset.
  virtual void SetupItems(int indexOnReel) = 0;
  virtual void SetupItems(const std::vector<int>& items, int indexOnReel) = 0;

  virtual void SetVisual(engine::Ref<IReelWindowVisual> visual) = 0;
  virtual engine::Ref<IReelWindowVisual> Visual() const = 0;
  virtual engine::Ref<app::IReelItem> CreateItem(int itemId) = 0;  // below the window's object
  virtual void DisposeItem(const engine::Ref<app::IReelItem>& item) = 0;
};

}  // namespace slot_machine
