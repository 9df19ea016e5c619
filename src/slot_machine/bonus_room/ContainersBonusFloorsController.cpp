/*
 * Shows one floor at a time and passes calls on to the containers of the current one. Init comes
 * first, then ActivateFloor; before that there is no current floor. Closing and opening are tasks
 * that derived classes can replace, and GoTo runs them one after the other.
 */
#include "ContainersBonusFloorsController.h"

#include <algorithm>

namespace slot_machine {

REGISTER(ContainersBonusFloor)
REGISTER(ContainersBonusFloorsController)

void ContainersBonusFloorsController::Init(const engine::Ref<IContainersGame>& game) {
  for (const auto& floor : floors) {
    // The index on its own floor becomes the container's number, so each floor starts at 0.
    for (size_t i = 0; i < floor->containers.size(); ++i) floor->containers[i]->Init(game, int(i));
    floor->Owner().SetActive(false);
  }
  // Without this the next ActivateFloor would first close a floor that is already hidden.
  _currentFloor = -1;
}

engine::TaskHandle ContainersBonusFloorsController::ActivateFloor(int floor) { return Run(GoTo(floor)); }

engine::Task<> ContainersBonusFloorsController::GoTo(int floor) {
  // CloseFloor works on the current floor, so the number may change only after it has finished.
  if (_currentFloor >= 0) co_await CloseFloor();
  _currentFloor = floor;
  co_await OpenFloor();
}

engine::Task<> ContainersBonusFloorsController::OpenFloor() {
  auto& floor = CurrentFloor();
  // The floor is active before its containers hear of it, and on closing they hear of it before it
  // goes inactive.
  floor.Owner().SetActive(true);
  for (const auto& container : floor.containers) container->OnOpenFloor();
  co_await engine::NextFrame();
}

engine::Task<> ContainersBonusFloorsController::CloseFloor() {
  auto& floor = CurrentFloor();
  for (const auto& container : floor.containers) container->OnCloseFloor();
  floor.Owner().SetActive(false);
  co_await engine::NextFrame();
}

engine::TaskHandle ContainersBonusFloorsController::OpenContainer(int container,
                                                                  const ContainerContent& content) {
  // An index outside the floor throws std::out_of_range, and so does CurrentFloor before any floor
  // is activated, since -1 becomes a huge size_t.
  return CurrentFloor().containers.at(size_t(container))->OpenContainer(content);
}

engine::TaskHandle ContainersBonusFloorsController::ShowContainerContent(
    std::vector<int> openedContainers, std::vector<ContainerContent> contents, double stepDelay) {
  // Both tasks start now, and the caller gets the one that only waits two seconds. With four
  // contents and a delay of 0.3 the last appears at 0.9, which leaves 1.1 seconds to look.
  Run(Reveal(std::move(openedContainers), std::move(contents), stepDelay));
  return Run(LetLook());
}

engine::Task<> ContainersBonusFloorsController::Reveal(std::vector<int> openedContainers,
                                                       std::vector<ContainerContent> contents,
                                                       double stepDelay) {
  // A copy, so that the task keeps to the floor it began on.
  const auto containers = CurrentFloor().containers;
  auto content = contents.begin();
  for (int i = 0; i < int(containers.size()) && content != contents.end(); ++i) {
    // Skipping a container uses up no content: with 2 opened, the third content goes to container
    // 3.
    if (std::ranges::count(openedContainers, i)) continue;
    // The first content appears without a delay.
    if (content != contents.begin()) co_await engine::Seconds(stepDelay);
    containers[size_t(i)]->ShowContainerContent(*content++);
  }
}

engine::Task<> ContainersBonusFloorsController::LetLook() { co_await engine::Seconds(2); }

engine::Vector3 ContainersBonusFloorsController::GetContainerPosition(int container) const {
  return CurrentFloor().containers.at(size_t(container))->Owner().transform.WorldPosition();
}

}  // namespace slot_machine
