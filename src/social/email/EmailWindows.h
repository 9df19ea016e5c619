#pragma once

#include "EmailForm.h"
#include "ui/windows/WindowOf.h"

// What the player sees of the game's letters. All but the last window hold an EmailForm.
namespace social {

class EmailSubscribeWindow : public ui::WindowOf<ui::WindowType::EmailSubscribeWindow> {
 public:
  static constexpr auto WAS_WINDOW_OPTION = "wasSubscribeWindow";  // the server keeps that the player saw it
  DESCRIBE(EmailSubscribeWindow, (WindowOf))

 protected:
  void Fill(const ui::Nothing&) override;
};

// The same for more, while a clock runs.
class EmailSubscribeTimedWindow : public ui::WindowOf<ui::WindowType::EmailSubscribeTimedWindow> {
 public:
  DESCRIBE(EmailSubscribeTimedWindow, (WindowOf))
};

class EmailChangeWindow : public ui::WindowOf<ui::WindowType::EmailChangeWindow> {
 public:
  DESCRIBE(EmailChangeWindow, (WindowOf))
};

// Their letter still waits to be opened.
class EmailActivationReminderWindow : public ui::WindowOf<ui::WindowType::EmailActivationReminderWindow> {
 public:
  DESCRIBE(EmailActivationReminderWindow, (WindowOf))
};

// The address is confirmed, and the reward can be taken.
class EmailRewardWindow : public ui::WindowOf<ui::WindowType::EmailRewardWindow> {
 public:
  void CollectReward();
  bool TryClose() override;

  engine::Ref<EmailRewardView> rewardView;
  engine::Ref<ui::PressedLook> button;  // from which it flies
  DESCRIBE(EmailRewardWindow, (WindowOf), rewardView, button, CollectReward)

 protected:
  void Fill(const ui::Nothing&) override;

 private:
  bool _isBusy = false;
};

}  // namespace social
