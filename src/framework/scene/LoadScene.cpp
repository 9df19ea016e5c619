/*
 * Starts the change of scene after an optional wait or on request. OnStart runs Wait, which goes
 * on to StartLoadScene if loading is immediate; otherwise someone has to call it.
 */
#include "LoadScene.h"

#include "engine/World.h"
#include "framework/log/Log.h"

namespace framework {

REGISTER(LoadScene)

namespace {

struct LoadSceneEvents {
  engine::Event<> OnSceneLoadBegin;
};

}  // namespace

static const engine::PerWorld<LoadSceneEvents> events;
engine::Event<>& LoadScene::OnSceneLoadBegin() { return events->OnSceneLoadBegin; }

void LoadScene::OnStart() { Run(Wait()); }

engine::Task<> LoadScene::Wait() {
  if (_waitSeconds > 0) co_await engine::Seconds(_waitSeconds);
  // Set before the load, so that listeners of a load begun here already see the wait as complete.
  _waitComplete = true;
  if (_loadImmediately) StartLoadScene();
}

void LoadScene::StartLoadScene() {
  GetWorld().Raise(OnSceneLoadBegin());
  Log::Trace("[LoadScene] Load Scene {0}", _nextSceneName);
  auto& scenes = GetWorld().scenes;
  if (_loadSceneMode == LoadSceneMode::Single)
    scenes.Load(_nextSceneName);
  else
    scenes.LoadAdditive(_nextSceneName);
}

}  // namespace framework
