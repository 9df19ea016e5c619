#include "Game.h"

#include <SDL.h>
#include <malloc.h>

#include <algorithm>
#include <chrono>
#include <csignal>
#include <ctime>
#include <stdexcept>
#include <thread>

#include "NoMoneyOffers.h"
#include "RewardsUI.h"
#include "Showcase.h"
#include "SpinWinOffers.h"
#include "app/services/DeploymentSettings.h"
#include "app/services/GlobalComponents.h"
#include "app/services/Projects.h"
#include "app/services/SlotGameUrls.h"
#include "app/slot_list/SlotGameSlotsInfo.h"
#include "debug/TestersMenu.h"
#include "engine/FrameRate.h"
#include "engine/content/PlayScript.h"
#include "engine/content/SceneFiles.h"
#include "engine/picture/Sprite.h"
#include "engine/platform/Device.h"
#include "engine/platform/DeviceClock.h"
#include "engine/platform/Http.h"
#include "engine/sound/AudioListener.h"
#include "engine/touch/SdlInput.h"
#include "events/mini_games/HuntGames.h"
#include "framework/backend/NetworkServiceSettings.h"
#include "framework/bundles/AssetBundleManagerSettings.h"
#include "framework/bundles/StreamingAssets.h"
#include "framework/device/Platform.h"
#include "framework/frame/AppInBackgroundService.h"
#include "phone/PhoneNotifications.h"
#include "phone/PhoneServices.h"
#include "ui/screen/CrossfadeEffect.h"
#include "ui/windows/WindowClasses.h"

namespace game {

using namespace engine;

static double UtcNow() {
  return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

template <class T>
static T& Settings(Assets& assets, const std::string& name) {
  if (const auto found = assets.Find<T>(name)) return *found;
  throw std::runtime_error("There is no settings/" + name + ".json");
}

static void UseServer(Assets& assets, const std::string& url) {
  Settings<framework::NetworkServiceSettings>(assets, "NetworkServiceSettings").SetServerUrl(url);
  Settings<framework::AssetBundleManagerSettings>(assets, "AssetBundleManagerSettings")
      .SetAssetsUrl(url + "/");
  Settings<app::DeploymentSettings>(assets, "DeploymentSettings").publicPingAddress = url + "/ping";
  Settings<app::SlotGameUrls>(assets, "SlotGameUrls").SetServerUrl(url);
}

// A slot that is to be tried opens straight from its files: what is changed there needs no build.
static void MountSlotOf(Assets& assets, const std::string& scene) {
  const auto* slot = app::SlotGameSlotsInfo::Current().GetInfoByScene(scene);
  if (slot) assets.Mount(slot->bundleName, OpenFolder("content/bundles/" + slot->bundleName));
}

// Ctrl-C, a closed terminal and the system's end stop the game as its window does. Asked again after more than a
// second, it ends on the spot; sooner, it was told the same twice: a shell and its terminal both do so as they close.
static volatile std::sig_atomic_t toldToEndAt = 0;
static void EndWhenTold() {
  for (const int signal : {SIGINT, SIGTERM, SIGHUP}) {
    const auto end = [](int number) {
      timespec now;
      clock_gettime(CLOCK_MONOTONIC, &now);
      if (!toldToEndAt) toldToEndAt = int(now.tv_sec);
      if (now.tv_sec - toldToEndAt < 2) return;
      std::signal(number, SIG_DFL);
      std::raise(number);
    };
    if (std::signal(signal, end) == SIG_IGN) std::signal(signal, SIG_IGN);
  }
}

// Pictures come and go by the megabyte. After the first one the library would take them from the heap, where
// they leave holes: the longer the game ran, the more memory it held, and soon twice what it needs.
static void GiveBackLargeMemory() { mallopt(M_MMAP_THRESHOLD, 1 << 20); }

Game::Game(const Options& options) {
  EndWhenTold();
  GiveBackLargeMemory();
  _world.folder = options.folder;
  _world.assets.Mount("", app::OpenContent(options.project));
  framework::Platform::SetDebug(options.isTester);
  framework::StreamingAssets::Initialize("content/streaming");
  UseSceneFiles(_world);
  ui::AddWindowsToScenes(_world);
  if (options.isTester) debug::UseTestersTools(_world, options.offline);
  app::IRewardsUI::SetCurrent(std::make_shared<RewardsUI>());
  slot_machine::INoMoneyOffers::SetCurrent(std::make_shared<NoMoneyOffers>());
  slot_machine::ISpinWinOffers::SetCurrent(std::make_shared<SpinWinOffers>());
  events::treasure_hunt::IHuntGames::SetCurrent(std::make_shared<events::mini_games::HuntGames>());
  UsePhoneServices(options.server);
  _connections += app::GlobalComponents::OnResetBegin().Connect([] { ui::CrossfadeEffect::BeginEffect(); });
  _connections += _world.scenes.SceneLoaded.Connect([](const auto&...) { FrameRate::KeepFull(); });
  if (!options.server.empty()) UseServer(_world.assets, options.server);
  if (options.headless) {
    Http::UseGameTime(true);
    ui::CrossfadeEffect::LeaveOutPictures();
  } else {
    ShowWindow();
    AudioListener::UseOutputs(OpenSpeakers);
  }
  Device::RunAs(options.platform);  // it tells its language only once there is a window
  if (!options.language.empty()) Device::Facts().locale = options.language;

  // A run that is to repeat begins at the same moment, too.
  constexpr double seededStart = 1'767'614'400;  // a Monday noon
  if (options.seed) _world.random.Seed(*options.seed);
  _world.SetUtc(options.seed ? seededStart : UtcNow());
  MountSlotOf(_world.assets, options.scene);
  _firstScene = _world.scenes.Load(options.scene);
  if (!options.show.empty()) ShowClass(_world, options.show, options.server);
  TakeTime();
}

Game::~Game() { _world.Quit(); }

// The icon is drawn while the game starts.
static Task<> ShowIcon(Screen* screen) {
  const auto icon = World::Current().assets.Find<Sprite>("icon/icon");
  co_await Until([icon] { return icon->texture->IsReady(); });
  screen->SetIcon(*icon);
}

void Game::ShowWindow() {
  std::string name(NameOf(app::CurrentProject()));  // "VelmoraSlots"
  name.resize(name.rfind("Slots"));
  constexpr int leastSide = 300;
  setenv("SDL_VIDEO_X11_WMCLASS", name.c_str(), false);  // window managers list it so
  setenv("SDL_VIDEO_WAYLAND_WMCLASS", name.c_str(), false);
  SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // the click that brings the window back counts
  _screen.emplace(_world, name).SetVerticalSync(true);
  _tasks.Run(ShowIcon(&*_screen));
  SDL_SetWindowMinimumSize(_screen->Window(), leastSide, leastSide);
}

void Game::Run() {
  while (!_world.IsQuitting()) {
    PlayFrame();
    if (!_firstScene->error.empty()) throw std::runtime_error("The game can't start");
  }
}

void Game::Run(PlayScript& script) {
  script.Play();
  while (!_world.IsQuitting() && script.IsPlaying()) PlayFrame();
  if (toldToEndAt) script.startsAgain = false;
  script.Stop();
}

void Game::PlayFrame() {
  if (toldToEndAt)
    _world.Quit();
  else if (_screen)
    PlayFrameOnScreen();
  else
    _world.Step(headlessFrame);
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
  constexpr int patience = 100;  // milliseconds
  for (bool isBack = false; !isBack;) {
    SDL_Event event{};
    SDL_WaitEventTimeout(&event, patience);
    if (event.type == SDL_QUIT || toldToEndAt) return _world.Quit();
    const bool isRestored = event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_RESTORED;
    isBack = event.type == SDL_APP_DIDENTERFOREGROUND || isRestored;
  }
  _world.Skip(TakeTime());
  PhoneNotifications::BringPlayerBack();
}

// Seconds since the last call, at least those that a frame may take.
double Game::TakeTime() {
  const double due = _lastTime + 1 / FrameRate::Of(_world);
  std::this_thread::sleep_for(std::chrono::duration<double>(due - SecondsSinceBoot()));
  const double before = std::exchange(_lastTime, SecondsSinceBoot());
  return _lastTime - before;
}

}  // namespace game
