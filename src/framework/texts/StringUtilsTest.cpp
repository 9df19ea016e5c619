/*
 * Checks the text helpers of StringUtils by fixed examples, in three groups: times, numbers and
 * changes to a text. The groups for numbers and texts create a TestWorld first; the one for times
 * runs without it.
 */
#include "StringUtils.h"
#include "engine/TestWorld.h"

namespace framework {
namespace {

using namespace StringUtils;

TEST(StringUtilsTest, WritesTimes) {
  EXPECT_EQ(TimeToString(59), "00:00:59");
  EXPECT_EQ(TimeToString(59, false), "00:59");
  // 90,000 seconds are 25 hours: the hours run on past 24 instead of turning into a day.
  EXPECT_EQ(TimeToString(90'000, false), "25:00:00");
  EXPECT_THROW(TimeToString(-1), NegativeTimeException);

  const LocTimeNames names("d", "h", "min", "sec");
  EXPECT_EQ(TimeToFormatString(3'661, names, true, 3), "1h 1min 1sec");
  // A zero between two other units is written, but zeros at the end are dropped, so 3,600 gives
  // just "1h".
  EXPECT_EQ(TimeToFormatString(3'601, names, true, 3), "1h 0min 1sec");
  EXPECT_EQ(TimeToFormatString(3'600, names, true, 3), "1h");
  EXPECT_EQ(TimeToFormatString(0, names), "0sec");
  EXPECT_EQ(TimeToFormatString(90'000, names, false), "25h");
  EXPECT_EQ(TimeToFormatString(3'600, names, true, 3, true, true), "1 h 00 min 00 sec");
}

TEST(StringUtilsTest, WritesNumbers) {
  engine::TestWorld world;
  EXPECT_EQ(FormatNumber(1'234'567, 3, ","), "1,234,567");
  EXPECT_EQ(FormatNumber(-123), "-123");
  EXPECT_EQ(FormatNumber(-1234), "-1 234");
  EXPECT_THROW(FormatNumber(1, 0), OutOfRangeError);
  // INT64_MIN has no positive counterpart in int64_t, so its sign can't simply be turned before
  // the digits are grouped.
  EXPECT_EQ(FormatLongNumberThousands(INT64_MIN), "-9 223 372 036 854 775 808");
  EXPECT_EQ(NormalizeNumber(5, 3), "005");
  EXPECT_EQ(ToDollarPrice(4.99f), "$4.99");
  EXPECT_EQ(ExtractNumbersChars("Sale: 1 234,50 руб."), "1 234,50");
}

TEST(StringUtilsTest, ChangesTexts) {
  engine::TestWorld world;
  // "\r\n" stays one line break, while "\n\r" counts as two.
  EXPECT_EQ(NormalizeLineBreaks("a\nb\rc\r\nd\n\r"), "a\r\nb\r\nc\r\nd\r\n\r\n");
  EXPECT_EQ(Reverse("abя"), "яba");
  EXPECT_EQ(GetCommonStartPartOfAll({"slot_one", "slot_two", "slot_"}), "slot_");
  EXPECT_EQ(GetCommonStartPartOfAll({"яа", "яб"}), "я") << "а and б share their first byte";
  EXPECT_EQ(GetCommonStartPartOfAll({}), "");
  EXPECT_EQ(FirstLetterToUpper("яблоко"), "Яблоко");
  EXPECT_EQ(FirstLetterToUpper(""), "");
  EXPECT_EQ(AddSlashes(R"(a\"b)"), R"(a\\\"b)");
  EXPECT_EQ(NormalizeSlashes(R"(a\b\)", true), "a/b");
  // The whole run of the last character goes, not just one of them.
  EXPECT_EQ(TrimLastCharacter("abcc"), "ab");
  EXPECT_EQ(TrimLastCharacter("аяя"), "а");
  EXPECT_EQ(TrimLastCharacter(""), "");
}

}  // namespace
}  // namespace framework
