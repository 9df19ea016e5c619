#pragma once

#include <string>
#include <vector>

#include "engine/Event.h"
#include "engine/SceneObject.h"
#include "framework/values/Callback.h"

namespace framework {

// Turns the world's frames into events for objects that aren't in the scene, and runs calls that were put off
// to the next frame. The only dispatcher is made at its first use; there is none once the world is ending.
class EventDispatcher : public engine::Object {
 public:
  static engine::Ref<EventDispatcher> Instance();
  static bool AppQuitting();

  // Runs a call once at the start of the next frame, however often it was asked for. A strong one stays when
  // the others are cleared. An error takes the frame's remaining calls and its OnUpdate along.
  void AddSingleCall(Callback<> callback, bool strong = false);
  bool RemoveSingleCall(const Callback<>& callback);
  void ClearWeekCalls();

  engine::Event<> OnUpdate;
  engine::Event<> OnLateUpdate;
  engine::Event<> OnFixedUpdate;  // 50 times a second of game time
  // A scene took the place of all others, or another one became the active one.
  engine::Event<int /*buildIndex*/> OnLevelLoadedIndex;  // -1 for one from a bundle
  engine::Event<> OnLevelLoaded;
  engine::Event<const std::string& /*previous*/, engine::SceneObject& /*current*/> OnLevelChanged;
  engine::Event<bool /*paused*/> OnAppPaused;  // also when the app quits, after OnAppQuit
  engine::Event<> OnAppQuit;

 private:
  class Behaviour;
  using Calls = std::vector<Callback<>>;

  EventDispatcher() = default;
  void Update();
  void FixedUpdate(double seconds);
  void RunSingleCalls();
  void LoadLevel(const std::string& scene);
  void Pause(bool paused);

  Calls _singleCalls;
  Calls _strongSingleCalls;
  Calls _spareCalls;      // empty; lends its memory to the next frame
  double _fixedTime = 0;  // not yet covered by fixed steps
};

}  // namespace framework
