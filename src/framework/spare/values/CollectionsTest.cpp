/*
 * Checks the container helpers, and with them version numbers, enumeration lookups and neighbor
 * cells, against small worked results. Tests with draws either seed the world of the fixture or
 * narrow the choice until one result is left, so none depends on luck.
 */
#include <gtest/gtest.h>

#include "Collections.h"
#include "engine/TestWorld.h"
#include "framework/spare/scene/EngineExtension.h"
#include "framework/values/EnumUtils.h"
#include "framework/values/VersionExtension.h"

namespace framework {
namespace {

using List = std::vector<int>;
using Map = std::map<int, char>;

// Googletest builds a new fixture, and with it a new world, for each test, so a seed set in one
// doesn't reach the next.
struct CollectionsTest : testing::Test {
  engine::TestWorld world;
};

TEST_F(CollectionsTest, DrawsByTheSeedOfTheGame) {
  List cards{1, 2, 3, 4, 5, 6, 7, 8};
  world.random.Seed(5);
  const List first = ArrayHelper::Shuffle(cards);
  EXPECT_TRUE(EqualHelper::AreEqualIgnoreOrder(first, {1, 2, 3, 4, 5, 6, 7, 8}));
  world.random.Seed(5);
  // The shuffle worked in place, so the start order must be restored; the same draws on another
  // order would give another result.
  cards = {1, 2, 3, 4, 5, 6, 7, 8};
  EXPECT_EQ(ArrayHelper::Shuffle(cards), first);

  EXPECT_EQ(ArrayHelper::Shuffle(List{7}, 3), (List{7, 7, 7}));
  EXPECT_THROW(ArrayHelper::Shuffle(List(), 3), ArgumentError);
  // Without both ends only index 1 is left. The single value below is kept although it is the
  // last.
  EXPECT_EQ(RandomUtils::GetRandomValue(List{1, 2, 3}, true, true), 2);
  EXPECT_EQ(RandomUtils::GetRandomValue(List{1}, false, true), 1);
  EXPECT_EQ(Extension::TryGetRandomElement(List()), std::nullopt);
}

TEST_F(CollectionsTest, ListsAndQueues) {
  std::string pairs;
  Extension::ForEachPair(std::string("abc"), [&](char a, char b) { pairs += {a, b, ' '}; });
  EXPECT_EQ(pairs, "ab ac bc ");
  EXPECT_EQ(ListHelper::Subtract<int>({1, 2, 1, 3}, {2}), (List{1, 1, 3}));
  EXPECT_EQ(ListHelper::GetValueSave(List{5}, 1), 0);
  EXPECT_THROW(ListHelper::GetElementsByIds(List{5}, {1}), OutOfRangeError);
  std::deque<int> queue{1, 2, 3, 2};
  // The queue goes from 1, 2, 3, 2 to 1, 3, 2, then to 3, 2, 1, and ends as 3, 1.
  QueueUtils::Remove(queue, 2);
  QueueUtils::MoveHeadToTail(queue);
  QueueUtils::RemoveAt(queue, 1);
  EXPECT_EQ(queue, (std::deque<int>{3, 1}));
  EXPECT_TRUE(EqualHelper::AreEqualIgnoreOrder(List{1, 1, 2}, List{1, 2, 2}));
}

TEST_F(CollectionsTest, Maps) {
  const Map one{{1, 'a'}, {2, 'b'}}, other{{2, 'x'}, {3, 'y'}};
  using namespace DictionaryHelper;
  EXPECT_EQ(Union(one, other, true), (Map{{1, 'a'}, {2, 'b'}, {3, 'y'}}));
  EXPECT_EQ(Union(one, other, false), (Map{{1, 'a'}, {2, 'x'}, {3, 'y'}}));
  EXPECT_EQ(Intersection(one, other, false), (Map{{2, 'x'}}));
  EXPECT_EQ(Subtract(one, other), (Map{{1, 'a'}}));
  // Key 2 is missing because its link 'b' leads to no value.
  EXPECT_EQ(LinkWithKey(one, std::map<char, int>{{'a', 10}}), (std::map<int, int>{{1, 10}}));
}

TEST_F(CollectionsTest, PredicatesStopWhenTheAnswerIsKnown) {
  // The second test is an empty function that would throw if called, so the checks pass only when
  // the first one settles the answer.
  const Predicates<int> none({}), some({[](int value) { return value > 0; }, nullptr});
  EXPECT_TRUE(none.TrueForAll(1));
  EXPECT_FALSE(none.TrueForAny(1));
  EXPECT_TRUE(some.TrueForAny(1));
  EXPECT_FALSE(some.TrueForAll(0));
}

TEST_F(CollectionsTest, VersionsAreNumbers) {
  // Each part takes two decimal digits: 1, 2, 3, 4 gives 1000000 + 20000 + 300 + 4. After a third
  // part of 0 the fourth isn't counted.
  const std::pair<std::string, int> cases[] = {
      {"1.2.3.4", 1020304}, {"1.2.3", 1020300}, {"1.2", 1020000}, {"1.2.0.5", 1020000}};
  for (const auto& [text, number] : cases) EXPECT_EQ(VersionExtension::ToInt32(Version::Parse(text)), number);
  for (const std::string text : {"", "1", "1.x", "1.2.3.4.5", "1.-2", "1..2"})
    EXPECT_THROW(Version::Parse(text), FormatError) << text;
}

enum class Signed { Below = -1, Zero, One };
DESCRIBE_ENUM(Signed, One, Below, Zero)
constexpr engine::NamedValue<Signed> descriptions[] = {{"nothing", Signed::Zero}};
constexpr std::span<const engine::NamedValue<Signed>> Descriptions(Signed) { return descriptions; }

TEST_F(CollectionsTest, Enumerations) {
  // Below is -1 and yet expected last, the place it has when values are ordered as unsigned
  // numbers.
  EXPECT_EQ(EnumUtils::GetValues<Signed>(), (std::vector{Signed::Zero, Signed::One, Signed::Below}));
  EXPECT_EQ(EnumUtils::GetValueFromDescription<Signed>("nothing"), Signed::Zero);
  EXPECT_EQ(EnumUtils::GetValueFromDescription<Signed>("Below"), Signed::Below);
  EXPECT_EQ(EnumUtils::TryGetValueByLowerCaseString<Signed>("BELOW"), Signed::Below);
  EXPECT_EQ(EnumUtils::TryGetValueByLowerCaseString<Signed>("two"), std::nullopt);
}

TEST_F(CollectionsTest, NeighborsGoAround) {
  // The steps are 1 across and 2 along y, starting at the smaller y and turning towards greater x
  // first.
  const auto around = EngineExtension::GetNeighbors8({5, 5}, 1, 2);
  EXPECT_EQ(around[0], (engine::Vector2{5, 3}));
  EXPECT_EQ(around[3], (engine::Vector2{6, 7}));
  EXPECT_EQ(around[7], (engine::Vector2{4, 3}));
}

}  // namespace
}  // namespace framework
