/*
 * Brings the events' banners into the bank. At the start each event that names a bank banner gets
 * a child with a controller, whether it runs or not. The controller tells if there is something to
 * show now and which bundle and templates it needs, and hands the event to the view on the banner.
 */
#include "EventView.h"
#include "commerce/bank/BankWindow.h"
#include "commerce/bank/EventInBank.h"
#include "ui/FeaturePlace.h"

namespace events {

// Cuts at the first colon: "ab:cd" gives "ab" and "cd". Without a colon all of it is the first
// part and the second is empty: for "ab" both limits come to 2, the size, where substr still
// returns an empty string instead of throwing.
static std::pair<std::string, std::string> Split(const std::string& path) {
  const size_t colon = std::min(path.find(':'), path.size());
  return {path.substr(0, colon), path.substr(std::min(colon + 1, path.size()))};
}

namespace {

// Advertises one event in the bank.
class EventBannerInBank : public commerce::EventBankBannerController {
 public:
  engine::Ref<TimedEvent> event;
  DESCRIBE(EventBannerInBank, (EventBankBannerController))

 protected:
  bool HasActiveEvent() const override { return event && event->Running() && event->HasBankBanner(); }
  commerce::EventBankNames Names() const override {
    const auto [bundle, banner] = Split(event->PathOf(event->names.bankBanner));
    // Only one bundle is passed on, that of the large banner; the one in the small banner's path
    // is dropped.
    const auto [_, bottomBanner] = Split(event->PathOf(event->names.smallBankBanner));
    return {.bundle = bundle, .banner = banner, .bottomBanner = bottomBanner, .slotPrefabs = {}};
  }
  std::string EventId() const override { return event->Id(); }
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
        Owner().AddChild(event->Id()).Add<EventBannerInBank>([&](EventBannerInBank& banner) {
          banner.event = event;
        });
  }
  DESCRIBE(EventsInBank, (Component))
};

}  // namespace

REGISTER(EventsInBank)
static const ui::PartOfPlace inBank("Bank", "events/bank");

}  // namespace events
