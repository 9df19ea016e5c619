#pragma once

#include "app/features/SupportRateUsCommand.h"
#include "ui/menu/IMenuOperations.h"
#include "ui/windows/WindowOf.h"

namespace ui {

enum class RateUsChoice { Close, ThumbsUp, ThumbsDown };

// Asks players whether they like the game. Who does is led to the store, who doesn't to the support. The
// server hears of each step, and chooses when to ask.
class RateUs : public WindowOf<WindowType::RateUs, std::function<void(RateUsChoice)>> {
 public:
  static constexpr const char* askCounterKey = "RateUs_AskCounter";  // in the preferences

  // Those who have been asked before aren't asked again whether they like it, only to rate it.
  static void CreateInfoAndTryOpen(engine::Ref<IUserExperienceOperations> userExperience,
                                   engine::Ref<app::ISupportRateUs> rateUsCommand);

  void OnRateUs() { Choose(RateUsChoice::ThumbsUp, "thumbs_up"); }
  void OnComment() { Choose(RateUsChoice::ThumbsDown, "thumbs_down"); }
  DESCRIBE(RateUs, (WindowOf), OnRateUs, OnComment)

 private:
  void Choose(RateUsChoice choice, const std::string& action);
};

}  // namespace ui
