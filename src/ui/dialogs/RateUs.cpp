/*
 * Leads the player through the questions in one coroutine, AskForRating, where each question is a
 * task that ends with the answer. Players who haven't been counted yet choose between thumbs up
 * and down; later ones go straight to the question about the store. The store and the support open
 * only after the server has taken the step. The counter grows with the store question, so whoever
 * turns thumbs down is asked the same again next time.
 */
#include "RateUs.h"

#include "ThanksWindow.h"
#include "engine/Answer.h"
#include "engine/platform/Device.h"
#include "engine/platform/Preferences.h"
#include "framework/frame/CoroutineHelper.h"
#include "framework/texts/Locale.h"
#include "framework/texts/LocaleExtension.h"
#include "ui/RunActionOnUnpause.h"
#include "ui/windows/MessageBox.h"

namespace ui {

using namespace engine;
using framework::Locale;

REGISTER_WINDOW(RateUs, RateUs::Show())

void RateUs::Choose(RateUsChoice choice, const std::string& action) {
  // A copy, since the callback is fired only after Close.
  const auto onChoice = Opened();
  TrackAction(action);
  Close();
  Fire(onChoice, choice);
}

// True once the server has taken it.
static Task<bool> Tell(Ref<app::ISupportRateUs> command, std::string action) {
  const Answer answer;
  command->SupportRateUs(action, answer.Success(), answer.Failure());
  co_return bool(co_await answer);
}

// Cancelling is the first answer, and whatever else closes the box.
static Task<bool> Agrees(std::string title, std::string question, std::string cancel, std::string agree) {
  MessageBoxParameters parameters;
  parameters.title = std::move(title);
  parameters.question = std::move(question);
  parameters.answers = {std::move(cancel), std::move(agree)};
  const Answer<int> answer;
  parameters.onAnswer = answer.Success();
  MessageBox::Show(std::move(parameters));
  // Answers count from 0, so 1 agrees and 0 cancels; no answer at all is taken as 0.
  co_return (co_await answer).value_or(0) > 0;
}

static Task<RateUsChoice> AskWhetherItIsLiked() {
  const Answer<RateUsChoice> answer;
  // Closing without a choice gives an answer too; otherwise the coroutine would go on waiting.
  RateUs::Show(answer.Success(), [close = answer.Success()] { close(RateUsChoice::Close); });
  co_return (co_await answer).value_or(RateUsChoice::Close);
}

static Task<bool> AgreesToOpenStore() {
  const bool isApple = Device::Facts().platform == Platform::IPhone;
  const std::string question =
      framework::LocaleExtension::GetText(Locale::CurrentLocale(), "support_mbox_market_warn_message",
                                          {{"market_name", isApple ? "App Store" : "Google Play"}});
  // Counted when the question is put, whatever the answer: thumbs up and then cancelling still
  // leaves the counter at 1.
  Preferences::SetInteger(RateUs::askCounterKey, Preferences::GetInteger(RateUs::askCounterKey) + 1);
  return Agrees(Locale::GetText("support_mbox_market_warn_header"), question,
                Locale::GetText("mbox_answer_cancel"), Locale::GetText("mbox_answer_ok"));
}

static Task<> AskForRating(Ref<IUserExperienceOperations> userExperience, Ref<app::ISupportRateUs> command) {
  command->SupportRateUs("show", nullptr, nullptr);
  const bool isFirstTime = Preferences::GetInteger(RateUs::askCounterKey) < 1;
  const RateUsChoice choice = isFirstTime ? co_await AskWhetherItIsLiked() : RateUsChoice::ThumbsUp;

  if (choice == RateUsChoice::ThumbsUp) {
    // The order matters. The server hears of the rating only after the player agrees, and the menu
    // is checked last because it may have gone during the waits.
    if (!co_await AgreesToOpenStore() || !co_await Tell(command, "rate") || !userExperience) co_return;
    // Set up before the store opens, so that the thanks are ready for the player's return.
    RunActionOnUnpause::Run([] { ThanksWindow::Show({.reason = ThanksWindowInfo::Reason::RatedUs}); });
    userExperience->RateUs();
  } else if (choice == RateUsChoice::ThumbsDown &&
             co_await Agrees(Locale::GetText("support_mbox_header"), Locale::GetText("support_mbox_message"),
                             Locale::GetText("mbox_answer_cancel"),
                             Locale::GetText("support_mbox_answer_give_feedback"))) {
    if (co_await Tell(command, "support") && userExperience) userExperience->Support();
  } else {
    // Reached by closing the first window and by declining to give feedback. Declining the store
    // sends nothing more.
    command->SupportRateUs("close", nullptr, nullptr);
  }
}

void RateUs::CreateInfoAndTryOpen(Ref<IUserExperienceOperations> userExperience,
                                  Ref<app::ISupportRateUs> rateUsCommand) {
  framework::CoroutineHelper::Start(AskForRating(userExperience, rateUsCommand));
}

}  // namespace ui
