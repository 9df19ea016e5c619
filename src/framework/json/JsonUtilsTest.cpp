/*
 * Checks the helpers that build, merge and convert JSON arrays and objects, and runs a component
 * that tests itself and tells the outcome in the log. The fixture gathers the log's lines in
 * `written`, where the last test looks for that outcome.
 */
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "framework/spare/json/JsonArrayExtension.h"
#include "framework/spare/json/JsonUtils.h"
#include "framework/spare/json/TestSimpleJSON.h"

namespace framework {

struct JsonUtilsTest : testing::Test {
  engine::TestWorld world;
  std::string written;
  // Declared last, so that it is destroyed first: its callback appends to `written`, and it is
  // connected to the world's log.
  engine::Connection connection =
      world.log.Written.Connect([this](const engine::Log::Line& line) { written += line.message + "\n"; });
  JsonUtilsTest() { world.log.output = nullptr; }
};

TEST_F(JsonUtilsTest, TextsBecomeAnArray) {
  EXPECT_EQ(JsonUtils::MakeJsonArray({"a", "b"}, true, true), "[\n\t\"a\", \n\t\"b\"\n]");
  EXPECT_EQ(JsonUtils::MakeJsonArray({"a\"b"}, true), R"(["a\"b"])");
  // Without quoting, texts go in as they are, so "{}" becomes an object.
  EXPECT_EQ(JsonUtils::MakeJsonArray({"1", "{}"}, false), "[1, {}]");
  EXPECT_EQ(JsonUtils::ToIntArray(JsonArray{1, "2"}), (std::vector{1, 2}));
}

TEST_F(JsonUtilsTest, ObjectsAreMerged) {
  JsonObject target{{"a", 1}, {"b", 2}};
  JsonUtils::MergeObjectIn(target, {{"b", 3}, {"c", 4}});
  EXPECT_EQ(target.ToString(), R"({"a":1,"b":3,"c":4})");
  EXPECT_EQ(JsonUtils::ToVector3(JsonUtils::ToJson({1.5f, -2, 0})), engine::Vector3(1.5f, -2, 0));
}

TEST_F(JsonUtilsTest, ItemsAreConvertedWhenReached) {
  int sum = 0;
  for (const int64_t number : JsonArrayExtension::Cast<int64_t>({1, 2, 3})) sum += int(number);
  EXPECT_EQ(sum, 6);
  // Making the range with a wrong item doesn't throw; reading that item does.
  const auto mixed = JsonArrayExtension::Cast<int64_t>({1, "2"});
  EXPECT_EQ(*mixed.begin(), 1);
  EXPECT_THROW(*std::next(mixed.begin()), CastError);
}

TEST_F(JsonUtilsTest, ChecksItselfOnTheDevice) {
  world.scenes.Active().AddChild("test").Add<TestSimpleJSON>();
  world.Step(0.1);
  EXPECT_TRUE(written.ends_with("All tests passed successful ==========\n")) << written;
}

}  // namespace framework
