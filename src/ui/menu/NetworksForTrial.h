/*
 * Declares a social network manager that contacts no real network. Its answers come from fixed
 * values and from the set of joined networks.
 */
#pragma once

#include "app/accounts/ISocialNetworkManager.h"

namespace ui {

// Social networks that let everybody in, to try the windows that show them.
class NetworksForTrial : public app::ISocialNetworkManager {
 public:
  using Name = app::SocialNetworkNames;
  static NetworksForTrial& Current();

  Name DefaultNetworkName() const override { return Name::FB; }
  bool IsLoggedInTo(Name network) const override { return _joined.contains(network); }

  bool CanManuallyLogIn() const override { return true; }
  std::set<Name> AllowedToLogIn() const override;
  engine::Task<app::LoginReward> Connect(Name network) override;
  // Apple can be joined, but no log-out is offered for it; Disconnect itself doesn't check this.
  bool IsLogOutAvailable(Name network) const override { return network != Name::Apple; }
  engine::Task<> Disconnect(Name network) override;
  std::optional<app::SocialNetworkData> GetSocialNetworkData(Name network) const override;

 private:
  // One network is joined from the start, so windows have both a joined one and others to show.
  std::set<Name> _joined{Name::VK};
};

}  // namespace ui
