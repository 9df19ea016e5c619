/*
 * Feeds canned replies to the social requests and checks that missing parts count as absence, not
 * as failure. A request has to come before the Answer that serves it.
 */
#include <gtest/gtest.h>

#include "SocialEvent.h"
#include "app/connection/TestConnection.h"
#include "engine/TestWorld.h"

namespace social {
namespace {

struct Networks : app::ISocialNetworkManager {
  app::SocialNetworkNames DefaultNetworkName() const override { return app::SocialNetworkNames::VK; }
  bool IsLoggedInTo(app::SocialNetworkNames) const override { return false; }
};

TEST(SocialEventTest, PostsAndEventsMayBeAbsent) {
  engine::TestWorld world;
  app::TestConnection connection;
  Networks networks;
  SocialEventPresenter events(connection, &networks);
  EXPECT_FALSE(events.IsEventActive(""));
  // The second reply has no event, so it must also end the "fair" that the first one began.
  for (const auto& [reply, isActive] : {std::pair(R"({"event": {"name": "fair"}})", true), {"{}", false}}) {
    events.RequestConfig();
    connection.Answer(reply);
    EXPECT_EQ(events.IsEventActive("fair"), isActive);
  }
  std::string captions;
  for (const char* reply : {R"({"posts": [{"title": "New!"}, {"title": "Old"}]})", R"({"posts": []})", "{}"}) {
    GetSocialPost(
        connection, "Aqua", [&](const auto& post) { captions += post ? post->caption : "-"; }, nullptr);
    connection.Answer(reply);
  }
  // "New!" is the first of two posts; the empty and the missing list add a dash each.
  EXPECT_EQ(captions, "New!--");
}

}  // namespace
}  // namespace social
