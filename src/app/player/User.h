#pragma once

#include <functional>
#include <string>

#include "UserServices.h"

namespace app {

// Shows the player offers that fit what they just did.
class IOffersToUser {
 public:
  virtual ~IOffersToUser() = default;
  virtual bool IsInited() const = 0;
  virtual void GetPromos(const std::string& eventId, const std::string& extraData,
                         std::function<void(bool windowWasQueued)> onFinish,
                         std::function<void(bool wasBought)> promoResult) = 0;
};

// The short way of scenes and windows to the player.
namespace User {

int64_t Money();
void IncreaseMoney(int64_t reward);
const SlotUserProfile* UserData();  // none before the first profile
bool IsInintialized();
bool IsTester();
bool HasSpun();             // ever
std::string GetLastSlot();  // empty when there is none
// Raised with every new profile.
engine::Event<const SlotUserProfile&>& OnUserChanged();

bool UserSlotsInited();
UserSlots& Slots();

void UseOffers(engine::Ref<IOffersToUser> offers);
bool IsBilligInitialized();
// Both callbacks may be left out. Without offers in this build, there is no window.
void GetPromos(const std::string& eventId, const std::string& extraData,
               std::function<void(bool windowWasQueued)> finish = nullptr,
               std::function<void(bool wasBought)> promoResult = nullptr);
bool PromoInProgress();

// Starts the services if need be, and ends when the player is there.
engine::Task<> WaitForInitialization();

}  // namespace User

}  // namespace app
