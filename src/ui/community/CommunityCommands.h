#pragma once

#include <functional>
#include <memory>

#include "app/connection/CommandReply.h"
#include "app/features/NewsItem.h"

namespace ui {

// The latest from the game's page in a social network.
struct SocialNewsItem : app::NewsItem {
  std::string gotoURL;  // where it goes on
};
struct SocialNews {
  int level = 0;                               // of players who are told of it
  std::shared_ptr<const SocialNewsItem> news;  // may be none
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(SocialNews, (), (level, levelShowIcon))
};

// What players get for joining the game's community.
struct CommunityConfiguration {
  int64_t reward = 0;      // coins
  int level = 0;           // of players who are told of it
  int forceShowLevel = 0;  // reaching it opens the window by itself
  DESCRIBE(CommunityConfiguration, (), reward, (level, levelShowIcon), forceShowLevel)
};

class CommunityCommands : public engine::Object {
 public:
  using OnError = app::CommandReply::OnError;
  using OnNews = std::function<void(std::shared_ptr<const SocialNews>)>;
  using OnConfiguration = std::function<void(std::shared_ptr<const CommunityConfiguration>)>;

  explicit CommunityCommands(app::IServerConnection& connection) : _connection(connection) {}

  void GetNews(const std::string& network, OnNews onSuccess, OnError onError);
  void TrackNews(const std::string& network, std::function<void()> onSuccess, OnError onError);
  void GetConfiguration(OnConfiguration onSuccess, OnError onError);
  void Join(std::function<void()> onSuccess, OnError onError);

 private:
  app::IServerConnection& _connection;
};

}  // namespace ui
