#pragma once

#include <vector>

#include "ContainersBonusContainer.h"
#include "engine/Geometry.h"

namespace slot_machine {

// A floor of a bonus room, with its containers in their order.
class ContainersBonusFloor : public engine::Component {
 public:
  std::vector<engine::Ref<ContainersBonusContainer>> containers;
  DESCRIBE(ContainersBonusFloor, (Component), containers)
};

// Leads the player from floor to floor of closed containers. On each they pick one or more; the game then
// shows what lay in the others.
class ContainersBonusFloorsController : public engine::Component {
 public:
  void Init(const engine::Ref<IContainersGame>& game);  // closes and hides all, for a new game
  // Leaves the floor that is shown. `co_await` waits until the new one is there.
  engine::TaskHandle ActivateFloor(int floor);

  // On the floor that is shown.
  engine::TaskHandle OpenContainer(int container, const ContainerContent& content);
  // What lay in those that the player hasn't opened, one after another. `co_await` leaves time to look at
  // them.
  engine::TaskHandle ShowContainerContent(std::vector<int> openedContainers,
                                          std::vector<ContainerContent> contents, double stepDelay);
  engine::Vector3 GetContainerPosition(int container) const;

  std::vector<engine::Ref<ContainersBonusFloor>> floors;
  DESCRIBE(ContainersBonusFloorsController, (Component), floors)

 protected:
  virtual engine::Task<> OpenFloor();
  virtual engine::Task<> CloseFloor();
  ContainersBonusFloor& CurrentFloor() const { return *floors.at(size_t(_currentFloor)); }

 private:
  engine::Task<> GoTo(int floor);
  engine::Task<> Reveal(std::vector<int> openedContainers, std::vector<ContainerContent> contents,
                        double stepDelay);
  engine::Task<> LetLook();

  int _currentFloor = -1;  // none
};

}  // namespace slot_machine
