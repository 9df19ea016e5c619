/*
 * Runs the first steps of the game: exception logging starts ahead of the other calls, then the
 * opening is tracked and the global handlers are set up. The camera's owner is switched on later,
 * in OnStart.
 */
#include "SlotGameStart.h"

#include "ExceptionLogger.h"
#include "KernelPanic.h"
#include "framework/ApplicationGlobalEvents.h"
#include "framework/TrackGameEvent.h"

namespace app {

REGISTER(SlotGameStart)

void SlotGameStart::OnCreate() {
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
