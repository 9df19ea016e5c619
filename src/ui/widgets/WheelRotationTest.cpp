/*
 * Runs a wheel of 12 sectors, 30 degrees each, through a test world frame by frame and checks
 * where, how and whether it stops. The fixture counts stops through onWheelStop, and PassUntilStop
 * waits for that count to change, for at most 1000 frames or 30 seconds.
 */
#include "WheelRotation.h"
#include "engine/TestWorld.h"
#include "framework/values/Errors.h"

namespace ui {
namespace {

struct WheelRotationTest : testing::Test {
  engine::TestWorld world;
  engine::SceneObject& object = world.scenes.Active().AddChild("Wheel");
  WheelRotation& wheel = object.Add<WheelRotation>();
  int stops = 0;

  WheelRotationTest() {
    wheel.SetSectorSize(360.f / 12);
    wheel.onWheelStop = [this] { ++stops; };
  }
  void PassUntilStop() {
    const int before = stops;
    for (int frame = 0; frame < 1000 && stops == before; ++frame) world.Step(0.03);
  }
};

TEST_F(WheelRotationTest, StopsExactlyOnEachSector) {
  // Each turn starts where the one before has stopped. Sector -1 means -30 degrees, which is the
  // place of sector 11.
  for (const int sector : {0, 1, 7, 11, -1}) {
    wheel.BeginRotateToSector(float(sector));
    EXPECT_THROW(wheel.BeginRotateToSector(5), framework::InvalidOperationError);
    float turned = 0;
    for (float before = object.transform.Angle(); stops == 0; before = object.transform.Angle()) {
      world.Step(0.03);
      // The remainder keeps a step small where the angle jumps from 0 to 360: from 5 to 355 is a
      // step of 10.
      const float step = std::remainder(before - object.transform.Angle(), 360.f);
      EXPECT_GE(step, -0.01f) << "it never turns back";
      turned += step;
    }
    // The slowing down alone takes 480 degrees or more.
    EXPECT_GT(turned, 480);
    EXPECT_FLOAT_EQ(object.transform.Angle(), float((sector + 12) % 12 * 30));
    stops = 0;
  }
  EXPECT_THROW(wheel.SetSectorSize(0), framework::ArgumentError);
}

TEST_F(WheelRotationTest, CanTurnAgainFromItsStop) {
  wheel.onWheelStop = [this] {
    // Begins the second turn from within the callback of the first, which works only if the wheel
    // counts as standing by then.
    if (++stops == 1) wheel.BeginRotateToSector(4);
  };
  wheel.BeginRotateToSector(3);
  PassUntilStop();
  PassUntilStop();
  EXPECT_EQ(stops, 2);
  EXPECT_FLOAT_EQ(object.transform.Angle(), 120);

  wheel.BeginRotateToSector(3);
  // Hiding the wheel has to end its turn, or the next BeginRotateToSector would throw.
  object.SetActive(false);
  object.SetActive(true);
  wheel.BeginRotateToSector(3);
  PassUntilStop();
  EXPECT_FLOAT_EQ(object.transform.Angle(), 90) << "it was hidden while it turned";
}

TEST_F(WheelRotationTest, AlwaysStops) {
  wheel.accelerationTime = wheel.rotationTime = wheel.rotationSpeed = 0;
  wheel.BeginRotate(50);
  // From 0 to 50 the way is 670 degrees, 67 seconds at the least speed of 20: more than
  // PassUntilStop waits.
  world.Skip(3600);
  PassUntilStop();
  EXPECT_EQ(stops, 1);
  wheel.rotationSpeed = 400;
  wheel.rotationTime = 1e9f;
  wheel.BeginRotate(50);
  // With such a rotationTime, nothing but this call ends the full speed.
  wheel.Slowdown();
  PassUntilStop();
  EXPECT_EQ(stops, 2);
}

}  // namespace
}  // namespace ui
