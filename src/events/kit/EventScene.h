#pragma once

#include "TimedEvent.h"
#include "slot_machine/display/SlotMachineUIAggregator.h"

namespace events {

// Goes to the scene of an event that has one: it is in the event's bundle, and called as the event is. The
// scene's own display has the way back.
void OpenEventScene(TimedEvent& event);

// What the scenes of all events do alike: they bring the display, come out from behind the picture of the
// last scene, and are left when the event is over.
class EventSceneController : public engine::Component {
 public:
  engine::Ref<slot_machine::SlotMachineUIAggregator> uIAggregator;
  std::vector<engine::Ref<engine::SceneObject>> disableWhileLoading;
  DESCRIBE(EventSceneController, (Component), uIAggregator, disableWhileLoading)

 protected:
  static constexpr double untilOneWantsToLeave = 1;  // seconds
  engine::Task<> OpenDisplay();
  // Ends when all of it is seen, after so many seconds. The step is that by which the start of the game is
  // followed.
  engine::Task<> ShowSceneContent(std::string step, double duration = 0.5);
  // Tells why, and goes to the lobby. Whoever has just signed in as somebody else is on their way already.
  engine::Task<> Leave(std::string title, std::string reason);
  bool IsLeaving() const { return _isLeaving; }

 private:
  bool _isLeaving = false;
  int64_t _player = 0;
};

}  // namespace events
