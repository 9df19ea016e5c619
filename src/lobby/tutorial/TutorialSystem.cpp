/*
 * Plays the registered tutorials one at a time. A loop looks about ten times a second for the one
 * of highest priority that may start, and waits while it plays on a stage of its own, cloned into
 * the active scene. What has begun, played or failed is kept for one visit and reset by a change
 * of scene or account; what is completed is kept in the server's key-value storage. A tutorial
 * whose steps are cut short counts as neither played nor completed.
 */
#include "TutorialSystem.h"

#include <algorithm>

#include "app/features/FeatureManagersContainer.h"
#include "app/player/ServerKeyValuePreferences.h"
#include "app/player/User.h"
#include "app/player/UserInfo.h"
#include "app/reports/InitializationFunnel.h"
#include "app/services/Projects.h"
#include "app/services/ServiceInitializer.h"
#include "engine/World.h"
#include "engine/touch/Touches.h"
#include "framework/log/Log.h"
#include "lobby/hud/MainUI.h"
#include "ui/screen/CrossfadeEffect.h"
#include "ui/screen/ScreenLock.h"

namespace lobby {

using namespace engine;
using app::InitializationFunnel::PostBreadcrumb;
using app::ServiceProvider::serverKeyValueStorage;
using app::ServiceProvider::tutorialSystem;
using framework::Log::Trace;

static const app::ServiceInitializer tutorialSystemInitializer(
    tutorialSystem, app::Needs(serverKeyValueStorage),
    [](const Ref<app::ServerKeyValuePreferences>&) { return std::make_shared<TutorialSystem>(); });

static std::string KeyOf(std::string_view tutorial) { return "tc." + std::string(tutorial); }

TutorialSystem::TutorialSystem() {
  World& world = World::Current();
  const auto now = [&world] { return world.Now().game; };
  _visit.lastTap = now();
  _connections += Touches::AnyPress().Connect([=, this] { _visit.lastTap = now(); });
  _connections += world.scenes.ActiveChanged.Connect(
      [=, this](const std::string& /*previous*/, SceneObject&) { _visit = {.lastTap = now()}; });
  // What one player is taught, or has been in this scene, says nothing about the next.
  _connections += app::ServiceProvider::userInfo->OnAccountChanged.Connect([=, this](const auto&) {
    if (_stage) _stage->Owner().Destroy();
    _visit = {.lastTap = now()};
  });
  _tasks.Run(Follow());
}

TutorialSystem::~TutorialSystem() {
  // The stage stands in the scene, so it wouldn't go with this object.
  if (_stage) _stage->Owner().Destroy();
}

Tutor& TutorialSystem::Stage() const {
  if (!_stage) throw framework::InvalidOperationError("No tutorial is running");
  return *_stage;
}

double TutorialSystem::IdleTime() const { return World::Current().Now().game - _visit.lastTap; }

// --- Which one, and when

bool TutorialSystem::IsBusy() {
  auto* const system = tutorialSystem.Find();
  if (!system) return false;
  // With none running, one that could start counts already, even while the stage isn't free for
  // it.
  if (!system->IsTutorialRunning()) return system->FindNext();
  // A step that just points leaves the player free, so it doesn't count as busy.
  return !system->_stage || !system->_stage->IsPointing();
}

// Nobody sees what begins behind a cover, and the spin button's own tutorial comes first. So does what a
// finger is about to press.
static bool IsStageFree() {
  if (ui::ScreenLock::IsLocked() || ui::CrossfadeEffect::IsActive() || Touches::Count() > 0) return false;
  const SceneObject& scene = World::Current().scenes.Active();
  const auto display = scene.Find<MainUI>();
  return scene.IsActiveInHierarchy() && (!display || !display->IsTutorialBusy());
}

Task<> TutorialSystem::Follow() {
  while (true) {
    co_await Seconds(0.1);
    // FindNext is asked even when the stage isn't free, since it also forgets the turns of those
    // that can't start any more.
    if (const Tutorial* next = FindNext(); next && IsStageFree()) co_await _tasks.Run(Play(*next));
  }
}

// A tutorial gets one turn for each stretch in which CanStart holds: its name stays in begun until
// CanStart is found false. Of equal priorities the first by name wins: with a at 0, b at 5 and c
// at 5, b is next.
const Tutorial* TutorialSystem::FindNext() {
  if (!app::User::UserData()) return nullptr;  // another account is on its way, with what it has seen
  if (!app::ServiceProvider::featureManagersContainer.Find()) return nullptr;  // some explain an event
  const Tutorial* next = nullptr;
  for (const auto& [name, tutorial] : AllTutorials())
    if (!CanStart(tutorial))
      _visit.begun.erase(name);
    else if (!_visit.begun.contains(name) && (!next || tutorial.priority > next->priority))
      next = &tutorial;
  return next;
}

bool TutorialSystem::IsOver(const Tutorial& tutorial) const {
  return IsCompleted(tutorial.name) || (!tutorial.recurs && HasPlayed(tutorial.name));
}

bool TutorialSystem::CanStart(const Tutorial& tutorial) {
  try {
    return app::IsInProject(tutorial.where) && !IsOver(tutorial) && tutorial.canStart();
  } catch (...) {
    // The insertion tells whether the name is new, so a condition that throws at each asking is
    // reported once a visit.
    if (_visit.failed.insert(tutorial.name).second) World::Current().ReportError();
    return false;
  }
}

// --- Playing

// One that fails counts as played, for it would fail again.
static Task<> Perform(std::function<Task<>()> play) {
  try {
    co_await play();
  } catch (...) {
    World::Current().ReportError();
  }
}

// Taken by value, so that the coroutine doesn't depend on the map's entry while it waits.
Task<> TutorialSystem::Play(Tutorial tutorial) {
  World& world = World::Current();
  _visit.begun.insert(tutorial.name);
  const auto model = world.assets.Find<SceneObject>("tutorial/stage");
  const Ref<Tutor> stage = _stage = model->Clone(world.scenes.Active()).Get<Tutor>();
  _running = tutorial.name;
  Trace("[TS] Begin: {0}", tutorial.name);
  PostBreadcrumb("tutorial.started", tutorial.name);

  // The steps run on the stage, so they end when it is destroyed, while this coroutine belongs to
  // _tasks and goes on to tidy up.
  const TaskHandle playing = stage->Run(Perform(tutorial.play));
  co_await playing;
  _running.clear();
  if (!playing.WasCutShort()) {
    _visit.played.insert(tutorial.name);
    // A wrong name in completes makes IsCompleted throw, so each name has a Guard of its own.
    for (const std::string& name : tutorial.completes) world.Guard([&] { MarkTutorialAsCompleted(name); });
  }
  Trace("[TS] End: {0}", tutorial.name);
  PostBreadcrumb("tutorial.ended", tutorial.name);
  // The marks are set before the fade, so a stage destroyed during it loses none of them.
  if (!playing.WasCutShort()) co_await stage->Run(stage->Fade());
  // The stage may have gone with its scene while this waited.
  if (stage) stage->Owner().Destroy();
}

// --- What the server remembers

bool TutorialSystem::IsCompleted(std::string_view name) const {
  // A misspelt name would otherwise pass for a tutorial not yet completed.
  if (!AllTutorials().contains(name))
    throw framework::ArgumentError("There is no tutorial " + std::string(name), "name");
  const auto& values = serverKeyValueStorage->AllValues();
  const auto value = values.find(KeyOf(name));
  // A missing key, or a value other than "1", means not completed.
  return value != values.end() && value->second == "1";
}

void TutorialSystem::MarkTutorialAsCompleted(const std::string& name) {
  if (IsCompleted(name)) return;
  serverKeyValueStorage->SetValue(KeyOf(name), "1");
  PostBreadcrumb("tutorial.markAsPlayed", name);
}

void TutorialSystem::MarkAllAsCompleted() {
  for (const auto& [name, tutorial] : AllTutorials())
    if (app::IsInProject(tutorial.where)) MarkTutorialAsCompleted(name);
}

void TutorialSystem::DumpCurrentState() {
  std::string state = "[TS] Now: " + (_running.empty() ? "none" : _running);
  const auto reason = [this](const Tutorial& tutorial) {
    // IsOver holds for completed ones too, so they have to be sorted out first.
    if (IsCompleted(tutorial.name)) return "completed";
    if (IsOver(tutorial)) return "has played in this scene";
    // This asks the condition anew but, unlike FindNext, leaves begun as it is.
    if (!CanStart(tutorial)) return _visit.failed.contains(tutorial.name) ? "fails" : "can't start";
    return _visit.begun.contains(tutorial.name) ? "has had its turn" : "waits for its turn";
  };
  for (const auto& [name, tutorial] : AllTutorials())
    if (app::IsInProject(tutorial.where)) state += "\n" + name + ": " + reason(tutorial);
  Trace(state);
}

}  // namespace lobby
