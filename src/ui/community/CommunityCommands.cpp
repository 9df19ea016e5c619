/*
 * Sends the community's commands to the server and hands the outcome to callbacks. GetNews and
 * GetConfiguration have the reply read into an object, while TrackNews and Join only learn whether
 * the command went well. Each call passes its callbacks on and keeps no state here.
 */
#include "CommunityCommands.h"

#include "app/services/ISlotGameInterface.h"
#include "framework/texts/Locale.h"

namespace ui {

using app::CommandReply::Ask;
using app::CommandReply::Read;
using app::CommandReply::Tell;

static const app::SharedCommands<CommunityCommands> communityCommands(app::MakeCommands<CommunityCommands>);

// The description of SocialNews covers only the level, so the nested object is turned into an item
// here. Without that object news stays null, which CommunityNewsController checks before it shows
// anything.
void SocialNews::OnRead(const framework::JsonObject& reply) {
  const framework::JsonObject data = reply.GetObject("news");
  if (!data) return;
  SocialNewsItem item;
  item.pictureURL = data.GetString("image");
  item.text = data.GetString("description");
  item.type = app::NewsItemType::News;
  // The reply brings only the picture, the text and the link; the button's words come from the
  // player's language.
  item.buttonText = framework::Locale::GetText("GoToFanPage");
  item.showButton = true;
  item.gotoURL = data.GetString("link");
  news = std::make_shared<const SocialNewsItem>(std::move(item));
}

void CommunityCommands::GetNews(const std::string& network, OnNews onSuccess, OnError onError) {
  Ask(_connection, "communityNews.get", {{"network", network}}, Read<SocialNews>, std::move(onSuccess),
      std::move(onError));
}
void CommunityCommands::TrackNews(const std::string& network, std::function<void()> onSuccess,
                                  OnError onError) {
  Tell(_connection, "communityNews.track", {{"network", network}}, std::move(onSuccess), std::move(onError));
}
void CommunityCommands::GetConfiguration(OnConfiguration onSuccess, OnError onError) {
  Ask(_connection, "community.configuration", {}, Read<CommunityConfiguration>, std::move(onSuccess),
      std::move(onError));
}
void CommunityCommands::Join(std::function<void()> onSuccess, OnError onError) {
  Tell(_connection, app::Change("community.join"), {}, std::move(onSuccess), std::move(onError));
}

}  // namespace ui
