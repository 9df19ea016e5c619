#pragma once

#include <functional>
#include <memory>

#include "app/services/ServiceProvider.h"
#include "app/slot/ISlotMachine.h"

namespace app {

// A spin that was refused for lack of coins.
class INotEnoughMoneyHandlerContext {
 public:
  virtual ~INotEnoughMoneyHandlerContext() = default;
  virtual ISlotMachine& Machine() = 0;
  virtual void FinishProcessing() = 0;
  virtual void FinishProcessingAnGoToLobby() = 0;
};

// One way to help a player who can't pay a spin: an offer, an ad, a gift.
class INotEnoughMoneyHandler {
 public:
  using Context = std::shared_ptr<INotEnoughMoneyHandlerContext>;

  virtual ~INotEnoughMoneyHandler() = default;
  virtual bool CanHandleNow(const Context& context) = 0;
  // The next handler has its turn when this one calls back.
  virtual void TryHandle(const Context& context, std::function<void()> processNext) = 0;
};

// All ways, one after another, until the player can spin again.
class INotEnoughMoneyService {
 public:
  virtual ~INotEnoughMoneyService() = default;
  // Ends as soon as `cantSpin` tells that it is over, whichever way.
  virtual void HandleNoMoney(INotEnoughMoneyHandler::Context machine, std::function<bool()> cantSpin,
                             std::function<void()> onComplete) = 0;
  // Each has a priority of its own.
  virtual void RegisterHandler(std::shared_ptr<INotEnoughMoneyHandler> handler, int priorityLesserFirst) = 0;
};

namespace ServiceProvider {
inline constexpr Service<INotEnoughMoneyService> notEnoughMoneyService{"notEnoughMoney"};
}

}  // namespace app
