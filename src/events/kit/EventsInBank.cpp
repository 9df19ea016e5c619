#include "EventView.h"
#include "commerce/bank/BankWindow.h"
#include "commerce/bank/EventInBank.h"
#include "ui/FeaturePlace.h"

namespace events {

namespace {

// Advertises one event in the bank.
class EventBannerInBank : public commerce::EventBankBannerController {
 public:
  engine::Ref<TimedEvent> event;
  DESCRIBE(EventBannerInBank, (EventBankBannerController))

 protected:
  bool HasActiveEvent() const override { return event && event->Running(); }
  commerce::EventBankNames Names() const override {
    const std::string name = event->Running()->name;
    const EventNames& names = event->names;
    return {.bundle = event->BundleName(),
            .banner = name + names.bankBanner,
            .bottomBanner = name + names.smallBankBanner,
            .slotPrefabs = {}};
  }
  std::string EventId() const override { return event->names.configuration; }
  void UpdateBannerData(engine::SceneObject& banner) override {
    if (const auto view = banner.Get<IEventView>()) view->Show(*event);
  }
};

REGISTER(EventBannerInBank)

// Gives each event that has a banner for the bank one of these.
class EventsInBank : public engine::Component {
 public:
  void OnStart() override {
    for (TimedEvent* event : TimedEvent::All())
      if (!event->names.bankBanner.empty())
        Owner().AddChild(event->names.configuration).Add<EventBannerInBank>([&](EventBannerInBank& banner) {
          banner.event = event;
        });
  }
  DESCRIBE(EventsInBank, (Component))
};

}  // namespace

REGISTER(EventsInBank)
static const ui::PartOfPlace inBank("Bank", "events/bank");

}  // namespace events
