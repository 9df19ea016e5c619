#pragma once

#include <map>

#include "SocialNetworkInitializer.h"
#include "app/accounts/ISocialNetworkManager.h"

namespace social {

// Owns the social networks that the game offers this player.
class SocialNetworkManager : public app::ISocialNetworkManager {
 public:
  explicit SocialNetworkManager(const app::SocialNetworkChoice& choice);
  // That of the running game, already while the game starts; another one after each reset. There may be none.
  static SocialNetworkManager* Find();

  ISocialNetwork& DefaultNetwork() const { return *_default->network; }
  // None for a network that isn't offered.
  SocialNetworkInitializer* FindNetwork(app::SocialNetworkNames name) const;

  engine::Task<> Initialize();  // all networks, one after the other
  app::SocialNetworkNames DefaultNetworkName() const override { return _default->name; }
  bool IsLoggedInTo(app::SocialNetworkNames network) const override;
  // Only the network's own part: nobody asks what its account means for the player. Gives the token; nothing
  // when the player or the network didn't go along.
  engine::Task<std::optional<std::string>> LoginAsync(app::SocialNetworkNames network);
  engine::Task<> LogOutAsync(app::SocialNetworkNames network);

  bool CanManuallyLogIn() const override;
  std::set<app::SocialNetworkNames> AllowedToLogIn() const override;
  engine::Task<app::LoginReward> Connect(app::SocialNetworkNames network) override;
  bool IsLogOutAvailable(app::SocialNetworkNames network) const override;
  engine::Task<> Disconnect(app::SocialNetworkNames network) override;
  std::optional<app::SocialNetworkData> GetSocialNetworkData(app::SocialNetworkNames network) const override;

 private:
  std::map<app::SocialNetworkNames, std::unique_ptr<SocialNetworkInitializer>> _networks;
  SocialNetworkInitializer* _default = nullptr;
};

}  // namespace social
