#pragma once

#include "slot_machine/bonus/INoMoneyOffers.h"

namespace game {

// Brings a player without coins to the features that have some.
class NoMoneyOffers : public slot_machine::INoMoneyOffers {
 public:
  void TryOpenPiggyBank(Next next) override;
  void ShowBank(const std::string& source, Next next) override;
  void PromoteEmail(Next next) override;
  void PromoteGameId(Next next) override;
  bool TryShowVideoAd(const std::string& source) override;
  bool IsVideoAdOpen() const override;
  void AskForAchievements(std::function<void(int count)> onAnswer) override;
  void AskForSiblingWheel(std::function<void(bool hasSpin)> onAnswer) override;

 private:
  bool _isAskedForEmail = false;  // the code for other devices then waits for the next time
};

}  // namespace game
