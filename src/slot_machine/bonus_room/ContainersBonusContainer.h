#pragma once

#include <string>

#include "engine/SceneObject.h"

namespace slot_machine {

// A bonus game with closed containers to pick from. It decides what was in the one that was picked.
class IContainersGame {
 public:
  virtual ~IContainersGame() = default;
  virtual void OpenContainer(int container) = 0;  // counted on its floor
};

// What lies in a container: a copy of the icon, with a text on it if it has a label.
struct ContainerContent {
  engine::Ref<engine::SceneObject> icon;
  std::string amount = {};
};

// One sphere, door or chest. Themes add how theirs looks when it is opened.
class ContainersBonusContainer : public engine::Component {
 public:
  void Init(engine::Ref<IContainersGame> game, int id);  // closed, for a new game
  void OnContainerClick();                               // the player picks it
  // Shows what the player has picked. `co_await` waits until the container stands open.
  engine::TaskHandle OpenContainer(const ContainerContent& content);
  void ShowContainerContent(const ContainerContent& content);  // that the player has missed

  virtual void OnOpenFloor() {}
  virtual void OnCloseFloor() {}

  engine::Ref<engine::SceneObject>
      rewardIconOpenedContainerRoot;       // where the icon lies; its own object unless set
  float openContainerAnimaitonLength = 1;  // seconds
  DESCRIBE(ContainersBonusContainer, (Component), rewardIconOpenedContainerRoot, openContainerAnimaitonLength,
           OnContainerClick)

 protected:
  virtual void CloseContainer();
  virtual void OnOpenContainer() {}
  virtual void OnShowContainerContent() {}

 private:
  void PutIn(const ContainerContent& content);
  void RemoveIcon();
  void SetTouchable(bool isTouchable) const;
  engine::Task<> WaitForOpening();

  engine::Ref<IContainersGame> _game;
  int _id = 0;
  engine::Ref<engine::SceneObject> _rewardIcon;
};

}  // namespace slot_machine
