#include "Game.h"

#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <thread>

#include "app/services/DeploymentSettings.h"
#include "engine/content/PlayScript.h"
#include "engine/content/SceneFiles.h"
#include "engine/platform/Device.h"
#include "engine/platform/Http.h"
#include "engine/sound/AudioListener.h"
#include "engine/touch/SdlInput.h"
#include "framework/backend/NetworkServiceSettings.h"
#include "framework/bundles/AssetBundleManagerSettings.h"
#include "framework/bundles/StreamingAssets.h"
#include "framework/frame/AppInBackgroundService.h"

namespace game {

using namespace engine;

static double UtcNow() {
  return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

static void UseServer(Assets& assets, const std::string& url) {
  assets.Find<framework::NetworkServiceSettings>("NetworkServiceSettings")->SetServerUrl(url);
  assets.Find<framework::AssetBundleManagerSettings>("AssetBundleManagerSettings")->SetAssetsUrl(url + "/");
  assets.Find<app::DeploymentSettings>("DeploymentSettings")->publicPingAddress = url + "/ping";
}

Game::Game(const Options& options) {
  _world.folder = options.folder;
  _world.assets.Mount("", OpenFolder("content"));
  framework::StreamingAssets::Initialize("content/streaming");
  UseSceneFiles(_world);
  Device::RunAs(options.platform);
  if (!options.server.empty()) UseServer(_world.assets, options.server);
  if (options.headless) {
    Http::UseGameTime(true);
  } else {
    _screen.emplace(_world, "Slots").SetVerticalSync(true);
    AudioListener::SetOutput(OpenSpeakers());
  }

  // A run that is to repeat begins at the same moment, too.
  constexpr double seededStart = 1'767'614'400;  // a Monday noon
  if (options.seed) _world.random.Seed(*options.seed);
  _world.SetUtc(options.seed ? seededStart : UtcNow());
  _world.scenes.Load(options.scene);
  TakeTime();
}

Game::~Game() { _world.Quit(); }

void Game::Run() {
  while (!_world.IsQuitting()) PlayFrame();
}

void Game::Run(PlayScript& script) {
  script.Play();
  while (!_world.IsQuitting() && script.IsPlaying()) PlayFrame();
}

void Game::PlayFrame() {
  if (_screen)
    PlayFrameOnScreen();
  else
    _world.Step(1. / 60);
}

// After a stall the game goes on from where it was; only the wall clock tells.
void Game::PlayFrameOnScreen() {
  constexpr double longestStep = 1. / 3;
  for (SDL_Event event; SDL_PollEvent(&event);) Handle(event);
  const double passed = TakeTime();
  const double step = std::min(passed, longestStep);
  _world.Skip(passed - step);
  _world.Step(step);
}

void Game::Handle(const SDL_Event& event) {
  const bool isMinimized = event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_MINIMIZED;
  if (event.type == SDL_QUIT)
    _world.Quit();
  else if (event.type == SDL_APP_WILLENTERBACKGROUND ||
           (isMinimized && !framework::AppInBackgroundService::RunInBackground()))
    WaitInBackground();
  else
    _world.Post([event] { PassOnInput(event); });
}

void Game::WaitInBackground() {
  _world.Pause(true);
  for (SDL_Event event; SDL_WaitEvent(&event);) {
    const bool isRestored = event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_RESTORED;
    if (event.type == SDL_QUIT) _world.Quit();
    if (_world.IsQuitting()) return;
    if (event.type == SDL_APP_DIDENTERFOREGROUND || isRestored) break;
  }
  _world.Skip(TakeTime());
  _world.Pause(false);
}

// Seconds since the last call, at least those that a frame may take.
double Game::TakeTime() {
  const auto due = _lastTime + std::chrono::duration<double>(1 / _world.frameRate);
  std::this_thread::sleep_until(due);
  const TimePoint before = std::exchange(_lastTime, std::chrono::steady_clock::now());
  return std::chrono::duration<double>(_lastTime - before).count();
}

}  // namespace game
