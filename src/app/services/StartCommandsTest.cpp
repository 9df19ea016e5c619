/*
 * Feeds hand-written replies to three commands and checks what their callbacks receive. Each test
 * sends a command over a fake connection that records the call, answers it with raw JSON, then
 * looks at the kept result or at the arguments sent. The cases are mostly the odd ones: unknown
 * entries, empty lists, error replies and values of the wrong type.
 */
#include <gmock/gmock.h>

#include "SystemConfiguration.h"
#include "app/connection/CommandsTest.h"
#include "app/features/DeepLinkTrack.h"
#include "app/features/NewsCommands.h"
#include "framework/values/Errors.h"

namespace app {
namespace {

struct StartCommandsTest : CommandsTest {};

TEST_F(StartCommandsTest, NewsOfUnknownKindsAreLeftOut) {
  GetNewsCommand command(connection);
  NewsInfo::Link news;
  command.GetNews(Keep(news), nullptr);
  connection.Answer(R"({"showWindow": false, "news": [{"action": "news", "text": "New slot"},
                        {"action": "party"}, {"action": "force_update", "image": "up.png"}]})");
  // Three entries come in and two remain: "party" is dropped without spoiling the reply, and the
  // others keep their order.
  ASSERT_EQ(news->items.size(), 2u);
  EXPECT_FALSE(news->canAutoShowWindow);
  EXPECT_EQ(news->items[0]->text, "New slot");
  // The reply says nothing of closing, so the flag follows from the kind: true for plain news,
  // false for a forced update.
  EXPECT_TRUE(news->items[0]->closeWindowOnButton);
  EXPECT_EQ(news->items[1]->type, NewsItemType::ForceUpdate);
  EXPECT_FALSE(news->items[1]->closeWindowOnButton);

  command.GetNews(Keep(news), nullptr);
  connection.Answer(R"({"news": []})");
  // An empty list gives null, not an object without items.
  EXPECT_EQ(news, nullptr);
}

TEST_F(StartCommandsTest, ALinkNamesItsPromo) {
  using Token = std::optional<std::string>;
  // The token is the path without its outer slashes and with percent codes decoded.
  EXPECT_EQ(DeepLinkTrack::TokenOf("velmoraslots://promo/spring%20sale/"), Token("spring sale"));
  EXPECT_EQ(DeepLinkTrack::TokenOf("https://example.org/a/b?c=d"), Token("a/b"));
  // A link without a path has an empty token, while an empty address has none. The latter is sent
  // as null below.
  EXPECT_EQ(DeepLinkTrack::TokenOf("velmoraslots://promo"), Token(""));
  EXPECT_EQ(DeepLinkTrack::TokenOf(""), Token());

  DeepLinkTrack command(connection);
  EXPECT_THROW(command.Track("no link", nullptr, nullptr), framework::FormatError);
  EXPECT_TRUE(connection.calls.empty());

  Bonus::Link bonus;
  command.Track("velmoraslots://promo/x", Keep(bonus), nullptr);
  EXPECT_EQ(ArgsAsText(), R"({"token":"x","url":"velmoraslots://promo/x","v2":true})");
  connection.Answer(R"({"error": "Used already"})");
  // An error inside the reply still arrives through the success callback, as a bonus that carries
  // the text.
  EXPECT_EQ(bonus->error, "Used already");
  command.Track("", Keep(bonus), nullptr);
  EXPECT_EQ(ArgsAsText(), R"({"token":null,"url":"","v2":true})");
  connection.Answer("{}");
  EXPECT_EQ(bonus, nullptr);
}

TEST_F(StartCommandsTest, ValuesThatCannotBeReadAreAsGoodAsMissing) {
  SystemConfiguration command(connection, "3.1");
  std::shared_ptr<ISystemConfigurationInfo> info;
  command.GetSystemConfiguration(Keep(info), nullptr);
  EXPECT_EQ(connection.calls.back().args.GetString("version"), "3.1");
  connection.Answer(R"({"cache.size": "big", "webrequest.timeout": 20, "assets.url": null})");
  EXPECT_EQ(info->GetInt64("cache.size", 512), 512);
  EXPECT_EQ(info->GetInt32("webrequest.timeout", 10), 20);
  EXPECT_EQ(info->GetString("assets.url", "here"), "here");
  EXPECT_TRUE(info->GetBool("cache.compressionEnabled", true));
  world.TakeErrors();
}

}  // namespace
}  // namespace app
