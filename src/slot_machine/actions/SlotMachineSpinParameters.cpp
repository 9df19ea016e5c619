/*
 * Requests a spin, keeps its result and sends the player's choices. A reply may hold several
 * spins: the object that asked becomes the head and takes the first, and each further one gets a
 * link that the head owns. Callbacks hold their object through HoldOn, which keeps the whole chain
 * alive until the server answers.
 */
#include "SlotMachineSpinParameters.h"

#include <algorithm>

#include "app/connection/CommandReply.h"
#include "app/features/LateNews.h"
#include "app/slot/DebugExtensions.h"
#include "framework/values/Errors.h"

namespace slot_machine {

using app::CommandReply::Deliver;
using app::CommandReply::Succeeds;
using framework::InvalidOperationError;

SlotMachineSpinParameters::SlotMachineSpinParameters(engine::Ref<app::ISlotMachine> machine,
                                                     engine::Ref<app::ISlotGameCommands> spinDataProvider,
                                                     bool isFreeSpin)
    : _machine(std::move(machine)), _spinDataProvider(std::move(spinDataProvider)) {
  // Respins may arrive after the player has left the slot.
  if (_machine) _reply.freeSpinsLeft = _machine->FreeSpinsLeft();
  _isFreeSpin = isFreeSpin;
}

// For a result that is already there. It has no provider, so MakeChoice throws until one is set,
// as SetupReSpins does for its links.
SlotMachineSpinParameters::SlotMachineSpinParameters(engine::Ref<app::ISlotMachine> machine,
                                                     std::shared_ptr<const app::SlotSpinResult> spinResult,
                                                     bool isFreeSpin, bool isReSpin)
    : SlotMachineSpinParameters(std::move(machine), nullptr, isFreeSpin) {
  _isReSpin = isReSpin;
  SetupSpinResult(std::move(spinResult));
}

void SlotMachineSpinParameters::SetupSpinResult(std::shared_ptr<const app::SlotSpinResult> result) {
  _spinResult = std::move(result);
  app::DebugExtensions::Trace(static_cast<const app::SlotMap&>(*_spinResult));
}

// 0 is the head and n is _reSpins[n - 1], so with two respins 3 gives null. The pointer shares
// ownership of the head, since a link belongs to a unique_ptr. The head itself has to be held by a
// shared_ptr.
std::shared_ptr<SlotMachineSpinParameters> SlotMachineSpinParameters::HoldOn(size_t number) const {
  if (number > _head->_reSpins.size()) return nullptr;
  return {_head->shared_from_this(), number == 0 ? _head : _head->_reSpins[number - 1].get()};
}

void SlotMachineSpinParameters::MakeRequest(const framework::JsonObject& extra, OnSpin onSuccess,
                                            OnError onError) {
  if (!_spinDataProvider) throw InvalidOperationError("Provider not set.");
  if (_isRequested || _spinResult) throw InvalidOperationError("Already requested.");
  // Set before sending: a failure during the send clears it again, and setting it afterwards would
  // block the next try.
  _isRequested = true;

  const auto self = HoldOn(_number);
  const OnError onFailure = [self, onError](const std::string& error) {
    self->_isRequested = false;
    Deliver(onError, error);
  };
  const OnSpin onResponse = [self, onSuccess, onFailure](const auto& response) {
    // A response that can't be taken counts as a failed request, and onSuccess isn't called.
    if (Succeeds([&] { self->TakeResponse(*response); }, onFailure)) Deliver(onSuccess, response);
  };
  const auto send = [&] {
    _spinDataProvider->SlotMakeSpin({.slot = _machine->Name(),
                                     .bet = _machine->CurrentBetForLine(),
                                     .userChangeBet = _machine->UserChangeBet(),
                                     .autoSpin = _machine->IsAutoSpin(),
                                     .token = _machine->Token(),
                                     .extra = extra},
                                    onResponse, onFailure);
  };
  // Cleared only after a send that worked, so that otherwise the next request still tells of the
  // changed bet.
  if (Succeeds(send, onFailure)) _machine->SetUserChangeBet(false);
}

// Both checks come before anything is stored. _reply and _isFreeSpin have to be set before
// SetupReSpins, which copies them into the links.
void SlotMachineSpinParameters::TakeResponse(const app::SlotSpinResponse& response) {
  app::LateNews::OnSlotAnswer();
  if (!response.choices) throw InvalidOperationError("Choices expected.");
  if (response.spins.empty()) throw framework::ArgumentError("Empty spins", "spins");
  _reply = {response.choices, response.freeSpinsLeft, response.notifications, response.user};
  _isFreeSpin = response.isFreeSpinResult;
  SetupReSpins(response.spins);
  SetupSpinResult(response.spins.front());
}

void SlotMachineSpinParameters::SetupReSpins(
    const std::vector<std::shared_ptr<const app::SlotSpinResult>>& spins) {
  // Spin 0 is the head's own, so three spins give links 1 and 2.
  for (size_t number = 1; number < spins.size(); ++number) {
    auto link = std::make_unique<SlotMachineSpinParameters>(_machine, spins[number], _isFreeSpin, true);
    link->_spinDataProvider = _spinDataProvider;
    link->_reply = _reply;
    // A plain pointer is enough, as the head owns the link. A shared one would make a cycle that
    // is never freed.
    link->_head = this;
    link->_number = number;
    _reSpins.push_back(std::move(link));
  }
}

void SlotMachineSpinParameters::MakeChoice(const std::string& keyName, int value, OnChoice onSuccess,
                                           OnError onError) {
  if (!_spinDataProvider) throw InvalidOperationError("Provider not set.");
  const auto self = HoldOn(_number);
  // Runs before the caller hears of success or failure, so the lock is free by then. The machine
  // may be gone when the reply arrives.
  const auto release = [machine = _machine] {
    if (machine) machine->ServerLock().Unlock();
  };
  const OnError onFailure = [=](const std::string& error) {
    release();
    Deliver(onError, error);
  };
  const OnChoice onReply = [=](const framework::JsonObject& data) {
    release();
    // Takes onError and not onFailure, which would unlock a second time.
    if (Succeeds([&] { self->TakeChoiceReply(data); }, onError)) Deliver(onSuccess, data);
  };
  const auto send = [&] {
    _machine->ServerLock().Lock();  // the player is told of a long wait
    _spinDataProvider->SlotChoose({_machine->Name(), keyName, value, _machine->Token()}, onReply, onFailure);
  };
  Succeeds(send, onFailure);
}

// Without a user in the reply the known profile stays. Earned spins are added: 3 left and 5 earned
// give 8.
void SlotMachineSpinParameters::TakeChoiceReply(const framework::JsonObject& data) {
  app::LateNews::OnSlotAnswer();
  if (const auto user = data.GetObject("user"))
    _reply.userProfile = std::make_shared<app::SlotUserProfile>(user.ToObject<app::SlotUserProfile>());
  _reply.freeSpinsLeft += data.GetInt("freeSpinsEarned");
}

int SlotMachineSpinParameters::GetIntrigue(int reelNumber) const {
  const auto& intrigueReels = Spin()->intrigueReels;
  int count = 0;
  // Counts reels, not entries: for {1, 1, 3}, reel 3 gives 2 and reel 0 gives 0.
  for (int reel = 0; reel <= reelNumber; ++reel) count += std::ranges::count(intrigueReels, reel) > 0;
  return count;
}

std::vector<app::ItemLocation> SlotMachineSpinParameters::GetIntrigueIconsForReel(int reelNumber) const {
  return Spin()->GetIntrigueIconsForReel(reelNumber);
}

}  // namespace slot_machine
