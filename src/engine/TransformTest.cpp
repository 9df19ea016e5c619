/*
 * Checks how a transform answers for its place in the world when its parent moves, turns, grows or
 * changes. Each test sets local values on the nested pair from the fixture and compares world
 * values worked out by hand. The last test moves the inner object between parents, so its steps
 * build on one another and can't be reordered.
 */
#include <gtest/gtest.h>

#include "TestWorld.h"

namespace engine {
namespace {

void ExpectNear(const Vector3& a, const Vector3& b) {
  EXPECT_NEAR((a - b).Length(), 0, 1e-4) << a.x << " " << a.y << " " << a.z;
}

// Members are made in the order they stand: outer needs the world, and inner needs outer.
struct TransformTest : testing::Test {
  TestWorld world;
  SceneObject& outer = world.Root().AddChild("outer");
  SceneObject& inner = outer.AddChild("inner");
};

TEST_F(TransformTest, AChildMovesTurnsAndGrowsWithItsParent) {
  inner.transform.SetPosition({1, 0, 5});
  ExpectNear(inner.transform.WorldPosition(), {1, 0, 5});
  outer.transform.SetPosition({10, 0, 1});
  outer.transform.SetAngle(90);
  outer.transform.SetScale(2);
  // Scale comes first, then the turn, then the shift: (1, 0, 5) doubles to (2, 0, 10), turns to
  // (0, 2, 10) and lands at (10, 2, 11).
  ExpectNear(inner.transform.WorldPosition(), {10, 2, 11});
  ExpectNear(inner.transform.ToLocal(inner.transform.ToWorld({3, 4, 5})), {3, 4, 5});
  // The way back: less the parent's place it is (-10, 0, 0), turned back (0, 10, 0), halved (0, 5,
  // 0).
  inner.transform.SetWorldPosition({0, 0, 1});
  ExpectNear(inner.transform.Position(), {0, 5, 0});
  outer.transform.SetRotation({0, 180, 0});
  ExpectNear(outer.transform.ToWorld({1, 1, 0}), {8, 2, 1});
}

TEST_F(TransformTest, AnglesCountUpToAFullTurn) {
  inner.transform.SetAngle(-90);
  EXPECT_FLOAT_EQ(inner.transform.Angle(), 270);
  outer.transform.SetAngle(100);
  // 270 + 100 = 370, which is 10 past a full turn.
  EXPECT_NEAR(inner.transform.WorldAngle(), 10, 1e-3);
  inner.transform.SetWorldAngle(0);
  EXPECT_NEAR(inner.transform.Angle(), 260, 1e-3);
}

TEST_F(TransformTest, AMovedObjectLooksAsItDidUnlessItKeepsItsPlaceInTheParent) {
  outer.transform.SetPosition({3, 4, 0});
  outer.transform.SetAngle(30);
  outer.transform.SetScale({2, 2, 1});
  inner.transform.SetPosition({1, 1, 1});
  const Vector3 place = inner.transform.WorldPosition();
  inner.SetParent(world.Root());
  ExpectNear(inner.transform.Position(), place);
  ExpectNear(inner.transform.Scale(), {2, 2, 1});
  EXPECT_NEAR(inner.transform.Angle(), 30, 1e-3);
  inner.transform.SetPosition({1, 2, 3});
  inner.SetParent(outer, SceneObject::Keep::Local);
  ExpectNear(inner.transform.Position(), {1, 2, 3});
  // An object can't go below its own child.
  EXPECT_THROW(outer.SetParent(inner), std::invalid_argument);

  // A scale mirrored on one axis, one mirrored on both, and a turn out of the plane. The corner
  // lies off both axes, so a lost sign shows.
  for (const auto& [rotation, scale] : {std::pair(Vector3(0, 0, 30), Vector3(-1, 2, 1)),
                                        {{0, 0, 30}, {-1, -2, 1}},
                                        {{0, 180, 30}, {1, 1, 1}}}) {
    inner.transform.SetRotation(rotation);
    inner.transform.SetScale(scale);
    const Vector3 corner = inner.transform.ToWorld({1, 2, 0});
    inner.SetParent(inner.Parent() == &outer ? world.Root() : outer);
    ExpectNear(inner.transform.ToWorld({1, 2, 0}), corner);
  }
  inner.SetParent(outer);

  // With a sibling behind it, inner would land at index 1 if setting the same parent took it out
  // and added it again.
  outer.AddChild("last");
  inner.SetParent(outer);
  EXPECT_EQ(&outer.Child(0), &inner) << "it is there already";
}

}  // namespace
}  // namespace engine
