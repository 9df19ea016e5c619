#pragma once

#include <functional>
#include <string>

#include "app/services/Replaceable.h"

namespace slot_machine {

// What other features have for a player without coins. Where nothing is overridden, they have nothing.
// Windows call back once they are closed, or at once when they don't open.
class INoMoneyOffers : public app::Replaceable<INoMoneyOffers> {
 public:
  using Next = std::function<void()>;

  virtual void TryOpenPiggyBank(Next next) { next(); }
  virtual void ShowBank(const std::string& /*source*/, Next next) { next(); }
  virtual void PromoteEmail(Next next) { next(); }
  virtual void PromoteGameId(Next next) { next(); }

  // A video ad, for which nobody waits; false when there is none to show.
  virtual bool TryShowVideoAd(const std::string& /*source*/) { return false; }
  virtual bool IsVideoAdOpen() const { return false; }

  // How many achievements have a reward that waits in the lobby.
  virtual void AskForAchievements(std::function<void(int count)> onAnswer) { onAnswer(0); }
  // Whether the wheel of a sibling game waits there.
  virtual void AskForSiblingWheel(std::function<void(bool hasSpin)> onAnswer) { onAnswer(false); }
};

}  // namespace slot_machine
