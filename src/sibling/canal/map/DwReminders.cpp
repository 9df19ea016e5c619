/*
 * Keeps two kinds of local reminders in step with the player's finds. A service listens to the
 * slots and to the player's collections, and works out the reminders anew from the current state
 * at each change, so nothing is remembered between calls. A change of the collections concerns
 * both kinds, because the slots already tried are derived from the finds; a change of the slots
 * concerns only the first.
 */
#include <algorithm>
#include <set>

#include "app/features/FeatureManagersContainer.h"
#include "app/services/ServiceInitializer.h"
#include "notifications/Notification.h"
#include "sibling/canal/DwSlots.h"
#include "sibling/canal/collections/DwUserCollections.h"

namespace sibling::canal {

namespace {

using notifications::Notification;
using notifications::Now;

// Calls players back to their finds: to an open slot in which they haven't found anything yet, and to a
// collection that is nearly full.
class DwReminders : public engine::Object {
 public:
  DwReminders() {
    _changes += DwSlots::Current().OnStateChanged.Connect([](const auto&) { RemindOfSlot(); });
    _changes += DwUserCollections::Current().OnStateChanged.Connect([](const auto&) {
      RemindOfSlot();
      RemindOfCollection();
    });
  }

 private:
  static void RemindOfSlot();
  static void RemindOfCollection();

  engine::Connections _changes;
};

}  // namespace

static bool IsThere(const DwCollectionItem& item) {
  return DwUserCollections::Current().CountOf(item.id) > 0;
}

// The slots of all that was found, also of what was given away since: finds for a relic, and relics for a
// key.
static std::set<int> FindTriedSlots() {
  const DwUserCollections& user = DwUserCollections::Current();
  std::set<int> slots;
  for (const DwCollection& collection : DwCollections::Current().Now().collections) {
    // A collection that was once full marks the slots of all its items as tried, even where the
    // count is 0 by now. Otherwise only items that the player still holds count.
    const auto* const own = user.Now().Find(DwCollectionType::FirstLevel, collection.id);
    const bool wasFull =
        user.CountOf(collection.secondCollectionItemReward) > 0 || (own && own->alreadyCollected);
    for (const DwCollectionItem& item : collection.items)
      if (wasFull || IsThere(item)) slots.insert(item.slotId);
  }
  return slots;
}

void DwReminders::RemindOfSlot() {
  const auto nameFor = [](const DwSlot& slot) { return slot.name + "_not_played_slot_reminder"; };
  const auto& slots = DwSlots::Current().All();
  // Each slot has a reminder under its own name, so all are deleted before the return below.
  // Otherwise one for a slot tried since would stay.
  for (const DwSlot& slot : slots) Notification::DeleteNotification(nameFor(slot));
  // Until both services run, missing finds can't be told from finds that haven't been loaded.
  if (!DwCollections::Current().Running() || !DwUserCollections::Current().Running()) return;
  const std::set<int> tried = FindTriedSlots();
  // Only the first open slot without finds gets a reminder, an hour after the latest change.
  const auto untried = std::ranges::find_if(
      slots, [&](const DwSlot& slot) { return slot.isAvailable && !tried.contains(slot.id); });
  if (untried != slots.end())
    Notification::UpdateNotificationTime(nameFor(*untried), {Now() + std::chrono::hours(1)});
}

void DwReminders::RemindOfCollection() {
  static constexpr auto reminder = "user_collections";
  const auto isNearlyFull = [](const DwCollection& collection) {
    // Counts the items for which IsThere is false. With 9 items of which 7 are there, 2 are
    // missing and the collection is nearly full; a full one, with 0 missing, is not. Duplicates
    // don't help, since each item counts once.
    const auto missing = std::ranges::count(collection.items, false, IsThere);
    return missing == 1 || missing == 2;
  };
  if (DwCollections::Current().Running() && DwUserCollections::Current().Running() &&
      std::ranges::any_of(DwCollections::Current().Now().collections, isNearlyFull))
    Notification::UpdateNotificationTime(reminder,
                                         {Now() + std::chrono::hours(4), Now() + std::chrono::hours(28)});
  else
    Notification::DeleteNotification(reminder);
}

static constexpr app::Service<DwReminders> dwReminders{"dwReminders"};
// The container itself isn't used; it is named as a need so that this service is created after it.
static const app::ServiceInitializer remindersInitializer(
    dwReminders, app::Needs(app::ServiceProvider::featureManagersContainer),
    [](engine::Ref<app::FeatureManagersContainer>) { return std::make_shared<DwReminders>(); });

}  // namespace sibling::canal
