/*
 * Declares what callers ask for and the two commands that answer through the server connection.
 * Callers use the interfaces and get the result later, by exactly one type of record each: a list
 * of items for the news, a single item for the update. Both records are constant and shared, so a
 * receiver may keep them.
 */
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "NewsItem.h"
#include "app/connection/IServerConnection.h"

namespace app {

struct NewsInfo {
  using Link = std::shared_ptr<const NewsInfo>;

  static Link Read(const framework::JsonObject& data);  // none without news

  std::vector<NewsItem::Link> items;
  // Stays true unless the reply says otherwise in "showWindow".
  bool canAutoShowWindow = true;
};
using INewsInfo = const NewsInfo;

// What is new in the game. News can be asked for before there is a session.
class IGetSlotNews {
 public:
  virtual ~IGetSlotNews() = default;
  // The link given to onSuccess is null when the reply has no news, so look before using it.
  virtual void GetNews(std::function<void(NewsInfo::Link)> onSuccess,
                       std::function<void(const std::string& error)> onError) = 0;
};

// Whether there is a newer game; nothing when there isn't.
class IGetGameUpdate {
 public:
  virtual ~IGetGameUpdate() = default;
  // Here, too, null is a good answer and not an error.
  virtual void GetGameUpdate(std::function<void(NewsItem::Link)> onSuccess,
                             std::function<void(const std::string& error)> onError) = 0;
};

class GetNewsCommand : public engine::Object, public IGetSlotNews {
 public:
  explicit GetNewsCommand(IServerConnection& serverConnection) : _serverConnection(serverConnection) {}
  void GetNews(std::function<void(NewsInfo::Link)> onSuccess,
               std::function<void(const std::string& error)> onError) override;

 private:
  // Held by reference: the connection must outlive the command.
  IServerConnection& _serverConnection;
};

class GameUpdateCommand : public engine::Object, public IGetGameUpdate {
 public:
  explicit GameUpdateCommand(IServerConnection& serverConnection) : _serverConnection(serverConnection) {}
  void GetGameUpdate(std::function<void(NewsItem::Link)> onSuccess,
                     std::function<void(const std::string& error)> onError) override;

 private:
  IServerConnection& _serverConnection;
};

}  // namespace app
