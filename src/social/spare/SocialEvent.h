#pragma once

#include "app/accounts/ISocialNetworkManager.h"
#include "app/features/EventPresenter.h"

namespace social {

// What a player could publish in their network, such as a slot that has just opened to them.
struct SocialPostsInfo {
  std::string caption, description, link, picture;
  DESCRIBE(SocialPostsInfo, (), (caption, title), description, link, (picture, linkPicture))
};
// Gives nothing when there is no such post.
void GetSocialPost(app::IServerConnection& connection, const std::string& slot,
                   std::function<void(std::optional<SocialPostsInfo>)> onSuccess,
                   app::CommandReply::OnError onError);

// Which event the player's network has now; empty when there is none.
struct SocialEventConfig {
  std::string currentEvent;
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(SocialEventConfig, ())
};

class SocialEventPresenter : public app::EventPresenter<SocialEventConfig> {
 public:
  SocialEventPresenter(app::IServerConnection& connection, engine::Ref<app::ISocialNetworkManager> networks)
      : _connection(connection), _networks(std::move(networks)) {}
  bool IsEventActive(const std::string& name) const { return GetState() && GetState()->currentEvent == name; }

 protected:
  void GetConfigApi(OnConfig onSuccess, OnFailure onError) override;

 private:
  app::IServerConnection& _connection;
  engine::Ref<app::ISocialNetworkManager> _networks;
};

}  // namespace social
