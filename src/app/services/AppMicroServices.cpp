/*
 * Owns one container of services per world and starts it on first use. Container creates the
 * Start, which registers the services and fixes their order, and then lets Begin run the
 * initialization, with Watch beside it until all are ready. Reset keeps the Start and its
 * registrations but clears initCalled, so the next call of Container or Initialize begins again.
 * IsStarted and IsInitialized only look and create nothing.
 */
#include "AppMicroServices.h"

#include <fmt/ranges.h>

#include "AbsentServices.h"
#include "engine/AskAgain.h"
#include "engine/World.h"
#include "framework/device/Platform.h"
#include "framework/log/Log.h"
#include "framework/services/AppCoreFiller.h"

namespace app {

using namespace engine;
using framework::Log::Trace;

namespace {

struct Start {
  Start();
  void Begin();
  void ShowProgress(const std::string& name, int index, int count, int group) const;
  Task<> Watch();
  double SecondsPassed() const { return World::Current().Now().real - beganAt; }

  framework::App services;
  bool initCalled = false;
  double beganAt = 0;
  Connection progress;
  Tasks tasks;
};

Start::Start() {
  Trace("Start application core initialization...");
  Trace("Application.persistentDataPath: '{0}'", framework::Platform::PersistentDataPath());
  progress = services.OnAppInitializationProgress.Connect(std::bind_front(&Start::ShowProgress, this));
  framework::AppCoreFiller::RegisterAllServicesFromDomain(services);
  AddAbsentServices(services);
  services.BakeInitialization();
}

void Start::Begin() {
  // The flag is set before anything starts, so a service that asks for the container while it is
  // being made gets it back without a second start.
  if (std::exchange(initCalled, true)) return;
  beganAt = World::Current().Now().real;
  // After a Reset in the middle of a start, the Watch of that start may still be running.
  tasks.StopAll();
  tasks.Run(Watch());
  services.Initialize();
}

void Start::ShowProgress(const std::string& name, int index, int count, int group) const {
  Trace("[App.Init] [<b>{3:.3f}</b>] ({0:02}/{1:02} g:{4}) Init service: <b>{2}</b>", index, count, name,
        SecondsPassed(), group);
}

// Services wait for each other in many layers, which would cost a frame each. A start that stands still says
// why.
Task<> Start::Watch() {
  constexpr double patience = 10;
  // Warnings come at 10, 20, 30 seconds and so on: one at 10.2 seconds moves next to 20. The
  // "continue" still waits for the next frame, as that wait is the loop's own step.
  for (double next = patience; !services.IsInitialized(); co_await NextFrame()) {
    AskTasksAgain(World::Current());
    if (SecondsPassed() < next) continue;
    next += patience;
    framework::Log::Warning("[App.Init] Waits for {}", fmt::join(services.Awaited(), ", "));
  }
  Trace("[App.Init] [<b>{:.3f}</b>] All services are ready", SecondsPassed());
}

}  // namespace

// Held by pointer, so that a Start keeps its address: its progress handler and its Watch both hold
// "this".
static const PerWorld<std::unique_ptr<Start>> start;

bool AppMicroServices::IsStarted() { return *start && (*start)->initCalled; }

bool AppMicroServices::IsInitialized() { return *start && (*start)->services.IsInitialized(); }

framework::App& AppMicroServices::Container() {
  // The Start is stored before Begin runs, so calls that come back here during the initialization
  // find it.
  if (!*start) *start = std::make_unique<Start>();
  (*start)->Begin();
  return (*start)->services;
}

void AppMicroServices::Initialize() { Container(); }

void AppMicroServices::Reset() {
  // Without a Start there is nothing to take away, and none is made for it.
  if (!*start) return;
  (*start)->initCalled = false;
  (*start)->services.CleanupAllServices();
}

void AppMicroServices::CleanupService(std::string_view name) {
  if (*start) (*start)->services.CleanupService(name);
}

}  // namespace app
