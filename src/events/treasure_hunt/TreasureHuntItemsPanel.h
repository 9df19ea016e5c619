#pragma once

#include "TreasureHuntField.h"

namespace events::treasure_hunt {

// A figure that the player looks for: what isn't found of it yet is dark.
class TreasureHuntTask : public engine::Component {
 public:
  void Show(const TreasureHuntTaskProgress& task, const TreasureHuntWindowItemsFactory& factory);
  void Light(const std::vector<Cell>& cells);
  engine::Task<> Complete();
  const TreasureHuntTaskProgress& Progress() const { return _task; }

  engine::Ref<engine::SceneObject> picture;   // the figure's place
  engine::Ref<engine::SceneObject> greyCell;  // a model, which covers a cell
  engine::Ref<engine::SceneObject> completeView;
  float cellSize = 1.5f;
  DESCRIBE(TreasureHuntTask, (Component), picture, greyCell, completeView, cellSize)

 private:
  TreasureHuntTaskProgress _task;
  std::vector<engine::Ref<engine::SceneObject>> _covers;  // for each of its cells
};

// The row of icons that leads to a game.
class TreasureHuntBonus : public engine::Component {
 public:
  void Show(const TreasureHuntMinigamesProgress& game, const TreasureHuntWindowItemsFactory& factory);
  void LightNext();
  engine::Vector3 NextPlace() const;  // in the world
  int Game() const { return _game; }

  engine::Ref<engine::SceneObject> iconPlace;  // a model
  float width = 1;                             // of an icon
  DESCRIBE(TreasureHuntBonus, (Component), iconPlace, width)

 private:
  void Light(size_t index, bool isLit);

  int _game = 0;
  size_t _count = 0;
  std::vector<engine::Ref<engine::SceneObject>> _icons;
};

// Shows by turns what the player looks for and how near the games are. It turns over by a tap, or by itself
// where something was found, and back after a while.
class TreasureHuntItemsPanel : public engine::Component {
 public:
  void Show(const TreasureHuntEventConfig& now);
  void PlaySwitch();

  engine::Task<> ActivateItemInTask(TreasureHuntTaskProgress task, std::vector<Cell> cells);
  engine::Task<> FinishTask(TreasureHuntTaskProgress task);
  // An icon of a game flies from somewhere in the world into its row, which then stays until ReturnSoon().
  engine::Task<> CollectIcon(int game, engine::Vector3 from);
  void ReturnSoon() { _return = Run(ReturnToTasks()); }

  engine::Ref<TreasureHuntWindowItemsFactory> factory;
  engine::Ref<engine::SceneObject> board;           // which turns over
  engine::Ref<engine::SceneObject> tasks, bonuses;  // its faces
  engine::Ref<TreasureHuntTask> task;               // models
  engine::Ref<TreasureHuntBonus> bonus;
  int columns = 4;               // cells of figures that fit side by side
  float itemFlyDuration = 0.5f;  // seconds
  float waitInMiniGamesModeDuration = 4;

  void OnUpdate() override;
  void OnDisable() override;
  DESCRIBE(TreasureHuntItemsPanel, (Component), factory, board, tasks, bonuses, task, bonus, columns,
           itemFlyDuration, waitInMiniGamesModeDuration, PlaySwitch)

 private:
  void Arrange();
  engine::Task<> TurnTo(bool showsTasks);
  engine::Task<> ReturnToTasks();
  engine::Ref<TreasureHuntTask> CardOf(const TreasureHuntTaskProgress& task) const;

  std::vector<engine::Ref<TreasureHuntTask>> _cards;
  std::vector<engine::Ref<TreasureHuntBonus>> _rows;
  int _arrangedColumns = 0;
  bool _showsTasks = true, _isTurning = false;
  engine::TaskHandle _return;
};

}  // namespace events::treasure_hunt
