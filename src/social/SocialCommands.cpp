#include "SocialCommands.h"

#include "app/connection/AskServer.h"

namespace social {

using namespace app;
using engine::Task;
using framework::JsonObject;

SocialStatus SocialStatus::Read(const JsonObject& reply) {
  const std::string status = reply.GetString("status");
  const JsonObject info = reply.GetObject("info");
  const bool isBound = status == "bound_to_other_user";
  SocialStatus result{.hasOtherSocialAccount = status == "has_other_social_account"};
  if ((isBound || status == "exists") && info) result.boundToOtherUser = info.ToObject<SlotUserProfile>();
  if (isBound && !info) throw framework::FormatError("The server doesn't tell whose account it is");
  return result;
}

static bool Done(const JsonObject&) { return true; }

Task<SocialStatus> SocialCommands::GetStatus(UserSocialCredentials credentials) {
  return AskServer("social.status",
                   {{"social_net", ToStringName(credentials.socialNetwork)},
                    {"social_id", credentials.userId},
                    {"social_token", credentials.accessToken}},
                   SocialStatus::Read);
}

Task<int64_t> SocialCommands::Login(UserSocialCredentials credentials, SNUserData user) {
  return AskServer<int64_t>(Change("social.login"),
                            {{"social_net", ToStringName(credentials.socialNetwork)},
                             {"social_id", credentials.userId},
                             {"social_token", credentials.accessToken},
                             {"name_first", user.firstName},
                             {"name_last", user.lastName},
                             {"avatar", user.photoURL},
                             {"email", user.email}},
                            [](const JsonObject& reply) { return reply.GetInt64("reward"); });
}

Task<bool> SocialCommands::Logout(SocialNetworkNames network) {
  return AskServer("social.logout", {{"social_net", ToStringName(network)}}, Done);
}
Task<bool> SocialCommands::UpdateFriends(std::string network, std::vector<std::string> ids) {
  return AskServer("friends.update", {{"social_net", network}, {"social_ids", ids}}, Done);
}
Task<bool> SocialCommands::Remind() {
  return AskServer(
      "social.reminder", {}, +[](const JsonObject& reply) {
        return reply.GetBoolean("reminder") && reply.GetBoolean("showWindow", true);
      });
}

}  // namespace social
