#pragma once

#include "app/accounts/SocialNetworkArgs.h"
#include "engine/Event.h"

namespace ui {

// Leads the player out of the game, to pages of the store and of the support.
class IUserExperienceOperations {
 public:
  virtual ~IUserExperienceOperations() = default;
  virtual void RateUs() = 0;
  virtual void Support() = 0;
};

// What the menu can do for the settings, for banners and whoever else has a button for it.
class IMenuOperations : public virtual IUserExperienceOperations {
 public:
  virtual int FunPageNewsCount() const = 0;  // what waits for the player there
  virtual void FunPage() = 0;                // the community's page, or what is new on it
  virtual void ToVkGames() = 0;
  virtual void ShowPrivacyPolicy() = 0;
  virtual void ShowPayTable() = 0;  // of the slot that is played

  virtual void LogOutFromSocialNetwork(app::SocialNetworkNames network) = 0;
  virtual void ShowDeleteUserWindow() = 0;

  // Features that not every player has. Those that return a bool tell whether their window opens.
  virtual bool CanShowGameId() const = 0;
  virtual bool CanShowEmail() const = 0;
  virtual bool CanShowPromocode() const = 0;
  virtual void ShowGameIdWindow() = 0;
  virtual bool OpenEmailWindow() = 0;
  virtual bool OpenPromocodeWindow() = 0;

  engine::Event<> onSocialNetworkStateChange;
};

}  // namespace ui
