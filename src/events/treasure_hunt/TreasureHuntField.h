#pragma once

#include <functional>
#include <map>

#include "TreasureHuntEventConfig.h"
#include "engine/picture/Particles.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/touch/TouchItem.h"

namespace events::treasure_hunt {

// Something that can lie in the meadow: a figure as long as several cells, or what fills one alone.
class TreasureHuntFigure : public engine::Component {
 public:
  engine::Task<> Blink();  // rises and shakes off the earth
  void ShowPercent(double percent);

  int itemId = 0;
  engine::Ref<engine::ITextView> percentLabel;  // of coins
  float blinkAnimationDuration = 0.6f;          // seconds
  DESCRIBE(TreasureHuntFigure, (Component), itemId, percentLabel, blinkAnimationDuration)
};

// Knows how everything looks that the window shows by its number.
class TreasureHuntWindowItemsFactory : public engine::Component {
 public:
  // A copy below an object, in its middle; none, and a line in the log, for an unknown number.
  engine::Ref<TreasureHuntFigure> Make(int id, engine::SceneObject& place) const;

  std::vector<engine::Ref<TreasureHuntFigure>> figures;  // models
  DESCRIBE(TreasureHuntWindowItemsFactory, (Component), figures)
};

// Turf over a hole. It comes off when the player has dug there.
class TreasureHuntClosedTile : public engine::Component {
 public:
  void Show(bool isClosed);
  void Grow(double delay);  // the turf of a new level
  void Lift(bool isFromChest);
  void Open() { engine::Fire(onTap); }
  bool IsClosed() const { return touch->IsEnabled(); }
  std::function<void()> onTap;

  engine::Ref<engine::TouchItem> touch;
  engine::Ref<engine::SpriteRenderer> turf;
  std::vector<engine::Ref<engine::Sprite>> looks;  // of the turf
  engine::Ref<engine::Particles> earth;
  DESCRIBE(TreasureHuntClosedTile, (Component), touch, turf, looks, earth, Open)
};

// The meadow, with what was found so far. It has a place for any map.
class TreasureHuntField : public engine::Component {
 public:
  void Show(const TreasureHuntEventLevel& level, const std::function<void(Cell)>& onTap);
  bool Shows(const TreasureHuntEventLevel& level) const;
  void Grow();  // as a new level
  // Lifts the turf off some cells and shows what lies there.
  void Open(const TreasureHuntEventLevel& level, const std::vector<Cell>& cells, bool isFromChest);
  engine::Task<> Blink(Cell place);  // what begins there
  engine::Task<> BlinkAll(int id);
  engine::Vector3 PlaceOf(Cell cell) const;  // in the world
  // The middle of what begins there; of the cell, when nothing does.
  engine::Vector3 MiddleOf(Cell place) const;

  engine::Ref<TreasureHuntWindowItemsFactory> factory;
  engine::Ref<TreasureHuntClosedTile> tile;  // a model
  float cellSize = 1.5f;                     // of the models
  float side = 7.5f;                         // of the whole, which is scaled to it
  DESCRIBE(TreasureHuntField, (Component), factory, tile, cellSize, side)

 private:
  engine::Vector2 Middle(engine::Vector2 cell) const;
  TreasureHuntClosedTile& TileAt(Cell cell) const;
  void MakeTiles(const TreasureHuntEventLevel& level);
  void ShowFound(const TreasureHuntEventLevel& level);
  void Put(int id, Cell place, engine::Vector2 middle, float angle, double percent);

  int _columns = 0, _rows = 0;
  std::vector<engine::Ref<TreasureHuntClosedTile>> _tiles;                  // row by row
  std::map<std::pair<int, int>, engine::Ref<TreasureHuntFigure>> _figures;  // by their upper left cells
};

}  // namespace events::treasure_hunt
