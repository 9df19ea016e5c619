/*
 * Holds entries for parts that features share: error handling, event windows, play without the
 * server and the quest count. They build their items from the live state when opened, and where a
 * service or object isn't there yet they return an empty menu. Only the offline entry changes how
 * the game goes on afterwards.
 */
#include "app/reports/KernelPanic.h"
#include "app/services/SettingsPrefab.h"
#include "debug/OfflineServer.h"
#include "debug/TestersMenu.h"
#include "events/kit/TimedEvent.h"
#include "events/quests/SlotXQuest.h"
#include "framework/log/Log.h"
#include "ui/windows/WindowService.h"

namespace debug {

using namespace framework;
namespace Log = framework::Log;

namespace {

// Logs the errors of which players are told.
class KernelPanicTest : public TestMenuItem {
 public:
  KernelPanicTest() : TestMenuItem("Critical Error", red) {}
  DebugMenuItems GetChilds() override {
    // The settings may not be loaded yet, and their kernelPanic part may be missing; both leave
    // the menu empty.
    const auto* const settings = app::ServiceProvider::settings.Find();
    DebugMenuItems items;
    if (settings && settings->kernelPanic)
      for (const app::CriticalErrorFiter& filter : settings->kernelPanic->filters)
        items.push_back(Action(filter.trigger, [text = filter.trigger] { Log::Error(text); }));
    return items;
  }
};
const TestersEntry<KernelPanicTest> kernelPanic;

class ErrorsTest : public TestMenuItem {
 public:
  ErrorsTest() : TestMenuItem("Errors test", red) {}
  DebugMenuItems GetChilds() override {
    return {Action("Test error", [] { ui::WindowService::ShowResetWindow("test error", "debug info"); })};
  }
};
const TestersEntry<ErrorsTest> errors;

// The window of each event that runs, as if the player had asked for it.
class EventWindows : public TestMenuItem {
 public:
  EventWindows() : TestMenuItem("Event windows") {}
  DebugMenuItems GetChilds() override {
    DebugMenuItems items;
    for (events::TimedEvent* event : events::TimedEvent::All())
      if (event->Running() && event->names.openWindow)
        items.push_back(Action(event->Id(), [event] {
          Log::Trace("{0}: its window, if it has one here", event->Id());
          event->OpenWindow("Test");
        }));
    return items;
  }
};
const TestersEntry<EventWindows> eventWindows;

// From now on a feature is played without the server, until the next start.
class OfflineMenu : public TestMenuItem {
 public:
  OfflineMenu() : TestMenuItem("Play offline") {}
  DebugMenuItems GetChilds() override {
    DebugMenuItems items;
    // The action uses the container, so nothing can be chosen before it is initialized.
    if (!app::ServiceProvider::featureManagersContainer.IsInitialized()) return items;
    for (const std::string& name : OfflineServer::Names())
      items.push_back(Action(name, [name] {
        OfflineServer::Current().ForgetAtEnd();
        OfflineServer::Current().Play(name);
        // Comes last, once Play has taken the feature on, so that the managers don't go on with
        // the state they had before.
        app::ServiceProvider::featureManagersContainer->RequestNewState();
      }));
    return items;
  }
};
const TestersEntry<OfflineMenu> offline;

// How far the quest is by the game's own count.
class SlotXQuestProcessorTest : public TestMenuItemWithSlotMachine {
 public:
  SlotXQuestProcessorTest() : TestMenuItemWithSlotMachine("Quest progress") {}
  DebugMenuItems GetChilds() override {
    const auto machine = SlotMachine();
    // A missing machine, no quest and a quest of another kind all end as null here, and the menu
    // is empty.
    const auto quest =
        machine ? std::dynamic_pointer_cast<events::quests::SlotXQuest>(machine->CurrentQuest()) : nullptr;
    if (!quest) return {};
    const std::string progress =
        std::to_string(quest->Now().progress) + " / " + std::to_string(quest->Now().goal);
    // The caption is itself the result, such as "3 / 10". It is fixed when the menu is built; a
    // press logs the same text.
    return {Action(progress, [progress] { Log::Trace("{0}", progress); })};
  }
};
const TestersEntry<SlotXQuestProcessorTest> questProgress(IsSlot);

}  // namespace

}  // namespace debug
