/*
 * Offers the registered handlers to a player who can't pay a spin, in ascending order of priority.
 * HandleNoMoney copies them into a composition, whose TryHandle starts a Run; that goes on to the
 * next handler when the current one calls back, and calls onComplete when interruptProcess says
 * stop or none are left.
 */
#include "NotEnoughMoneyService.h"

#include <algorithm>
#include <ranges>

#include "app/services/ServiceInitializer.h"
#include "engine/Event.h"

namespace app {

using framework::ArgumentError;
using framework::ArgumentNullError;

static const ServiceInitializer notEnoughMoneyServiceInitializer(
    ServiceProvider::notEnoughMoneyService, Needs(),
    [] { return std::make_shared<NotEnoughMoneyService>(); });

void NotEnoughMoneyService::RegisterHandler(std::shared_ptr<INotEnoughMoneyHandler> handler,
                                            int priorityLesserFirst) {
  if (!handler) throw ArgumentNullError("handler");
  // The map sorts by priority, so 10 comes before 20; a second handler with 10 is refused and the
  // first one stays.
  if (!_handlers.try_emplace(priorityLesserFirst, std::move(handler)).second)
    throw ArgumentError("There is a handler with this priority", "priorityLesserFirst");
}

void NotEnoughMoneyService::HandleNoMoney(INotEnoughMoneyHandler::Context machine,
                                          std::function<bool()> cantSpin, std::function<void()> onComplete) {
  const auto handlers = std::views::values(_handlers);
  // This composition is gone at the end of the statement, while a handler may still be at work;
  // the Run has its own copies of what it needs.
  NotEnoughMoneyHandlerComposition(std::move(cantSpin), {handlers.begin(), handlers.end()})
      .TryHandle(machine, std::move(onComplete));
}

NotEnoughMoneyHandlerComposition::NotEnoughMoneyHandlerComposition(std::function<bool()> interruptProcess,
                                                                   Handlers handlers)
    : _interruptProcess(std::move(interruptProcess)), _handlers(std::move(handlers)) {
  if (!_interruptProcess) throw ArgumentNullError("interruptProcess");
}

bool NotEnoughMoneyHandlerComposition::CanHandleNow(const Context& context) {
  return std::ranges::any_of(_handlers, [&](const auto& handler) { return handler->CanHandleNow(context); });
}

namespace {

// One way through the handlers. Each handler holds the run until it has called back.
struct Run : std::enable_shared_from_this<Run> {
  void ProcessNext() {
    while (next < handlers.size() && !interruptProcess()) {
      // Counted on before the handler is called, since it may call back from within TryHandle and
      // must then reach the one after it.
      const auto handler = std::move(handlers[next++]);
      if (handler->CanHandleNow(context))
        return handler->TryHandle(context, [self = shared_from_this()] { self->ProcessNext(); });
    }
    // Emptied as it is fired, so that a stray second callback can't complete twice.
    engine::Fire(std::exchange(onComplete, nullptr));
  }

  INotEnoughMoneyHandler::Context context;
  std::function<bool()> interruptProcess;
  NotEnoughMoneyHandlerComposition::Handlers handlers;
  std::function<void()> onComplete;
  size_t next = 0;
};

}  // namespace

void NotEnoughMoneyHandlerComposition::TryHandle(const Context& context, std::function<void()> processNext) {
  const auto run = std::make_shared<Run>();
  run->context = context;
  run->interruptProcess = _interruptProcess;
  run->handlers = _handlers;
  run->onComplete = std::move(processNext);
  run->ProcessNext();
}

}  // namespace app
