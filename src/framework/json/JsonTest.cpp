/*
 * Checks reading, writing and changing JSON, and the copying of described records in both
 * directions. Many tests put a text in and compare the text written from it, so reader and writer
 * are checked together. The fixture holds a TestWorld, and some tests look into the log after an
 * error. The records further down serve the last two tests: one copies them out and back, the
 * other reads loosely typed replies into them.
 */
#include <gtest/gtest.h>

#include "Json.h"
#include "JsonText.h"
#include "engine/TestWorld.h"
#include "framework/log/Log.h"
#include "framework/values/DateTime.h"
#include "framework/values/Errors.h"
#include "framework/values/StringConverter.h"

namespace framework {

struct JsonTest : testing::Test {
  engine::TestWorld world;
  JsonTest() { world.log.output = nullptr; }
};

TEST_F(JsonTest, ReadsAndWrites) {
  std::string wide = "[0";
  // Adds 600 empty containers side by side, far more than the 200 levels allowed in depth, so the
  // case fails if closed containers keep counting.
  for (int i = 0; i < 300; ++i) wide += ",{},[]";
  wide += "]";
  // What is read, and how it is written again; nothing when it must be refused.
  const std::pair<std::string, std::string> cases[] = {
      {R"({"b":1,"a":[true,false,null,"x"],"c":{}})", R"({"b":1,"a":[true,false,null,"x"],"c":{}})"},
      {R"({"a":1,"b":2,"a":3})", R"({"a":3,"b":2})"},
      {"[ 5.0, 5, 2.5, -0.1, 1e3, 0.00001 ]", "[5,5,2.5,-0.1,1000,0.00001]"},
      {"[9223372036854775807,-9223372036854775808]", "[9223372036854775807,-9223372036854775808]"},
      {"[9223372036854775808,1e+21]", "[9.223372036854776e+18,1e+21]"},
      {R"(["\u0041\n\/\"\\", "é😀"])", R"(["A\n/\"\\","\u00e9\ud83d\ude00"])"},
      {R"(["\ud83d", "\ude00x", "\\ud83d", "\ud83d\ude00", "\ud83d\ud83d\ude00"])",
       R"(["\ufffd","\ufffdx","\\ud83d","\ud83d\ude00","\ufffd\ud83d\ude00"])"},
      {"\"\xff\"", R"("\ufffd")"},
      {"", ""},
      {"{\"a\":1", ""},
      {"[1] x", ""},
      {"{a:1}", ""},
      {R"(["\ud83d)", ""},
      {R"("\")", ""},
      {std::string(100'000, '['), ""},
      {wide, wide},
  };
  for (const auto& [text, expected] : cases) {
    const auto value = Json::Parse(text);
    // A refused text gives no value and counts as empty here. An empty JSON text would be written
    // with its two quotes, so the two can't be confused.
    EXPECT_EQ(value ? value->ToString() : "", expected) << text.substr(0, 100);
  }
}

TEST_F(JsonTest, GettersTellKindsApart) {
  const JsonObject object(R"({"whole":5,"real":5.0,"half":2.5,"digits":" 12","yes":"yes","No":"No",
      "true":true,"null":null,"big":3000000000,"time":"2026-01-31T23:59:58","no time":"","list":[1,"2"],
      "lists":[[1]],"empty":[]})");

  EXPECT_EQ(object.GetInt64("whole"), 5);
  EXPECT_EQ(object.GetInt64("null", 7), 7);
  EXPECT_EQ(object.GetInt64OrNull("absent"), std::nullopt);
  EXPECT_EQ(object.GetInt64("real"), 5);
  EXPECT_EQ(object.GetInt64("digits"), 12);
  EXPECT_THROW(object.GetInt64("half"), CastError);
  EXPECT_TRUE(Log::GetBuffer(true).starts_with("InvalidCast in object:\n{\"whole\":5,"));

  EXPECT_EQ(object.GetInt("real"), 5);
  EXPECT_EQ(object.GetInt("digits"), 12);
  // The same 2.5 gives a CastError from GetInt64 and a FormatError here, so the two getters can't
  // be exchanged freely.
  EXPECT_THROW(object.GetInt("half"), FormatError);
  EXPECT_THROW(object.GetInt("true"), FormatError);
  // 3000000000 is above 2147483647, the largest 32-bit int.
  EXPECT_THROW(object.GetInt("big"), OverflowError);

  EXPECT_EQ(object.GetDouble("big"), 3e9);
  EXPECT_EQ(object.GetFloat("big"), 3e9f);
  EXPECT_EQ(object.GetDouble("digits"), 12);
  EXPECT_THROW(object.GetDouble("yes"), FormatError);

  EXPECT_TRUE(object.GetBoolean("whole"));
  EXPECT_TRUE(object.GetBoolean("yes"));
  // "yes" is true, while "No" throws rather than reading as false.
  EXPECT_THROW(object.GetBoolean("No"), CastError);
  EXPECT_THROW(object.GetBoolean("big"), OverflowError);

  EXPECT_EQ(object.GetString("real"), "5");
  EXPECT_EQ(object.GetString("true"), "True");
  EXPECT_EQ(object.GetString("list"), "[1,\"2\"]");
  EXPECT_EQ(StringConverter::ToString(object.GetDateTime("time", {})), "2026-01-31T23:59:58");
  EXPECT_EQ(object.GetDateTime("no time", {}), DateTime());

  EXPECT_EQ(object.GetIntArray("list"), (std::vector{1, 2}));
  EXPECT_EQ(object.GetStringArray("list"), (std::vector<std::string>{"1", "2"}));
  // An empty array is an answer and wins over the default {3}; null is none, and the default is
  // used.
  EXPECT_EQ(object.GetIntArray("empty", {3}), std::vector<int>());
  EXPECT_EQ(object.GetIntArray("null", {3}), std::vector{3});
  EXPECT_THROW(object.GetIntArray("whole"), CastError);
  EXPECT_THROW(object.GetStringArray("lists"), CastError);
  EXPECT_THROW(object.GetBoolArray("list"), FormatError);
  EXPECT_THROW(object.GetArray("list").GetArray(0), CastError);
  EXPECT_TRUE(Log::GetBuffer(true).contains("Index: 0\n[\n\t1,\n\t\"2\"\n]\n"));

  EXPECT_FALSE(object.GetObject("absent"));
  EXPECT_THROW(object.GetObject("list"), CastError);
  // An absent object can be tested like a pointer, but a getter on it throws another error than a
  // value of the wrong kind does.
  EXPECT_THROW(object.GetObject("absent").GetInt("x"), InvalidOperationError);
  // Valid JSON of the wrong kind and text that can't be read are told apart by the error.
  EXPECT_THROW(JsonObject("[1]"), CastError);
  EXPECT_THROW(JsonObject("{"), ArgumentNullError);
}

TEST_F(JsonTest, ViewsShareTheirMembers) {
  JsonObject parent(R"({"child":{"coins":1},"list":[{"id":1},{"id":2}]})");
  parent.GetObject("child").SetInt64("coins", 2);
  parent.GetArray("list").RemoveAt(0);
  // After RemoveAt the list has one item, {"id":2}. The walk visits it but not the object added
  // meanwhile, which would otherwise get an id too and add yet another.
  for (JsonObject item : parent.GetArray("list").AsObjects()) {
    item.SetString("id", "two");
    parent.GetArray("list").Add(JsonObject());  // waits for the next walk
  }
  EXPECT_EQ(parent.ToString(), R"({"child":{"coins":2},"list":[{"id":"two"},{}]})");

  parent.Remove("list");
  // Now the object contains itself, and writing it has no natural end, so an error is expected.
  // The member is removed afterwards to undo the cycle.
  parent.SetObject("self", parent);
  EXPECT_THROW(parent.ToString(), InvalidOperationError);
  parent.Remove("self");
}

TEST_F(JsonTest, ManyMembersAreFoundAsFewAre) {
  JsonObject object;
  for (int i = 0; i < 100; ++i) object.SetInt64("key" + std::to_string(i), i);
  // Takes out the 50 even keys, 0 to 98. The 50 left are still above the limit of 32 for plain
  // searching, and key51 moves from position 51 to 25, so an index kept from before would give a
  // wrong member.
  for (int i = 0; i < 99; i += 2) object.Remove("key" + std::to_string(i));
  object.SetInt64("key99", -99);
  object.SetInt64("key0", 0);
  // key99 was there and is replaced, key0 is new again: 50 + 1.
  EXPECT_EQ(object.Count(), 51);
  EXPECT_EQ(object.GetInt64("key51"), 51);
  EXPECT_EQ(object.GetInt64("key99"), -99);
  EXPECT_FALSE(object.Contains("key50"));
  EXPECT_EQ(JsonObject(object.ToString()), object);
}

TEST_F(JsonTest, IsIndentedForPeople) {
  // The key holds a quote and a brace, which must not be taken for structure when the lines are
  // broken.
  EXPECT_EQ(JsonObject(R"({"a":[1,2],"b\"{":"\\"})").ToReadableString(),
            "{\n\t\"a\": [\n\t\t1,\n\t\t2\n\t],\n\t\"b\\\"{\": \"\\\\\"\n}");
}

TEST_F(JsonTest, LogsKeepSecrets) {
  const JsonObject reply(
      R"({"uid":"7","token":"abc","tokens":5,"list":[{"purchaseToken":"x","receiptId":"y"}]})");
  EXPECT_EQ(WriteJsonForLog(reply),
            R"({"uid":"7","token":"...","tokens":5,"list":[{"purchaseToken":"...","receiptId":"..."}]})");
  EXPECT_EQ(
      HideSecrets(
          R"(Token::Read() /?sid=a.b&uid=7 {"sign":"a\/b","email":"y","device_notify":"z"} \"token\":\"a\\/b\", Password: z)"),
      R"(Token::Read() /?sid=...&uid=7 {"sign":"...","email":"...","device_notify":"..."} \"token\":\"...\", Password: ...)");
  // A hidden value ends at its own closing quote, not at an escaped one within it, and an empty
  // value stays empty.
  EXPECT_EQ(
      HideSecrets(R"({"receipt":"{\"order\":\"7\"}","token":"","x":"y"} \"token\":\"{\\\"a\\\":1}\" z)"),
      R"({"receipt":"...","token":"","x":"y"} \"token\":\"...\" z)");
  for (const auto text : {"", "=", "token", "token=", "sid: \"", "a=b: c"})
    EXPECT_EQ(HideSecrets(text), text);
}

enum class Mode { Normal, SpinBig };
DESCRIBE_ENUM(Mode, Normal, SpinBig)

struct Line {
  int32_t index = 0;
  float factor = 0;
  DESCRIBE(Line, (), index, factor)
};
struct SpinArgs {
  std::string slot;
  int64_t bet = 0;
  Mode mode = Mode::Normal;
  std::vector<Line> lines;
  std::map<std::string, bool> flags;
  std::optional<std::string> quest, choice;
  JsonObject extra;
  DESCRIBE(SpinArgs, (), slot, bet, mode, lines, flags, quest, choice, extra)
};

TEST_F(JsonTest, RecordsGoInAndComeBack) {
  // The bet needs more than 32 bits. One optional holds an empty text and the other nothing, which
  // must come out as "" and null.
  const SpinArgs args{"pirates", 1'000'000'000'000, Mode::SpinBig, {{1, 0.1f}}, {{"auto", true}}, "",
                      {},        {{"x", 1}}};
  const std::string text =
      R"({"slot":"pirates","bet":1000000000000,"mode":"SpinBig","lines":[{"index":1,"factor":0.1}],)"
      R"("flags":{"auto":true},"quest":"","choice":null,"extra":{"x":1}})";
  EXPECT_EQ(JsonObject::FromObject(args).ToString(), text);
  EXPECT_EQ((JsonObject{{"args", args}, {"ids", std::vector{1, 2}}}).ToString(),
            "{\"args\":" + text + ",\"ids\":[1,2]}");
  EXPECT_EQ(JsonObject::FromObject(JsonObject(text).ToObject<SpinArgs>()).ToString(), text);
  EXPECT_EQ((JsonObject{{"mode", "spin_big"}}).GetEnum<Mode>("mode"), Mode::SpinBig);
  EXPECT_EQ((JsonObject{{"mode", "fast"}}).GetEnum("mode", Mode::SpinBig), Mode::SpinBig);
  EXPECT_THROW((JsonObject{{"bet", "much"}}).ToObject<SpinArgs>(), CastError);
}

// A prize as a server may tell of it.
struct Prize {
  // The defaults differ from what a plain empty value would be, so the test can see that null left
  // them alone.
  int64_t coins = 5;
  Mode mode = Mode::SpinBig;
  std::vector<int> reels{7};
  std::optional<Line> best;
  DateTime until;
  float share = 0;
  // share is not in DESCRIBE, so it is set from the reply here: percent 50 gives 0.5.
  void OnRead(const JsonObject& reply) { share = reply.GetFloat("percent") / 100; }
  DESCRIBE(Prize, (), (coins, rewardInCoins), mode, reels, best, until)
};
struct Prizes {
  std::vector<Prize> list;
  std::string title = "Prizes";
  DESCRIBE(Prizes, (), list, title)
};

TEST_F(JsonTest, RecordsAreReadAsGenerouslyAsSingleMembers) {
  const auto prizes = JsonObject(R"({"title":7,"list":[
      {"rewardInCoins":"12","mode":"normal","reels":[1,"2"],"best":{"index":3},"until":"2026-01-31T23:59:58",
       "percent":50},
      {"rewardInCoins":null,"mode":"fast","reels":null,"best":null,"until":""}]})")
                          .ToObject<Prizes>();
  EXPECT_EQ(prizes.title, "7");
  const Prize& full = prizes.list.at(0);
  EXPECT_EQ(full.coins, 12);
  EXPECT_EQ(full.mode, Mode::Normal);
  EXPECT_EQ(full.reels, (std::vector{1, 2}));
  EXPECT_EQ(full.best->index, 3);
  EXPECT_EQ(StringConverter::ToString(full.until), "2026-01-31T23:59:58");
  EXPECT_EQ(full.share, 0.5f) << "the rule of a record inside a list";
  const Prize& missing = prizes.list.at(1);
  // Null and the unknown name "fast" have left 5, SpinBig and {7} in place.
  EXPECT_EQ(missing.coins, 5);
  EXPECT_EQ(missing.mode, Mode::SpinBig);
  EXPECT_EQ(missing.reels, std::vector{7});
  EXPECT_FALSE(missing.best);
  EXPECT_EQ(missing.until, DateTime());

  // In turn a word for a number, a fraction for an integer, 3000000000 for an int32_t, and an
  // object for a list.
  for (const auto* reply : {R"({"list":[{"rewardInCoins":"much"}]})", R"({"list":[{"rewardInCoins":2.5}]})",
                            R"({"list":[{"best":{"index":3000000000}}]})", R"({"list":{}})"})
    EXPECT_THROW(JsonObject(reply).ToObject<Prizes>(), Error) << reply;
}

}  // namespace framework
