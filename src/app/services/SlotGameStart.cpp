/*
 * Sets up error reporting before anything else when the first scene is created, logs the opening
 * of the app, and switches on the camera when the scene starts.
 */
#include "SlotGameStart.h"

#include "app/reports/ExceptionLogger.h"
#include "app/reports/KernelPanic.h"
#include "framework/analytics/TrackGameEvent.h"
#include "framework/frame/ApplicationGlobalEvents.h"

namespace app {

REGISTER(SlotGameStart)

void SlotGameStart::OnCreate() {
  // SettingsPrefab::Initialize() calls this again later, so it must bear repetition.
  ExceptionLogger::Init();
  framework::TrackGameEvent::LogAppOpen();
  framework::TrackGameEvent::LogShowScreen("bk_logo");
  KernelPanic::Init();
  framework::ApplicationGlobalEvents::Init();
}

void SlotGameStart::OnStart() {
  if (mainCamera) mainCamera->Owner().SetActive(true);
}

}  // namespace app
