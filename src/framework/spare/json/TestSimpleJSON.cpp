/*
 * Parses sample texts, checks their values, then writes them out and checks again. OnStart()
 * supplies each sample with its check, and Verify() runs that check on three values: the parsed
 * original and its compact and formatted copies. A loss in writing thus shows up as well as one in
 * reading.
 */
#include "TestSimpleJSON.h"

#include "engine/TypeInfo.h"
#include "framework/json/Json.h"
#include "framework/log/DebugUtils.h"

namespace framework {

REGISTER(TestSimpleJSON)

static void Verify(std::string_view text, void (*check)(const Json& value)) {
  const auto value = Json::Parse(text);
  DebugUtils::Assert(value.has_value());
  check(*value);
  for (const bool formatted : {false, true}) {
    const auto again = Json::Parse(value->ToString(formatted));
    DebugUtils::Assert(again.has_value());
    check(*again);
  }
}

void TestSimpleJSON::OnStart() {
  DebugUtils::Log("============ Test SimpleJSON ===============");
  Verify(R"(["str1","str2",{},[],2])", [](const Json& value) {
    // The count of 5 shows that the empty object and the empty array were kept as items.
    const JsonArray array = value.AsArray();
    DebugUtils::Assert(array.Count() == 5 && array.GetString(1) == "str2" && array.GetInt(4) == 2);
  });
  Verify("[512]", [](const Json& value) { DebugUtils::Assert(value.AsArray().GetInt(0) == 512); });
  Verify(R"({"k":"str3"})",
         [](const Json& value) { DebugUtils::Assert(value.AsObject().GetString("k") == "str3"); });
  Verify(R"({"a":"1","b":"2","c":{"d":3},"e":[{"f":4},5,6]})", [](const Json& value) {
    const JsonObject object = value.AsObject();
    // Here "2" is a text and 3 a number, read at different depths.
    DebugUtils::Assert(object.GetString("b") == "2" && object.GetObject("c").GetInt("d") == 3);
    DebugUtils::Assert(object.GetArray("e").GetObject(0).GetInt("f") == 4 &&
                       object.GetArray("e").GetInt(2) == 6);
  });
  DebugUtils::Log("========= All tests passed successful ==========");
}

}  // namespace framework
