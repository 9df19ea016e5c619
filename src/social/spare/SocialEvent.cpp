/*
 * Asks the server for a post to publish and for the event of the player's network. A reader turns
 * the JSON of a reply into a typed value before the caller's callback gets it.
 */
#include "SocialEvent.h"

namespace social {

using app::CommandReply::Ask;
using framework::JsonObject;

void GetSocialPost(app::IServerConnection& connection, const std::string& slot,
                   std::function<void(std::optional<SocialPostsInfo>)> onSuccess,
                   app::CommandReply::OnError onError) {
  const auto read = [](const JsonObject& data) -> std::optional<SocialPostsInfo> {
    const framework::JsonArray posts = data.GetArray("posts", {});
    // No posts is a success with nothing in it, not an error.
    if (posts.Count() == 0) return {};
    return posts.GetObject(0).ToObject<SocialPostsInfo>();
  };
  Ask(connection, "social.posts", {{"slot", slot}, {"type", "new_slot"}}, read, std::move(onSuccess),
      std::move(onError));
}

void SocialEventConfig::OnRead(const JsonObject& reply) {
  // Without an event the name stays as it was, empty in a fresh config.
  if (const JsonObject event = reply.GetObject("event")) currentEvent = event.GetString("name");
}

void SocialEventPresenter::GetConfigApi(OnConfig onSuccess, OnFailure onError) {
  Ask(_connection, "eventSocial.get", {{"social_net", _networks->DefaultNetworkStringName()}},
      app::CommandReply::Read<SocialEventConfig>, std::move(onSuccess), std::move(onError));
}

}  // namespace social
