/*
 * Plays tweens in a test world and looks at what they leave behind: the values they set, the order
 * of their callbacks and the errors they raise. Most tests start tweens on one object or its
 * picture, let game time pass and compare. Callbacks write words into one string, so a missing,
 * doubled or misplaced call shows up in a single comparison. The last two tests check eases and
 * curves by themselves, without a world.
 */
#include "Path.h"
#include "Tween.h"
#include "engine/TestWorld.h"
#include "engine/picture/SpriteRenderer.h"

namespace engine {

class TweenTest : public testing::Test {
 protected:
  // Has to stand first, since the members below are initialised from it in the order of
  // declaration.
  TestWorld world;
  SceneObject& coin = world.scenes.Active().AddChild("coin");
  SpriteRenderer& picture = coin.Add<SpriteRenderer>();
  std::string told;
  std::function<void()> Tell(std::string what) {
    return [this, what = std::move(what)] { told += what + " "; };
  }
};

TEST_F(TweenTest, GoesFromWhatItFindsToExactlyItsTarget) {
  coin.transform.SetPosition({1, 1, 3});
  picture.fill = 0.3f;
  int64_t balance = 100;
  const Tween move = Tween::Move(coin, Vector2{3, 0}, 0.5).SetEase(Ease::Linear).SetDelay(0.5);
  Tween::Value(picture, &SpriteRenderer::fill, 0.7f, 0.3).SetEase(Ease::OutElastic);
  // The target is 2^53 + 1, which no double can hold, so only a tween that hands over the target
  // itself can reach it.
  Tween::Value<int64_t>(
      coin, [&] { return balance; }, [&](int64_t now) { balance = now; }, 9'007'199'254'740'993, 1);
  world.Pass(0.5);
  EXPECT_EQ(coin.transform.Position(), Vector3(1, 1, 3));
  EXPECT_EQ(picture.fill, 0.7f);
  // Moved when the delay has just run out; the target must be met all the same, with z still 3.
  coin.transform.SetPosition({2, 1, 3});
  EXPECT_TRUE(move.IsPlaying());
  world.Pass(0.5);
  EXPECT_FALSE(move.IsPlaying());
  EXPECT_EQ(coin.transform.Position(), Vector3(3, 0, 3));
  EXPECT_EQ(balance, 9'007'199'254'740'993);
}

TEST_F(TweenTest, EndsInTheFrameInWhichAnEqualWaitDoes) {
  double tweenEnd = 0, waitEnd = 0;
  const auto tell = [this](double& end) { return [&] { end = world.Now().game; }; };
  // The lambda captures nothing and gets all it needs as parameters. Those are copied into the
  // coroutine's frame, while captures would die with the lambda at the end of this statement.
  picture.Run([](Ref<SceneObject> coin, std::function<void()> tell) static->Task<> {
    co_await Tween::Turn(*coin, 90, 0.7);
    tell();
  }(&coin, tell(tweenEnd)));
  picture.Run([](std::function<void()> tell) static->Task<> {
    co_await Seconds(0.7);
    tell();
  }(tell(waitEnd)));
  world.Pass(1);
  // Without this, two tasks that never went on would pass as equal.
  EXPECT_GT(tweenEnd, 0);
  EXPECT_EQ(tweenEnd, waitEnd);
}

TEST_F(TweenTest, TurnsTheShorterWayRound) {
  coin.transform.SetAngle(350);
  Tween::Turn(coin, 10, 1).SetEase(Ease::Linear);
  world.Pass(0.5);
  // Halfway from -10 to 10 is 0. The remainder also accepts 360, the same direction.
  EXPECT_NEAR(std::remainder(coin.transform.Angle(), 360), 0, 0.01);
  world.Pass(0.5);
  EXPECT_EQ(coin.transform.Angle(), 10);
}

TEST_F(TweenTest, FollowsAPathThroughItsPoints) {
  coin.transform.SetPosition({0, 0, 2});
  Tween::MoveAlong(coin, {{0, 0}, {1, 2}, {2, 0}}, 1, Tween::Space::World).SetEase(Ease::Linear);
  world.Pass(0.5);
  EXPECT_EQ(coin.transform.Position(), Vector3(1, 2, 2));
  world.Pass(0.5);
  EXPECT_EQ(coin.transform.Position(), Vector3(2, 0, 2));

  const std::vector<Vector3> rising{{0, 0, 0}, {1, 2, 8}, {2, 0, 16}};
  // The middle of three points is met at half the time, and z runs evenly along: 4 at a quarter.
  // Past the end the path goes on at the same pace, so 1.5 gives 16 + 8 = 24.
  EXPECT_EQ(PointOnPath(rising, 0.5f), Vector3(1, 2, 8));
  EXPECT_FLOAT_EQ(PointOnPath(rising, 0.25f).z, 4);
  EXPECT_FLOAT_EQ(PointOnPath(rising, 1.5f).z, 24);

  const std::vector<Vector2> round{{0, 0}, {1, 0}, {1, 1}, {0, 1}, {0, 0}};
  // The path closes at the origin. If it runs smoothly through there, the points just after the
  // start and just before the end lie opposite each other, so one equals the other times -1.
  const Vector2 leaving = PointOnPath(round, 0.001f), arriving = PointOnPath(round, 0.999f) * -1;
  EXPECT_LT((leaving - arriving).Length(), 1e-4f) << "no corner";
}

TEST_F(TweenTest, KilledItStopsWhereItIsAndLetsItsWaitGoOn) {
  const Tween tween =
      Tween::MoveX(coin, 10, 1).SetEase(Ease::Linear).OnEnd(Tell("end")).OnCutShort(Tell("cut"));
  picture.Run([](Tween tween, std::function<void()> tell) static->Task<> {
    co_await tween;
    tell();
  }(tween, Tell("waited")));
  world.Pass(0.5);
  EXPECT_TRUE(Tween::IsAnyOn(coin));
  EXPECT_FALSE(Tween::IsAnyOn(picture));
  Tween::KillAll(coin);
  EXPECT_FALSE(Tween::IsAnyOn(coin));
  world.Pass(1);
  EXPECT_NEAR(coin.transform.Position().x, 5, 0.001);
  // The callback runs within KillAll itself, the waiting task only at the end of a frame. Linear
  // from 0 to 10, half the time leaves x at 5.
  EXPECT_EQ(told, "cut waited ");
}

TEST_F(TweenTest, CompletedItIsAtItsTargetAtOnce) {
  const Tween tween = Tween::Scale(coin, 2, 5).OnStep(Tell("step")).OnEnd(Tell("old")).OnEnd(Tell("end"));
  tween.Complete();
  EXPECT_EQ(coin.transform.Scale(), Vector3(2, 2, 2));
  // The tween has ended already, so neither this call nor the frames after it may tell anything
  // again.
  tween.Complete();
  world.Pass(0.2);
  EXPECT_EQ(told, "step end ");
}

TEST_F(TweenTest, DiesWithItsObjectAndSetsNothingAnyMore) {
  Tween::Run(coin, 1, [this](float) { told += "step "; }).OnEnd(Tell("end")).OnCutShort(Tell("cut"));
  world.Step(0.1);
  // Calls nothing by itself: the next frame finds the owner destroyed and cuts the tween short
  // before its step.
  coin.Destroy();
  world.Pass(1.5);
  EXPECT_EQ(told, "step cut ");
}

TEST_F(TweenTest, SurvivesASetterThatDestroysItsObject) {
  // Its own step destroys the owner, so neither OnStep nor OnEnd may follow. The tween below comes
  // later in the same frame and must be cut short before its first step.
  Tween::Run(coin, 0, [this](float) { coin.Destroy(); }).OnStep(Tell("step")).OnEnd(Tell("end"));
  Tween::Run(coin, 1, [this](float) { told += "other "; }).OnCutShort(Tell("cut"));
  world.Pass(0.3);
  EXPECT_EQ(told, "cut ");
}

TEST_F(TweenTest, AFailingSetterEndsOnlyItsOwnTween) {
  Tween::Run(coin, 1, [](float) { throw std::runtime_error("No setter"); }).OnCutShort(Tell("cut"));
  // It has reached its target and counts as ended before the callback throws, so x is still 1
  // below.
  Tween::MoveX(coin, 1, 0.5).OnEnd([] { throw std::runtime_error("No end"); });
  Tween::MoveY(coin, 1, 0.5);
  world.Pass(1);
  EXPECT_EQ(coin.transform.Position(), Vector3(1, 1));
  EXPECT_EQ(world.TakeErrors(), "No setter\nNo end\n");
  EXPECT_EQ(told, "cut ");
}

TEST_F(TweenTest, ItsEndMayStartAnotherOnTheSameObject) {
  // The new tween is added while the Player goes through its list, and has its first step in the
  // next frame.
  Tween::MoveX(coin, 1, 0).OnEnd([this] { Tween::MoveX(coin, 2, 0.1).OnEnd(Tell("end")); });
  world.Pass(0.3);
  EXPECT_EQ(coin.transform.Position().x, 2);
  EXPECT_EQ(told, "end ");
}

TEST_F(TweenTest, WhatGoesWithItMayStartOthers) {
  struct Last {
    ~Last() {
      // So many that the Player's list has to grow while the ended tween is being cleared away.
      for (int i = 0; i < 100; ++i) Tween::Scale(coin, 2, 0.1);
    }
    SceneObject& coin;
  };
  Tween::MoveX(coin, 1, 0.1).OnEnd([last = std::make_shared<Last>(coin)] {});
  // Still plays when the first one ends, so the list isn't empty at that moment.
  Tween::MoveY(coin, 1, 0.2);
  world.Pass(0.3);
  EXPECT_EQ(coin.transform.Scale(), Vector3(2, 2, 2));
}

TEST_F(TweenTest, ASequenceLosesNoTimeBetweenItsSteps) {
  const auto play = [this] {
    return Tween::Sequence({Tween::MoveX(coin, 1, 0.25).SetEase(Curve::Linear()),
                            Tween::Call(coin, Tell("there")),
                            Tween::MoveX(coin, 0, 0.25).SetEase(Curve::Linear()),
                            Tween::Call(coin, Tell("back")).OnCutShort(Tell("cut"))})
        .OnEnd(Tell("end"));
  };
  play();
  world.Pass(0.3);
  // The way back began at 0.25, not at the frame after it: 1 - 0.05 / 0.25 = 0.8.
  EXPECT_NEAR(coin.transform.Position().x, 0.8, 0.001);
  EXPECT_EQ(told, "there ");
  world.Pass(0.2);
  EXPECT_EQ(told, "there back end ");

  const Tween killed = play();
  world.Pass(0.2);
  EXPECT_TRUE(Tween::IsAnyOn(coin));
  killed.Kill();
  world.Pass(1);
  // Killed in its first step, yet the last one tells "cut", since Kill reaches steps whose turn
  // has not come.
  EXPECT_EQ(told, "there back end cut ");

  told.clear();
  play().Complete();
  EXPECT_EQ(coin.transform.Position().x, 0);
  EXPECT_EQ(told, "there back end ");

  Tween::Sequence({}).OnEnd(Tell("nothing"));
  world.Step(0.1);
  EXPECT_EQ(told, "there back end nothing ");
}

TEST_F(TweenTest, SomeRunSideBySideWithinASequence) {
  SceneObject& gone = world.scenes.Active().AddChild("gone");
  // The three start together at 0.2. The short one ends at 0.3, and at 0.4 y is halfway to 4. The
  // one of 9 seconds is cut short with its object, so the whole ends with the long one at 0.6.
  const Tween whole = Tween::Sequence(
      {Tween::MoveX(coin, 1, 0.2),
       Tween::Together({Tween::MoveX(coin, 2, 0.1).OnEnd(Tell("short")), Tween::MoveX(gone, 9, 9),
                        Tween::MoveY(coin, 4, 0.4).SetEase(Ease::Linear).OnEnd(Tell("long"))}),
       Tween::Call(coin, Tell("then"))});
  world.Pass(0.4);
  EXPECT_EQ(told, "short ");
  EXPECT_NEAR(coin.transform.Position().y, 2, 0.001);
  gone.Destroy();
  world.Pass(0.2);
  EXPECT_EQ(told, "short long then ");
  EXPECT_FALSE(whole.IsPlaying());

  told.clear();
  Tween::Together({Tween::MoveX(coin, 7, 1), Tween::MoveY(coin, 8, 2)}).OnEnd(Tell("end")).Complete();
  EXPECT_EQ(coin.transform.Position(), Vector3(7, 8));
  EXPECT_EQ(told, "end ");

  told.clear();
  Tween::Together({Tween::MoveX(coin, 0, 1), Tween::Fade(picture, 0, 1)})
      .OnEnd(Tell("end"))
      .OnCutShort(Tell("cut"));
  // Cuts short only the part on the coin; the fade plays on and keeps the whole alive.
  Tween::KillAll(coin);
  world.Pass(0.5);
  EXPECT_TRUE(Tween::IsAnyOn(picture));
  Tween::KillAll(picture);
  world.Step(0.1);
  EXPECT_EQ(told, "cut ") << "none of them has ended";
}

TEST_F(TweenTest, AStepThatWasCompletedBeforeItsTurnIsPassedOver) {
  const Tween first = Tween::MoveX(coin, 5, 1);
  // The empty Tween is left out. The first step is completed from outside at 0.2, and the move in
  // y takes its 0.1 seconds from there.
  Tween::Sequence({first, Tween(), Tween::MoveY(coin, 1, 0.1)}).OnEnd(Tell("end"));
  world.Pass(0.2);
  first.Complete();
  world.Pass(0.2);
  EXPECT_EQ(coin.transform.Position(), Vector3(5, 1));
  EXPECT_EQ(told, "end ");
}

TEST_F(TweenTest, NoTimeIsOverAtOnce) {
  // Run turns all three into 0, and a wait for the same time must be over in the same frame.
  for (const double seconds : {0., -1., double(NAN)}) {
    const Tween tween = Tween::MoveX(coin, 1, seconds);
    const TaskHandle wait =
        picture.Run([](double seconds) static->Task<> { co_await Seconds(seconds); }(seconds));
    world.Step(0.1);
    EXPECT_FALSE(tween.IsPlaying()) << seconds;
    EXPECT_FALSE(wait.IsRunning()) << seconds;
  }
}

TEST(EaseTest, EachBeginsAtZeroEndsAtOneAndPassesItsOwnMiddle) {
  for (const auto& [name, ease] : NamedValues(Ease())) {
    EXPECT_EQ(Apply(ease, 0), 0) << name;
    EXPECT_EQ(Apply(ease, 1), 1) << name;
    // Close to either end the value must be close too, so an ease that jumps there would fail.
    EXPECT_NEAR(Apply(ease, 0.0001f), 0, 0.02) << name;
    EXPECT_NEAR(Apply(ease, 0.9999f), 1, 0.02) << name;
    if (name.starts_with("InOut")) EXPECT_NEAR(Apply(ease, 0.5f), 0.5, 0.001) << name;
  }
  // Worked by hand: 1 - sqrt(1 - 0.36) = 0.2 and 1 - 0.5^3 = 0.875. OutBack passes its target
  // before it settles.
  EXPECT_FLOAT_EQ(Apply(Ease::InCirc, 0.6f), 0.2f);
  EXPECT_FLOAT_EQ(Apply(Ease::OutCubic, 0.5f), 0.875f);
  EXPECT_GT(Apply(Ease::OutBack, 0.7f), 1);
}

TEST(CurveTest, IsHeldFlatOutsideItsKeys) {
  // Two keys at 2 make the jump, and the later one counts there: 6. From it the line falls to 2 at
  // 4, so 3 gives 4.
  const Curve lines{{1, 0}, {2, 4}, {2, 6}, {4, 2}};  // with a jump
  const Curve none;
  // At 0.5 a quarter of the time has passed: 3 * 0.25^2 - 2 * 0.25^3 = 0.15625, times 10.
  const Curve smooth = Curve::EaseInOut(0, 0, 2, 10);
  const std::tuple<const Curve&, float, float> cases[] = {
      {lines, 0, 0},   {lines, 1.5f, 2}, {lines, 2, 6},           {lines, 3, 4},   {lines, 9, 2},
      {smooth, -1, 0}, {smooth, 1, 5},   {smooth, 0.5f, 1.5625f}, {smooth, 3, 10}, {none, 1, 0},
  };
  for (const auto& [curve, time, value] : cases) EXPECT_FLOAT_EQ(curve.Evaluate(time), value) << time;
}

}  // namespace engine
