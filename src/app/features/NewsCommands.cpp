/*
 * Asks the server for news or for a newer game and hands the replies on as shared constant
 * records. Each command gives CommandReply a function that reads the reply, and the caller's
 * callbacks get the outcome. The two entries below tie each interface to its command.
 */
#include "NewsCommands.h"

#include "app/connection/CommandReply.h"
#include "app/services/ISlotGameInterface.h"

namespace app {

using framework::JsonObject;

static const SharedCommands<IGetSlotNews> getSlotNews(MakeCommands<GetNewsCommand>);
static const SharedCommands<IGetGameUpdate> getGameUpdate(MakeCommands<GameUpdateCommand>);

NewsInfo::Link NewsInfo::Read(const JsonObject& data) {
  const framework::JsonArray news = data.GetArray("news", {});
  if (news.Count() == 0) return nullptr;
  NewsInfo info;
  info.canAutoShowWindow = data.GetBoolean("showWindow", true);
  // Items that can't be read are left out. If that leaves none, the result is still a record, with
  // an empty list, and not null.
  for (const JsonObject& json : news.AsObjects())
    if (const auto item = NewsItem::ParseNewsItem(json)) info.items.push_back(item);
  return std::make_shared<INewsInfo>(std::move(info));
}

void GetNewsCommand::GetNews(std::function<void(NewsInfo::Link)> onSuccess,
                             std::function<void(const std::string& error)> onError) {
  // The success handler needs onError as well as the failure handler, so it is copied here and not
  // moved.
  _serverConnection.Call("news.get", JsonObject(), CommandReply::Success(NewsInfo::Read, onSuccess, onError),
                         CommandReply::Failure(onError));
}

void GameUpdateCommand::GetGameUpdate(std::function<void(NewsItem::Link)> onSuccess,
                                      std::function<void(const std::string& error)> onError) {
  const auto read = [](const JsonObject& data) { return NewsItem::ParseNewsItem(data.GetObject("update")); };
  CommandReply::Ask(_serverConnection, "news.update", {}, read, std::move(onSuccess), std::move(onError));
}

}  // namespace app
