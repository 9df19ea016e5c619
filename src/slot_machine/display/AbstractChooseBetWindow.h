#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "app/jackpots/IJackpotData.h"
#include "app/slot/IAction.h"
#include "engine/Component.h"

namespace slot_machine {

// Offers a few bets before the first spin in a slot. Features put theirs into the slots' place "BetChooser",
// and let them Join the machine in OnCreate.
class AbstractChooseBetWindow : public engine::Component {
 public:
  using Jackpots = std::vector<std::shared_ptr<const app::IJackpotData>>;

  // There may be others: whether it is the one for a slot with these jackpots.
  virtual bool Suits(const Jackpots&) const { return true; }
  // Calls back with the chosen bet for one line.
  virtual void Init(const std::vector<int>& bets, int linesCount, std::function<void(int bet)> chooseBet) = 0;
  virtual void SetJackpots(const Jackpots& jackpots) = 0;
  virtual void Open() = 0;
  virtual void Close() = 0;
  DESCRIBE(AbstractChooseBetWindow, (Component))
};

// Opens the window and lasts until the player has chosen, or the window is gone. One that fails holds nobody
// up.
class ShowChooseBetWindowAction : public engine::Object, public app::IAction {
 public:
  struct Offer {
    std::vector<int> bets;
    int payLinesCount;
    AbstractChooseBetWindow::Jackpots jackpots;
  };
  ShowChooseBetWindowAction(engine::Ref<AbstractChooseBetWindow> window, Offer offer,
                            std::function<void(int bet)> setBet)
      : _window(std::move(window)), _offer(std::move(offer)), _setBet(std::move(setBet)) {}

  void Play() override;
  bool InProgress() override { return _isOpen && !_isChosen && _window; }

 private:
  void OnChosen(int bet);

  engine::Ref<AbstractChooseBetWindow> _window;
  Offer _offer;
  std::function<void(int bet)> _setBet;
  bool _isOpen = false, _isChosen = false;
};

}  // namespace slot_machine
