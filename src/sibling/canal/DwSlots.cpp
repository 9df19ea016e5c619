/*
 * Holds the canal's slots as the server last told of them, opens them for keys, and tells the
 * preloader which comes next. A state is never changed in place: an answer or a new quest brings a
 * whole new list through SetState. Pointers from Find lead into the present list, so they
 * shouldn't be kept across a change of state or a co_await.
 */
#include "DwSlots.h"

#include <algorithm>

#include "app/connection/RequireMembers.h"
#include "app/player/User.h"
#include "app/services/Projects.h"
#include "app/services/ServiceInitializer.h"
#include "app/slot_list/SlotPreloader.h"
#include "engine/Answer.h"
#include "lobby/tiles/PlayLockAnimationData.h"
#include "sibling/canal/collections/DwUserCollections.h"

namespace sibling::canal {

using namespace app::ServiceProvider;
using events::quests::SlotXQuest;
using framework::JsonObject;
namespace PlayLockAnimationData = lobby::PlayLockAnimationData;

static const app::OnlyIn projects{app::ProjectType::DuskwaterSlots};
static const events::AddEvent<DwSlots> slots(app::PresenterInitializer::behindAll,
                                             {.configuration = "y_slots.slots", .answer = ""});

void DwSlot::OnRead(const JsonObject& reply) {
  if (const JsonObject told = reply.GetObject("quest")) quest = std::make_shared<SlotXQuest>(told);
  // Thrown for ReadKnown, which then leaves out this slot alone and keeps the rest of the list.
  if (isAvailable && !quest) throw framework::ArgumentError("Quest not set for available slot: " + name);
}

bool DwSlot::CanOpen() const {
  const app::SlotUserProfile* const user = app::User::UserData();
  return user && CanOpen(user->level);
}

// The level is the caller's, but the keys are those of the present profile. Without a profile they
// count as zero, so only a slot that costs no keys can pass.
bool DwSlot::CanOpen(int64_t userLevel) const {
  const app::SlotUserProfile* const user = app::User::UserData();
  return !isAvailable && userLevel >= level && (user ? user->keysSilver : 0) >= keysSilver &&
         (user ? user->keysGold : 0) >= keysGold;
}

void DwSlotList::OnRead(const JsonObject& reply) {
  app::RequireMembers(reply, {"slots"});
  slots = ReadKnown<DwSlot>(reply.GetArray("slots"));
  // Next relies on this order to find the lowest closed slot. Slots of the same level stay as the
  // server sent them.
  std::ranges::stable_sort(slots, {}, &DwSlot::level);
  endIn = always;
}

const DwSlot* DwSlotList::Next() const {
  const auto next = std::ranges::find(slots, false, &DwSlot::isAvailable);
  return next == slots.end() ? nullptr : &*next;
}

namespace {

// The next slot upwards is downloaded before it opens.
class DuskwaterSlotsNextSlotName : public app::INextSlotNameProvider {
 public:
  std::optional<std::string> NextSlot() const override {
    // Running is asked first because there may be no list yet. Then, as when all slots are open,
    // there is no next name.
    const DwSlot* const next = DwSlots::Current().Running() ? DwSlots::Current().Now().Next() : nullptr;
    return next ? std::optional(next->name) : std::nullopt;
  }
  std::vector<std::string> AvailableSlots() const override {
    std::vector<std::string> names;
    for (const DwSlot& slot : DwSlots::Current().All())
      if (slot.isAvailable) names.push_back(slot.name);
    return names;
  }
  void RefreshInfo(std::function<void()> onComplete) override {
    DwSlots::Current().RequestConfig([onComplete](const auto&) { engine::Fire(onComplete); }, nullptr);
  }
};

}  // namespace

constexpr app::Service<bool> nextSlotName{"nextSlotName"};
// The service's value means nothing by itself. It is there to put the canal's provider into the
// preloader, once that exists.
static const app::ServiceInitializer nextSlotNameInitializer(
    nextSlotName, app::Needs(app::ServiceProvider::slotPreloader),
    [](engine::Ref<app::ISlotPreloader> preloader) {
      preloader->ReplaceNameProvider(std::make_shared<DuskwaterSlotsNextSlotName>());
      return true;
    });

void DwSlots::RequestInitialConfig() {
  // Opening a slot and taking a task's award both make a kept answer stale, so either command
  // clears it. This is set up before the first question goes out.
  serverConnection->Cache()
      .GetOrCreateEntryForCommand(names.configuration)
      .clearOnCommands.insert({"y_slots.open", "y_slots.task.award"});
  DuskwaterServiceWithServer::RequestInitialConfig();
}

const std::vector<DwSlot>& DwSlots::All() const {
  // Static, because the method returns a reference that must outlive the call.
  static const std::vector<DwSlot> none;
  return Running() ? Now().slots : none;
}

const DwSlot* DwSlots::Find(int id) const {
  const auto found = std::ranges::find(All(), id, &DwSlot::id);
  return found == All().end() ? nullptr : &*found;
}

const DwSlot* DwSlots::Find(std::string_view name) const {
  const auto found = std::ranges::find(All(), name, &DwSlot::name);
  return found == All().end() ? nullptr : &*found;
}

void DwSlots::SetQuest(const SlotXQuest& next) {
  if (!Running()) return;
  // The change is made in a copy, as others may still hold the present list. Slots are matched by
  // name, and the quests of the others are shared with the old list.
  const auto list = std::make_shared<DwSlotList>(Now());
  for (DwSlot& slot : list->slots)
    if (slot.name == next.Now().slot) slot.quest = std::make_shared<SlotXQuest>(next);
  SetState(std::shared_ptr<const DwSlotList>(list));
}

// False for a quest that has been replaced in its slot, since the ids then differ, and for one
// that is finished.
bool DwSlots::IsOffered(const SlotXQuest& quest) const {
  const DwSlot* const slot = Find(quest.Now().slot);
  return slot && slot->quest && slot->quest->Id() == quest.Id() && !slot->quest->IsFinished();
}

// --- How a slot opens

engine::Task<bool> DwSlots::OpenSlot(int id) {
  // One opening at a time, whichever slot it is for: the handle below can follow only one.
  if (IsOpening()) throw framework::InvalidOperationError("System is busy");
  const engine::Answer<bool> answer;
  // Runs among the service's own tasks and not within the caller's, so it goes on if whoever
  // awaits the result is stopped.
  _opening = Run(OpenToEnd(id, answer.Success()));
  co_return (co_await answer).value_or(false);
}

// Until the player has seen it open, the park shows it closed.
engine::Task<> DwSlots::OpenToEnd(int id, std::function<void(bool isOpen)> onEnd) {
  const DwSlot* const closed = Find(id);
  if (!closed) co_return onEnd(false);
  // Copied, since the new list may free what closed points to before the name is needed again.
  const std::string name = closed->name;
  PlayLockAnimationData::Add(name);
  // Taken before the command is sent. After the wait it decides whether the answer is still used,
  // and it goes along with the new state.
  const uint64_t number = TakeNumber();
  const engine::Answer<JsonObject> answer;
  app::CommandReply::Send(*serverConnection, app::Change("y_slots.open"), {{"id", id}}, answer.Success(),
                          app::CommandReply::Failure(answer.Failure()));
  const auto reply = co_await answer;
  if (!IsOfPlayer(number)) co_return onEnd(false);
  if (reply) {
    // The lobby's list changes before the profile does: else who hears of the new keys finds the slot closed,
    // and opens it a second time.
    userServices->UpdateUserSlots(app::AvailableSlotsData(*reply));
    SetState(Read(*reply), number);
  } else {
    framework::Log::Error("The slot {0} doesn't open: {1}", id, answer.Error());
    // A failed answer doesn't prove that the slot stayed closed: the server may have opened it and
    // the reply been lost. So the list is asked for again.
    co_await Refresh();
  }
  userServices->RefreshUserData();
  // Looked up anew, as the list may have been replaced. The result comes from the list and not
  // from the reply, so it also holds after a refresh.
  const DwSlot* const slot = Find(id);
  const bool isOpen = slot && slot->isAvailable;
  if (isOpen) {
    DwUserCollections::Current().RequestConfig();  // what lies in it can be found from now on
    // Listeners hear of it before onEnd gives the result to whoever called OpenSlot.
    engine::World::Current().Raise(OnSlotOpened, *slot);
  } else {
    PlayLockAnimationData::Remove(name);
  }
  onEnd(isOpen);
}

}  // namespace sibling::canal
