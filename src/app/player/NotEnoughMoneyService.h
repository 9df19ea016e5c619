#pragma once

#include <map>
#include <vector>

#include "INotEnoughMoneyService.h"

namespace app {

class NotEnoughMoneyService : public engine::Object, public INotEnoughMoneyService {
 public:
  void HandleNoMoney(INotEnoughMoneyHandler::Context machine, std::function<bool()> cantSpin,
                     std::function<void()> onComplete) override;
  void RegisterHandler(std::shared_ptr<INotEnoughMoneyHandler> handler, int priorityLesserFirst) override;

 private:
  std::map<int, std::shared_ptr<INotEnoughMoneyHandler>> _handlers;
};

// Several ways, one after another, as one.
class NotEnoughMoneyHandlerComposition : public INotEnoughMoneyHandler {
 public:
  using Handlers = std::vector<std::shared_ptr<INotEnoughMoneyHandler>>;

  // Before each handler, interruptProcess tells whether the player needs no more help.
  NotEnoughMoneyHandlerComposition(std::function<bool()> interruptProcess, Handlers handlers);

  bool CanHandleNow(const Context& context) override;
  void TryHandle(const Context& context, std::function<void()> processNext) override;

 private:
  std::function<bool()> _interruptProcess;
  Handlers _handlers;
};

}  // namespace app
