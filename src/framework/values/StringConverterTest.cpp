/*
 * Pins down the exact texts that the converters write, and which ones they read or refuse. Times
 * and identifiers run there and back, so that writer and reader keep to one form. The kinds of
 * failure are told apart: unreadable text, a number too large, and a wrong count or unknown name.
 */
#include "StringConverter.h"
#include "engine/TestWorld.h"
#include "engine/platform/LocalTime.h"

namespace framework::StringConverter {
namespace {

enum class Fruit { None, Apple = 1, Pear = 2, Plum = 4 };
DESCRIBE_ENUM(Fruit, None, Apple, Pear, Plum)

TEST(StringConverterTest, NumbersHaveOneText) {
  // Fifteen digits at most: 1e15 needs a sixteenth and gets an exponent, as does 1e-5, while
  // 0.0001 stays plain. Minus zero loses its sign.
  const std::pair<double, std::string> cases[] = {
      {0, "0"},       {-0.0, "0"},          {1e15, "1E+15"},    {123456789012345, "123456789012345"},
      {0.1, "0.1"},   {1e-5, "1E-05"},      {0.0001, "0.0001"}, {1.0 / 3, "0.333333333333333"},
      {-2.5, "-2.5"}, {1.5e300, "1.5E+300"}};
  for (const auto& [number, text] : cases) EXPECT_EQ(ToString(number), text);
  EXPECT_EQ(ToString(0.1f), "0.1");
  // With seven digits, a float gets its exponent from 1e7 on.
  EXPECT_EQ(ToString(1e7f), "1E+07");

  EXPECT_EQ(ToInt32(" +7 "), 7);
  // The comma only groups digits: this is -1234.5 times ten.
  EXPECT_EQ(ToDouble("-1,234.5e1"), -12345);
  EXPECT_THROW(ToInt32("2147483648"), OverflowError);
  for (const std::string text : {"", "7.0", "+-7", "0x7", "7 7"})
    EXPECT_THROW(ToInt32(text), FormatError) << text;
  EXPECT_THROW(ToFloat("1.2.3"), FormatError);
  EXPECT_TRUE(ToBoolean(" TRUE\n"));
  EXPECT_THROW(ToBoolean("1"), FormatError);
}

TEST(StringConverterTest, TimesComeBack) {
  for (const std::string text :
       {"P1DT2H3M4.5S", "-PT5M", "PT0S", "P3D", "PT0.0000001S", "-P10000000DT2H48M5.4775808S"})
    EXPECT_EQ(ToString(ToTimeSpan(text)), text);
  // A year counts as 365 days and a month as 30, whatever the calendar.
  EXPECT_EQ(ToTimeSpan("P1Y2M3D"), std::chrono::days(365 + 60 + 3));
  // Refused are a missing P or number, hours without the T, a fraction of minutes, and parts out
  // of order.
  for (const std::string text : {"", "P", "PT", "P1DT", "P1H", "PT1.5M", "PT1M1H", "P1D x", "1D"})
    EXPECT_THROW(ToTimeSpan(text), FormatError) << text;
  EXPECT_THROW(ToTimeSpan("P99999999999D"), OverflowError);

  for (const std::string text : {"2024-02-29T23:59:59", "0001-01-01T00:00:00", "9999-12-31T23:59:59"})
    EXPECT_EQ(ToString(ToDateTime(text)), text);
  // A zone is refused here, though ServerDateFromString takes one.
  for (const std::string text : {"2023-02-29T00:00:00", "2023-01-01 00:00:00", "2023-01-01T24:00:00",
                                 "2023-1-01T00:00:00", "2023-01-01T00:00:00Z"})
    EXPECT_THROW(ToDateTime(text), FormatError) << text;
}

TEST(StringConverterTest, ServerDatesAreReadIntoLocalTime) {
  engine::TestWorld world;
  engine::LocalTime::SetZone("Europe/Moscow");
  EXPECT_EQ(ServerDateToString(ServerDateFromString("2026-01-31T22:30:45.1234567Z")),
            "2026-02-01T01:30:45.1234567+03:00");
  // 22:30:45 at -01:30 is 00:00:45 UTC on the next day, and Moscow is three hours ahead of that.
  EXPECT_EQ(ServerDateToString(ServerDateFromString("2026-01-31T22:30:45.1234567-01:30")),
            "2026-02-01T03:00:45.1234567+03:00");
  // The odd seconds are left out of the time as well as the offset, so the two still agree.
  EXPECT_EQ(ServerDateToString(ServerDateFromString("0001-01-01T00:00:00Z")),
            "0001-01-01T02:30:00.0000000+02:30")
      << "zones once had odd seconds";
  EXPECT_EQ(ServerDateToString(ServerDateFromString("2026-01-31T22:30:45.0000000")),
            "2026-01-31T22:30:45.0000000");
  EXPECT_EQ(ServerDateToString({ToDateTime("2026-01-31T22:30:45").time, DateTime::Kind::Utc}),
            "2026-01-31T22:30:45.0000000Z");
}

TEST(StringConverterTest, OtherValues) {
  const std::string guid = "00112233-4455-6677-8899-aabbccddeeff";
  for (const auto& text : {guid, "{" + guid + "}", std::string("00112233445566778899AABBCCDDEEFF")})
    EXPECT_EQ(ToString(ToGuid(text)), guid);
  EXPECT_THROW(ToGuid("{" + guid), FormatError);
  EXPECT_EQ(ToString(ToVector2(" 1.5 , -2 ")), "1.5,-2");
  EXPECT_THROW(ToVector2("1,2,3"), ArgumentError);
  EXPECT_EQ(ToVector3("1,2,3"), engine::Vector3(1, 2, 3));

  EXPECT_EQ(EnumToString(Fruit(5)), "Apple, Plum");
  // 5 above is 1 + 4, both named. 9 leaves 8 without a name, so the whole number is written and
  // Apple is dropped.
  EXPECT_EQ(EnumToString(Fruit(9)), "9");
  EXPECT_EQ(ToEnum<Fruit>("pear"), Fruit::Pear);
  EXPECT_EQ(ToEnum<Fruit>("4"), Fruit::Plum);
  EXPECT_THROW(ToEnum<Fruit>("fig"), ArgumentError);
  EXPECT_EQ(TryToEnum("fig", Fruit::Plum), Fruit::Plum);
  EXPECT_EQ(ToCSV(std::vector<std::string>{"", "a", "b"}), "a,b");
  EXPECT_EQ(ToCSV(std::vector{1, 2}, "; "), "1; 2");
}

}  // namespace
}  // namespace framework::StringConverter
