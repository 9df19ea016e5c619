/*
 * Lets features register handlers and parsers that take part in each spin. Two services are set up
 * here: one passes the reply to every handler, the other joins the actions of all parsers into a
 * single sequence. Both keep their members in the order of registering and run each under a guard
 * of its own, so that one failure doesn't stop the others.
 */
#include "SlotSpinServices.h"

#include <algorithm>
#include <typeinfo>
#include <vector>

#include "SpinAnimationInARow.h"
#include "app/services/ServiceInitializer.h"
#include "engine/World.h"

namespace app {

// At most one of each class.
template <class T>
static void AddNew(std::vector<std::shared_ptr<T>>& all, std::shared_ptr<T> added, const std::string& kind) {
  if (!added) throw framework::ArgumentNullError(kind);
  // typeid gives the class of the object itself, not of the interface, only when applied to a
  // reference to it.
  const T& one = *added;
  const bool isKnown = std::ranges::any_of(all, [&](const auto& other) {
    const T& known = *other;
    return typeid(known) == typeid(one);
  });
  if (isKnown)
    throw framework::ArgumentError(
        (kind == "parser" ? "Parser" : "Handler") + std::string(" with same type already registered"), kind);
  all.push_back(std::move(added));
}

namespace {

class SlotSpinHandlerComposition : public engine::Object, public ISlotSpinHandlerComposition {
 public:
  void RegisterHandler(std::shared_ptr<ISlotSpinHandler> handler) override {
    AddNew(_handlers, std::move(handler), "handler");
  }
  void ProcessSpin(const INotificationsContainer& parameters, ISlotMachine& slotMachine) override {
    // Goes through a copy, since a handler may register another one meanwhile; the newcomer is
    // first called at the next spin.
    for (const auto& handler : std::vector(_handlers))
      engine::World::Current().Guard([&] { handler->ProcessSpin(parameters, slotMachine); });
  }

 private:
  std::vector<std::shared_ptr<ISlotSpinHandler>> _handlers;
};

class SlotSpinNotificationHandlers : public engine::Object,
                                     public ISlotSpinNotificationHandlers,
                                     private INotificationsActionsParser {
 public:
  // The parser interface is inherited privately, so this is how others get at TryParse.
  INotificationsActionsParser& CompositeParser() override { return *this; }
  void RegisterParser(std::shared_ptr<INotificationsActionsParser> parser) override {
    AddNew(_parsers, std::move(parser), "parser");
  }

 private:
  std::shared_ptr<IAction> TryParse(const INotificationsContainer& notifications,
                                    engine::Ref<ISlotMachine> slotMachine) override {
    const auto sequence = std::make_shared<SpinAnimationInARow>();
    for (const auto& parser : std::vector(_parsers))
      engine::World::Current().Guard([&] {
        // A parser with nothing to add returns null and leaves no gap in the sequence.
        if (auto action = parser->TryParse(notifications, slotMachine))
          sequence->AppendAction(std::move(action));
      });
    // Null tells the caller that there is nothing to play, as with a single parser.
    return sequence->IsEmpty() ? nullptr : sequence;
  }

  std::vector<std::shared_ptr<INotificationsActionsParser>> _parsers;
};

}  // namespace

static const ServiceInitializer slotSpinHandlerInitializer(ServiceProvider::slotSpinHandler, Needs(), [] {
  return std::make_shared<SlotSpinHandlerComposition>();
});
static const ServiceInitializer slotSpinNotificationsInitializer(
    ServiceProvider::slotSpinNotifications, Needs(),
    [] { return std::make_shared<SlotSpinNotificationHandlers>(); });

}  // namespace app
