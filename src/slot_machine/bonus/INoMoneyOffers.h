#pragma once

#include <functional>
#include <memory>
#include <string>

namespace slot_machine {

// What other features have for a player without coins. Where nothing is overridden, they have nothing.
// Windows call back once they are closed, or at once when they don't open.
class INoMoneyOffers {
 public:
  using Next = std::function<void()>;

  virtual ~INoMoneyOffers() = default;
  // The offers of the running game.
  static INoMoneyOffers& Current();
  static void SetCurrent(std::shared_ptr<INoMoneyOffers> offers);

  virtual void TryOpenPiggyBank(Next next) { next(); }
  virtual void ShowBank(const std::string& /*source*/, Next next) { next(); }
  virtual void PromoteEmail(Next next) { next(); }
  virtual void PromoteGameId(Next next) { next(); }

  // A video ad, for which nobody waits; false when there is none to show.
  virtual bool TryShowVideoAd(const std::string& /*source*/) { return false; }
  virtual bool IsVideoAdOpen() const { return false; }

  // How many achievements have a reward that waits in the lobby.
  virtual void AskForAchievements(std::function<void(int count)> onAnswer) { onAnswer(0); }
  // Whether the wheel of a sibling product waits there.
  virtual void AskForSiblingWheel(std::function<void(bool hasSpin)> onAnswer) { onAnswer(false); }
};

}  // namespace slot_machine
