/*
 * Passes calls on to the current UserServices and to the source of offers. Some queries answer
 * with null, false or an empty text while the services are absent, others throw or need them to be
 * there. GetPromos marks a check as under way, and its end callback clears the mark, calls finish
 * and raises OnGetPromosFinished, in that order.
 */
#include "User.h"

#include "engine/World.h"
#include "framework/log/Log.h"
#include "framework/values/Errors.h"

namespace app {

using framework::InvalidOperationError;
using ServiceProvider::userServices;

namespace {

struct Offers {
  engine::Ref<IOffersToUser> source;
  engine::Ref<UserServices> checkedFor;  // none unless a check is under way; a reset ends the check, too
};
const engine::PerWorld<Offers> offers;

}  // namespace

int64_t User::Money() { return userServices->Money(); }
void User::IncreaseMoney(int64_t reward) { userServices->IncreaseMoney(reward); }
const SlotUserProfile* User::UserData() {
  // Null both without services and before the first profile, so callers can't tell the two apart.
  const UserServices* services = userServices.Find();
  return services ? services->UserData().get() : nullptr;
}
bool User::IsInintialized() { return userServices.IsInitialized(); }

bool User::IsTester() {
  const SlotUserProfile* profile = UserData();
  if (!profile) throw InvalidOperationError("User not initialized");
  return profile->isTester;
}

bool User::HasSpun() {
  const UserServices* services = userServices.Find();
  return services && services->HasSpun();
}

std::string User::GetLastSlot() {
  if (const SlotUserProfile* profile = UserData()) return profile->lastPlayedSlot;
  framework::Log::Error("GetLastSlot(), userData is null");
  return "";
}

engine::Event<const SlotUserProfile&>& User::OnUserChanged() { return userServices->OnUserProfile; }

bool User::UserSlotsInited() {
  UserServices* services = userServices.Find();
  return services && services->Slots();
}
UserSlots& User::Slots() {
  if (!UserSlotsInited()) throw InvalidOperationError("User slots info not initialized.");
  return *userServices->Slots();
}

void User::UseOffers(engine::Ref<IOffersToUser> source) { offers->source = std::move(source); }
bool User::IsBilligInitialized() { return offers->source && offers->source->IsInited(); }
bool User::PromoInProgress() { return bool(offers->checkedFor); }

void User::GetPromos(const std::string& eventId, const std::string& extraData,
                     std::function<void(bool)> finish, std::function<void(bool)> promoResult) {
  // Captures by value, since the source may call it after GetPromos has returned.
  const auto end = [=](bool windowWasQueued) {
    // Cleared before the callbacks, so that PromoInProgress is already false in them and a new
    // check begun there isn't wiped.
    offers->checkedFor = nullptr;
    engine::Fire(finish, windowWasQueued);
    engine::World::Current().Raise(userServices->OnGetPromosFinished, {eventId, windowWasQueued, extraData});
  };
  // finish gets false before GetPromos returns, and promoResult isn't called.
  if (!offers->source) return end(false);
  // Set before the call, since a source that ends at once would otherwise leave the mark standing.
  offers->checkedFor = &*userServices;
  offers->source->GetPromos(eventId, extraData, end, std::move(promoResult));
}

engine::Task<> User::WaitForInitialization() {
  ServiceProvider::Initialize();
  co_await ServiceProvider::WaitForInitialization();
  co_await userServices.WaitForInitialization();
  co_await engine::Until([] { return UserData() != nullptr; });  // after a log-in it is yet to come
}

}  // namespace app
