/*
 * Plays message boxes with the real content folder and collects the answers in a log, which shows
 * what was answered and in which order. It covers one to six buttons, going back, the queue with
 * its repeated question, and numbers of answers that don't fit.
 */
#include <gtest/gtest.h>

#include "MessageBox.h"
#include "WindowManager.h"
#include "engine/TestWorld.h"
#include "engine/platform/Bundle.h"
#include "engine/touch/TouchItem.h"
#include "framework/values/Errors.h"

namespace ui {
namespace {

using namespace engine;

TEST(MessageBoxTest, HasAButtonForEachAnswerAndTellsWhichWasPressed) {
  TestWorld world;
  world.assets.Mount("", OpenFolder("content"));
  AddWindows(world.scenes.Active());
  WindowManager::Current().AllowOpenWindows(true);
  std::string log;
  // Half a second is enough for a box to open; the result is empty if none did.
  const auto ask = [&](const std::string& title, size_t count) {
    std::vector<std::string> answers;
    for (size_t i = 0; i < count; ++i) answers.push_back(std::to_string(i));
    MessageBox::Show({title, "?", answers, [&](int answer) { log += std::to_string(answer) + " "; }});
    world.Pass(0.5);
    return world.scenes.Active().Find<MessageBox>();
  };

  for (size_t count = 1; count <= 6; ++count) {
    // The first box has no title, to see its heading vanish.
    const auto box = ask(count == 1 ? "" : "Title", count);
    ASSERT_TRUE(box);
    EXPECT_EQ(box->heading->IsActive(), count > 1) << "no empty heading";
    std::string labels;
    for (const auto& button : box->buttons)
      if (button.button->IsActive()) labels += button.text->Text();
    // Label i is the number i, so the visible buttons followed by lastButton must read 0, 1, 2 and
    // so on.
    EXPECT_EQ(labels + box->lastButton.text->Text(), std::string("012345").substr(0, count));
    box->lastButton.button->Get<TouchItem>()->Click();
    world.Pass(0.5);
  }
  ask("", 2);
  WindowManager::Current().TryCloseActiveWindow();
  world.Pass(0.5);
  EXPECT_EQ(std::exchange(log, ""), "0 1 2 3 4 5 -1 ");

  // What is asked meanwhile waits, but nobody is asked the same twice.
  ask("Leaving?", 1);
  ask("Purchase failed", 2);
  ask("Leaving?", 1);
  // One round more than there are boxes: had the repeated question been queued, it would add
  // another 0.
  for (int i = 0; i < 3; ++i) {
    if (const auto box = world.scenes.Active().Find<MessageBox>()) box->OnLastButton();
    world.Pass(0.5);
  }
  EXPECT_EQ(log, "0 1 ");

  EXPECT_FALSE(ask("", 7)) << "there is no room for so many";
  // Seven answers fail in Fill, when the box opens, and end up among the world's errors. None at
  // all fail in Show, which throws at the caller.
  EXPECT_EQ(world.TakeErrors(), "Buttons layout not found for:7\n");
  EXPECT_THROW(ask("", 0), framework::ArgumentError);
}

}  // namespace
}  // namespace ui
