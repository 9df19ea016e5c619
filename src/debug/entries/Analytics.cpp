/*
 * Gives testers four menu items, each of which logs one analytics event through TrackGameEvent
 * with fixed arguments, so that the event can be raised without playing until it would occur.
 */
#include "debug/TestersMenu.h"
#include "framework/analytics/TrackGameEvent.h"

namespace debug {

using namespace framework;

namespace {

class AnalyticsTest : public TestMenuItem {
 public:
  AnalyticsTest() : TestMenuItem("Analytics") {}
  DebugMenuItems GetChilds() override {
    return {Action(R"(LogShowScreen("Test Scene"))", [] { TrackGameEvent::LogShowScreen("Test Scene"); }),
            Action("LogAppOpen()", [] { TrackGameEvent::LogAppOpen(); }),
            Action("LogTutorialComplete()", [] { TrackGameEvent::LogTutorialComplete(); }),
            Action("LogLevelUp(1)", [] { TrackGameEvent::LogLevelUp(1); })};
  }
};
const TestersEntry<AnalyticsTest> entry;

}  // namespace

}  // namespace debug
