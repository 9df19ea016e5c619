/*
 * Drives a controller by switching its object on and off and reads what reached the animator as
 * one line of text. The fixture builds a world with an animator that has three triggers, a bool
 * and an int, and puts the controller on a second object. Take clears the triggers but leaves the
 * bool and the int as they are, so the expectations of a test build on each other and their order
 * matters.
 */
#include "ActivateAnimatorController.h"
#include "AnimatorExtensions.h"
#include "engine/TestWorld.h"

namespace framework {
namespace {

using Kind = engine::AnimatorStates::Kind;

struct ActivateAnimatorControllerTest : testing::Test {
  std::string Take() {  // what the animator was told
    std::string told;
    for (const char* trigger : {"onEnable", "onDisable", "init"}) {
      if (animator.IsTriggerSet(trigger)) told += std::string(trigger) + " ";
      animator.ResetTrigger(trigger);
    }
    return told + (animator.GetBool("isEnabled") ? "on " : "off ") +
           std::to_string(animator.GetInteger("state"));
  }

  engine::TestWorld world;
  engine::AnimatorStates states;
  // Members are set up in the order of their declaration, so world and states must stand before
  // this one, and this one before controller.
  engine::Animator& animator =
      world.scenes.Active().AddChild("Animator").Add<engine::Animator>([&](auto& added) {
        states.states.emplace_back().name = "Idle";
        states.parameters = {{"onEnable", Kind::Trigger},
                             {"onDisable", Kind::Trigger},
                             {"init", Kind::Trigger},
                             {"isEnabled", Kind::Bool},
                             {"state", Kind::Int}};
        added.states = &states;
      });
  engine::SceneObject& object = world.scenes.Active().AddChild("Object");
  ActivateAnimatorController& controller =
      object.Add<ActivateAnimatorController>([&](auto& added) { added.animator = &animator; });
};

TEST_F(ActivateAnimatorControllerTest, TellsTheAnimatorWhetherItIsShown) {
  EXPECT_EQ(Take(), "off 0") << "at first there is nothing to tell";
  object.SetActive(false);
  EXPECT_EQ(Take(), "onDisable off 2");
  object.SetActive(true);
  EXPECT_EQ(Take(), "onEnable on 1");
  // With "0" as its name the int stays at 1, and the unknown trigger is left out, so hiding the
  // object changes the bool alone.
  controller.setStateInt = "0";
  controller.disableTrigger = "unknown";
  object.SetActive(false);
  EXPECT_EQ(Take(), "off 1");
  controller.setStateInt = "state";
  // The object is still hidden, so telling anew gives off and 2.
  controller.AnimatorReactve();
  EXPECT_EQ(Take(), "init off 2");
}

TEST_F(ActivateAnimatorControllerTest, TellsItAnewAFrameLater) {
  object.Add<ActivateAnimatorControllerReactve>(
      [&](auto& added) { added.activateAnimatorController = &controller; });
  EXPECT_EQ(Take(), "off 0");
  world.Step(0.1);
  EXPECT_EQ(Take(), "init on 1");
}

TEST_F(ActivateAnimatorControllerTest, KnowsItsParameters) {
  using namespace AnimatorExtensions;
  EXPECT_TRUE(HasParameter(animator, "state"));
  EXPECT_FALSE(HasParameter(animator, "State"));
  EXPECT_TRUE(HasParameterOfType(animator, "state", Kind::Int));
  EXPECT_FALSE(HasParameterOfType(animator, "state", Kind::Bool));
}

}  // namespace
}  // namespace framework
