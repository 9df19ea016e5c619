/*
 * Pins down the edge cases of small helpers for numbers, geometry, collections and messages. Each
 * test stands alone and checks mostly the limits: rounding, overflow, touching edges, empty or
 * unknown input and the errors thrown for it. Where a test changes a collection, its later
 * expectations depend on the steps before.
 */
#include "AreaSplit.h"
#include "BezierHelper.h"
#include "FloatHelper.h"
#include "MathUtils.h"
#include "RectHelper.h"
#include "engine/TestWorld.h"
#include "framework/scene/LowPassFilter.h"
#include "framework/spare/frame/Messenger.h"
#include "framework/spare/values/IntOpenInterval.h"
#include "framework/spare/values/KeyedCollections.h"
#include "framework/spare/values/RectInt.h"
#include "framework/spare/values/SparseArray.h"

namespace framework {
namespace {

using engine::Rect;
using engine::Vector2;
using engine::Vector3;

TEST(MathHelpersTest, RoundsAndCompares) {
  EXPECT_TRUE(FloatExtension::IsInteger(2.9999f, 0.001f));
  // 2.5 is exactly 0.5 away from the nearest whole number, and the distance must be smaller than
  // epsilon.
  EXPECT_FALSE(FloatExtension::IsInteger(2.5f, 0.5f));
  // The tolerance grows with the numbers: near 3 it is about 0.000003, so a difference of 0.000001
  // passes and 0.00001 doesn't.
  EXPECT_TRUE(FloatHelper::EqualVector3({1, 2, 3}, {1, 2, 3.000001f}));
  EXPECT_FALSE(FloatHelper::EqualVector3({1, 2, 3}, {1, 2, 3.00001f}));
  using namespace IntTools;
  // Each row holds a value, then the power above and the power below. The last one rounds up to
  // 2^31, whose bits read as INT32_MIN.
  const std::tuple<int, int, int> powers[] = {{0, 0, 0}, {1, 1, 1},  {5, 8, 4},
                                              {8, 8, 8}, {-3, 0, 0}, {(1 << 30) + 1, INT32_MIN, 1 << 30}};
  for (const auto& [value, up, down] : powers) {
    EXPECT_EQ(RoundUpPowerOf2(value), up) << value;
    EXPECT_EQ(RoundDownPowerOf2(value), down) << value;
  }
  // INT32_MIN has just its sign bit set, and the test looks at the bits.
  EXPECT_TRUE(IsPowerOf2(INT32_MIN));

  LowPassFilter filter(0, 0.5f);
  // Each reading goes half of the way that is left to 1.
  EXPECT_EQ(filter.GetFilteredValue(1), 0.5f);
  EXPECT_EQ(filter.GetFilteredValue(1), 0.75f);
  EXPECT_THROW(LowPassFilter(0, 1.1f), OutOfRangeError);
  const Decay decay{{}, std::chrono::hours(1)};
  // Two hours are two half-lives, so 0.5 * 0.5 is left.
  EXPECT_DOUBLE_EQ(decay.GetRemainingFraction({decay.startTime.time + std::chrono::hours(2)}), 0.25);
}

TEST(MathHelpersTest, TurnsAndBends) {
  using namespace MathUtils;
  EXPECT_EQ(Add({1, 2, 3}, Vector2{1, 1}), Vector3(2, 3, 3));
  EXPECT_FLOAT_EQ(AngleBetweenDirections({1, 0}, {0, -1}), -90);
  // Opposite directions give 180 and not -180, though the plain difference is -180.
  EXPECT_FLOAT_EQ(AngleBetweenDirections({-1, 0}, {1, 0}), 180);
  EXPECT_NEAR(Rotate({1, 0}, 90).y, 1, 1e-6);
  using namespace BezierHelper;
  const std::vector<Vector3> curve{{0, 0}, {1, 2}, {2, 0}};
  // The point stops at the end of the curve, while the direction goes on beyond it.
  EXPECT_EQ(GetPoint(curve, 1.5f), curve.back());
  EXPECT_EQ(GetFirstDerivative(curve, 1.5f), Vector3(2, -8));
  EXPECT_THROW(GetPoint(std::vector<Vector3>(2), 0), ArgumentError);
}

TEST(MathHelpersTest, JoinsAndSplitsRectangles) {
  using namespace RectHelper;
  // A shared edge is enough to intersect.
  EXPECT_TRUE(Intersect({{0, 0}, {1, 1}}, {{1, 0}, {2, 1}}));
  Rect outside{{5, 5}, {6, 6}};
  Clamp({{0, 0}, {2, 2}}, outside);
  // A rectangle wholly outside isn't moved in: its min stays and its max is cut to 2, which leaves
  // it with a negative size.
  EXPECT_EQ(outside, (Rect{{5, 5}, {2, 2}}));
  Rect flipped{{1, 0}, {3, 1}};
  Flip(flipped, true, false);
  // The flip mirrors at x = 0, so 1 to 3 becomes -3 to -1 with min still below max.
  EXPECT_EQ(flipped, (Rect{{-3, 0}, {-1, 1}}));

  engine::TestWorld world;
  const Rect area{{0, 0}, {10, 10}};
  // The x gap from 3 to 6 cuts at 4.5. The two on the right overlap in x, so their y gap from 3 to
  // 5 cuts at 4.
  std::vector<Rect> apart{{{1, 1}, {3, 3}}, {{6, 1}, {8, 3}}, {{6, 5}, {8, 9}}};
  const auto cells = AreaSplit::Split(area, apart, false);
  EXPECT_EQ(cells[0].borders, (Rect{{0, 0}, {4.5f, 10}}));
  EXPECT_EQ(cells[1].borders, (Rect{{4.5f, 0}, {10, 4}}));
  EXPECT_EQ(cells[2].borders, (Rect{{4.5f, 4}, {10, 10}}));
  std::vector<Rect> touching{{{1, 1}, {3, 3}}, {{2, 2}, {4, 4}}};
  EXPECT_ANY_THROW(AreaSplit::Split(area, touching, false));
  EXPECT_EQ(AreaSplit::Split(area, touching, true)[0].borders, area);
  // The caller's own list now holds the joined rectangle.
  EXPECT_EQ(touching, (std::vector<Rect>{{{1, 1}, {4, 4}}}));
}

TEST(MathHelpersTest, CountsInWholeNumbers) {
  // Fractions are cut off towards zero, also for negative numbers and in the division below.
  EXPECT_EQ(Vector2Int(Vector2{2.9f, -2.9f}), Vector2Int(2, -2));
  EXPECT_EQ(Vector2Int(7, -7) / 2, Vector2Int(3, -3));
  // Division by zero gives a zero vector and no error; sums beyond the range wrap round.
  EXPECT_EQ(Vector2Int(7, -7) / 0, Vector2Int());
  EXPECT_EQ(Vector2Int(INT32_MIN, INT32_MAX) + Vector2Int(-1, 1), Vector2Int(INT32_MAX, INT32_MIN));
  EXPECT_EQ(Vector2Int(INT32_MIN, 0) / -1, Vector2Int(INT32_MIN, 0));
  EXPECT_EQ(Vector2Int(3, -2).ToJsonString(), "3,-2");
  // A third number is ignored, but a missing second one is an error.
  EXPECT_EQ(Vector2Int::FromJsonString("3,-2,9"), Vector2Int(3, -2));
  EXPECT_THROW(Vector2Int::FromJsonString("3"), FormatError);
  EXPECT_EQ(Vector2Int(1, 0).GetHashCode(), 22134);

  const RectInt rect{0, 0, 10, 5};
  // The far edges belong to the rectangle as well.
  EXPECT_TRUE(rect.Contains({10, 5}) && rect.Contains({0, 0}));
  EXPECT_FALSE(rect.Contains({11, 5}) || rect.Contains({-1, 0}));
  // Rectangles that lie apart give a negative width: from 20 back to 10 is -10.
  EXPECT_EQ((RectInt{0, 0, 10, 10}.Intersect({20, 0, 5, 5})), (RectInt{20, 0, -10, 5}));

  using Interval = IntOpenInterval;
  EXPECT_TRUE(Interval::Create(0, 20).Overlaps(Interval::Create(5, 10)));
  // 4 and 5 are neighbours but share no number, so these two neither overlap nor merge.
  EXPECT_FALSE(Interval::Create(0, 4).Overlaps(Interval::Create(5, 10)));
  const auto merged = Interval::Merge(Interval::CreateLowerBound(5), Interval::Create(0, 10));
  EXPECT_TRUE(merged.IsInRange(INT32_MAX) && merged.IsInRange(0) && !merged.IsInRange(-1));
  EXPECT_THROW(Interval::Merge(Interval::Create(0, 4), Interval::Create(5, 10)), ArgumentError);

  // The bounds may come in either order. TryClamp tells whether it had to change the value.
  const Diapason range{5, 1};
  float inside = 3, above = 7;
  EXPECT_FALSE(range.TryClamp(inside));
  EXPECT_TRUE(range.TryClamp(above));
  EXPECT_EQ(above, 5);
}

TEST(MathHelpersTest, KeepsValuesOverSeveralPositions) {
  SparseArray<char> array;
  array.Add('a', 1, 1);
  // The run of three covers position 1 too, yet 'a' still shows there until it is removed.
  array.Add('c', 0, 3);
  EXPECT_EQ((std::string{array[0], array[1], array[2]}), "cac");
  EXPECT_EQ(array[3], '\0');
  array.RemoveAt(1, 1);
  EXPECT_EQ((std::string{array[0], array[1], array[2]}), "ccc") << "only the first run went";
  EXPECT_EQ(array.GetIndexOf('c'), 0);
  array.Add('w', 2, 1);
  EXPECT_EQ(array[0], '\0') << "the whole run went";
  EXPECT_THROW(array.Add('x', 5, 0), OutOfRangeError);
  EXPECT_THROW(array.GetIndexOf('x'), OutOfRangeError);
}

TEST(MathHelpersTest, CountsAndWatchesItems) {
  std::map<std::string, int> items;
  // The inventory works on the given map, so items shows its changes.
  Inventory<std::string> inventory(items);
  std::string log;
  const auto removed = inventory.ItemRemoved.Connect([&](const std::string& item) { log += item; });
  inventory.Add("a", 3);
  EXPECT_EQ(inventory.Add("a", 2), 5);
  EXPECT_EQ(inventory.ItemsCount(), 5);
  EXPECT_EQ(inventory.Remove("a", 5), 0);
  // Removing an unknown item gives -1 and still fires the event, hence the "b" in the log, but it
  // leaves no entry.
  EXPECT_EQ(inventory.Remove("b", 1), -1);
  EXPECT_THROW(inventory.Add("a", 0), OutOfRangeError);
  EXPECT_TRUE(items.empty());
  EXPECT_EQ(log, "ab");

  int reads = 0, value = 0;
  DynamicDictionary<std::string, int> live;
  live.Add("balance", [&] { return ++reads; });
  // The function runs on each read, so the sum is 1 + 2.
  EXPECT_EQ(live["balance"] + live["balance"], 3);
  EXPECT_FALSE(live.TryGetValue("gone", value));
  EXPECT_THROW(live["gone"], KeyNotFoundError);
  EXPECT_THROW(live.Add("balance", {}), ArgumentError);
}

TEST(MathHelpersTest, BroadcastsByName) {
  engine::TestWorld world;
  std::string log;
  Messenger<int>::AddListener("coins", [&](int coins) { log += "a" + std::to_string(coins); });
  Messenger<int>::AddListener("coins", [&](int coins) { log += "b" + std::to_string(coins); });
  Messenger<int>::Broadcast("coins", 5);
  // The listener added last is called first.
  EXPECT_EQ(log, "b5a5");
  // The listeners take an int, so a broadcast without arguments doesn't match them.
  EXPECT_THROW(Messenger<>::Broadcast("coins", MessengerMode::RequireReceiver), InvalidOperationError);
  MessageSystem::ClearListener("coins");
  EXPECT_FALSE(Messenger<int>::GetListener("coins"));
}

}  // namespace
}  // namespace framework
