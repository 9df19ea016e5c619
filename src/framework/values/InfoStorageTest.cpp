/*
 * Pins down the exact keys that records and maps take in an InfoStorage, how views of one map
 * affect each other, and which error each refusal throws. Two shorter tests cover copies of a
 * Parcel and the reading of JSON values as another type. Each test builds its own data and depends
 * on no other.
 */
#include <gtest/gtest.h>

#include "InfoStorage.h"
#include "Parcel.h"
#include "framework/spare/values/DictionaryStringObjectExtensions.h"

namespace framework {
namespace {

using Data = InfoStorage::Data;

// Its members start at the values that Restore falls back to, so leaving out a default loses
// nothing.
struct Reminder : IInfo {
  int64_t at = 0;
  std::string text;
  void Store(InfoStorage& storage) const override {
    InfoStorageExtension::SetNotDefaultValue(storage, "at", at);
    InfoStorageExtension::SetNotDefaultValue(storage, "text", text);
  }
  void Restore(const InfoStorage& storage) override {
    at = storage.GetInt64("at");
    text = storage.GetString("text");
  }
};

TEST(InfoStorageTest, RecordsStandInAFlatMap) {
  Data data;
  InfoStorage root(&data);
  // Each record leaves one member at its default, which the expected map then lacks.
  Reminder wheel, bonus;
  wheel.at = 1234567890123;
  bonus.text = "Come back";
  InfoStorageExtension::Store(std::vector{wheel, bonus}, "list", root);
  // An empty list still writes its marker but no Count, so it restores as empty, where a list
  // never stored is an error.
  InfoStorageExtension::Store(std::vector<Reminder>(), "none", root);
  EXPECT_EQ(data, (Data{{"list", "True"},
                        {"list.Count", "2"},
                        {"list.0", "True"},
                        {"list.0.at", "1234567890123"},
                        {"list.1", "True"},
                        {"list.1.text", "Come back"},
                        {"none", "True"}}));
  // Keys come in the order of the map; "0" is the marker of the first record and "0.at" a value in
  // it.
  EXPECT_EQ(root.GetChild("list", true)->GetKeys(),
            (std::vector<std::string>{"0", "0.at", "1", "1.text", "Count"}));

  std::vector<Reminder> restored;
  // The const map selects the constructor for views that can only be read.
  InfoStorageExtension::Restore(restored, "list", InfoStorage(&std::as_const(data)));
  ASSERT_EQ(restored.size(), 2u);
  EXPECT_EQ(restored[0].at, wheel.at);
  EXPECT_EQ(restored[1].text, bonus.text);
  EXPECT_THROW(InfoStorageExtension::Restore(restored, "never", root), ArgumentError);

  data["list.0.at"] = "1.234568E+12";
  EXPECT_EQ(root.GetChild("list")->GetChild("0")->GetInt64("at"), 1234568000000) << "as older files have it";
  // One more than the largest int64_t: it fails as an integer, then as the double 2^63 at the
  // excluded upper bound.
  data["list.0.at"] = "9223372036854775808";
  EXPECT_THROW(root.GetChild("list")->GetChild("0")->GetInt64("at"), OverflowError);

  const Data settings{{"sound", "off"}};
  // "music" has to disappear, as Restore replaces the content of the map.
  Data read{{"music", "off"}};
  InfoStorageExtension::Store(settings, "settings", root);
  InfoStorageExtension::Restore(read, "settings", root);
  EXPECT_EQ(read, settings);
}

TEST(InfoStorageTest, ViewsShareTheirMap) {
  Data data;
  InfoStorage root(&data);
  InfoStorage child = root.CreateChild("a");
  child.SetValue("x", 1.5f);
  // The second CreateChild finds the marker and returns a view of the same node, so child sees the
  // new value.
  root.CreateChild("a").SetValue("when", TimeSpan(std::chrono::minutes(5)));
  EXPECT_EQ(child.GetTimeSpan("when"), std::chrono::minutes(5));
  EXPECT_EQ(child.GetFloat("x"), 1.5f);

  std::optional<std::string> text = "";
  InfoStorageExtension::SetNotDefaultValue(child, "text", text);
  EXPECT_EQ(child.GetString("text", "none"), "") << "an empty text is one";
  text.reset();
  // The empty optional equals the default, so nothing is written and the earlier text stays until
  // SetValue removes it.
  InfoStorageExtension::SetNotDefaultValue(child, "text", text);
  EXPECT_TRUE(child.Contains("text"));
  child.SetValue("text", text);
  EXPECT_FALSE(child.Contains("text"));

  // Plain values where a marker would stand: "5" is no flag at all, "False" is a flag that denies
  // the child.
  data["number"] = "5";
  data["no"] = "False";
  EXPECT_THROW(root.CreateChild("number"), FormatError);
  EXPECT_THROW(root.CreateChild("no"), InvalidOperationError);
  EXPECT_THROW(root.GetChild("a", true)->SetValue("x", 2), InvalidOperationError);
  EXPECT_THROW(InfoStorage(&std::as_const(data)).Remove("a"), InvalidOperationError);
  EXPECT_THROW(root.GetString(""), ArgumentNullError);
  // A null map is refused for writing but reads as empty.
  EXPECT_THROW(InfoStorage(static_cast<Data*>(nullptr)), ArgumentError);
  EXPECT_EQ(InfoStorage(static_cast<const Data*>(nullptr)).GetInt32("x", 7), 7);
}

TEST(ParcelTest, ACopySharesNothing) {
  Parcel parcel;
  parcel.PutInteger("level", 5);
  parcel.bundles["user"].PutString("id", "1");
  Parcel copy = parcel.Clone();
  copy.bundles["user"].PutString("id", "2");
  EXPECT_EQ(parcel.bundles["user"].GetString("id"), "1");
  // "level" stands among the integers, where GetString doesn't look.
  EXPECT_EQ(parcel.GetString("level", "none"), "none");
  EXPECT_THROW(parcel.AddInteger("level", 6), ArgumentError);
}

TEST(DictionaryStringObjectExtensionsTest, ReadWhateverKindWasSent) {
  using namespace DictionaryStringObjectExtensions;
  // The number is above 2147483647: it survives as a text but overflows as a 32-bit integer.
  const JsonObject map(R"({"text":"12","number":3000000000,"real":2.5,"yes":true,"list":[]})");
  EXPECT_EQ(GetLongValue(map, "text"), 12);
  EXPECT_EQ(GetLongValue(map, "real"), 2);
  EXPECT_EQ(GetStringValue(map, "number"), "3000000000");
  EXPECT_EQ(GetStringValue(map, "yes"), "True");
  EXPECT_EQ(GetLongValue(map, "list", -1), -1);
  EXPECT_THROW(GetIntValue(map, "number"), OverflowError);
}

}  // namespace
}  // namespace framework
