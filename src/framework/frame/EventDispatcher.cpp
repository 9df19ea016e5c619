/*
 * A component in the scene receives the engine's calls and hands them to the dispatcher that it
 * contains, which raises them as events. A frame runs the fixed updates first, then the single
 * calls, then OnUpdate, and later OnLateUpdate. Events go through the world's Raise, but single
 * calls are run directly, so an error in one leaves the frame's update.
 */
#include "EventDispatcher.h"

#include <algorithm>
#include <utility>

#include "SingletonBehaviour.h"
#include "engine/World.h"
#include "framework/analytics/TrackGameEvent.h"
#include "framework/log/DebugUtils.h"

namespace framework {

// Stands in the scene and hands on what the engine calls.
class EventDispatcher::Behaviour : public SingletonBehaviour<Behaviour> {
 public:
  void OnUpdate() override {
    dispatcher.FixedUpdate(GetWorld().Now().delta);
    dispatcher.Update();
  }
  void OnLateUpdate() override { GetWorld().Raise(dispatcher.OnLateUpdate); }
  void OnPause(bool paused) override { dispatcher.Pause(paused); }
  void OnQuit() override {
    // The quit is told before the pause, so subscribers that save on a pause get their turn last.
    GetWorld().Raise(dispatcher.OnAppQuit);
    dispatcher.Pause(true);
  }

  EventDispatcher dispatcher;

 protected:
  void Init() override {
    Owner().name = "EventDispatcher";
    auto& scenes = GetWorld().scenes;
    _connections += scenes.SceneLoaded.Connect([this](engine::SceneObject& scene, bool additive) {
      // Additive scenes join the others without replacing them, so they aren't reported as a new
      // level.
      if (!additive) dispatcher.LoadLevel(scene.name);
    });
    _connections +=
        scenes.ActiveChanged.Connect([this](const std::string& previous, engine::SceneObject& current) {
          GetWorld().Raise(dispatcher.OnLevelChanged, previous, current);
        });
  }
  void Clear() override { _connections.Clear(); }

 private:
  engine::Connections _connections;
};

engine::Ref<EventDispatcher> EventDispatcher::Instance() {
  const auto behaviour = Behaviour::Instance();
  return behaviour ? &behaviour->dispatcher : nullptr;
}

bool EventDispatcher::AppQuitting() { return engine::World::Current().IsQuitting(); }

void EventDispatcher::AddSingleCall(Callback<> callback, bool strong) {
  Calls& calls = strong ? _strongSingleCalls : _singleCalls;
  // Looks in one list only; a call that is in both is merged when the frame runs.
  if (!std::ranges::count(calls, callback)) calls.push_back(std::move(callback));
}

bool EventDispatcher::RemoveSingleCall(const Callback<>& callback) {
  // Stops at the strong list if it finds the call there, so one asked for both ways takes two
  // removals.
  return std::erase(_strongSingleCalls, callback) || std::erase(_singleCalls, callback);
}

void EventDispatcher::ClearWeekCalls() {
  DebugUtils::Log("Clear weak single calls");
  _singleCalls.clear();
}

void EventDispatcher::Update() {
  RunSingleCalls();
  engine::World::Current().Raise(OnUpdate);
}

void EventDispatcher::FixedUpdate(double seconds) {
  constexpr double step = 0.02;
  _fixedTime += seconds;
  // The rest is carried over: a frame of 0.05 seconds gives two steps and leaves 0.01 for the next
  // one.
  while (_fixedTime >= step) {
    _fixedTime -= step;
    engine::World::Current().Raise(OnFixedUpdate);
  }
}

// What is asked for meanwhile waits for the next frame.
void EventDispatcher::RunSingleCalls() {
  // The list is swapped out before anything runs, so a call may add others, or itself, without
  // disturbing the loop below.
  Calls inProgress = std::exchange(_singleCalls, std::move(_spareCalls));
  for (const auto& call : _strongSingleCalls)
    if (!std::ranges::count(inProgress, call)) inProgress.push_back(call);
  // Emptied before the calls run, or strong calls that they ask for would be lost.
  _strongSingleCalls.clear();
  // An error leaves here with the remaining calls, which are dropped and not tried again.
  for (const auto& call : inProgress) call();
  inProgress.clear();
  _spareCalls = std::move(inProgress);
}

void EventDispatcher::LoadLevel(const std::string& scene) {
  engine::World& world = engine::World::Current();
  const auto& builtIn = world.scenes.builtIn;
  const auto found = std::ranges::find(builtIn, scene);
  // With built-in scenes Start and Lobby, Lobby gives 1 and an unlisted scene gives -1.
  world.Raise(OnLevelLoadedIndex, found == builtIn.end() ? -1 : int(found - builtIn.begin()));
  world.Raise(OnLevelLoaded);
}

void EventDispatcher::Pause(bool paused) {
  engine::World::Current().Raise(OnAppPaused, paused);
  // Only a return counts as opening the app, not the pause itself.
  if (!paused) TrackGameEvent::LogAppOpen();
}

}  // namespace framework
