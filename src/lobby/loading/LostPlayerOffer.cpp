/*
 * An endless loop waits until the client reports a lost player, lets the trouble have time to
 * pass, and then asks in a message box whether to begin anew. The screen lock is open only while
 * the question stands, and is taken again before the answer is acted on.
 */
#include "LostPlayerOffer.h"

#include "app/player/ClientInfo.h"
#include "app/services/ServiceProvider.h"
#include "engine/Answer.h"
#include "framework/texts/Locale.h"
#include "ui/screen/ScreenLock.h"
#include "ui/windows/MessageBox.h"

namespace lobby {

REGISTER(LostPlayerOffer)

using namespace engine;
using framework::Locale;

static bool IsPlayerLost() {
  const auto* client = app::ServiceProvider::clientInfo.Find();
  return client && client->trouble.isPlayerLost;
}

Task<> LostPlayerOffer::Offer() {
  while (true) {
    co_await Until(IsPlayerLost);
    co_await RealSeconds(patience);
    // The trouble passed during the pause, so nobody is asked and the wait starts over.
    if (!IsPlayerLost()) continue;

    const Answer<int> answer;
    ui::MessageBoxParameters question(
        Locale::GetText("begin_anew_title"),
        app::ServiceProvider::clientInfo->trouble.why + " " + Locale::GetText("begin_anew_question"),
        {Locale::GetText("begin_anew_wait"), Locale::GetText("begin_anew_button")}, answer.Success(), true,
        false);
    question.showAfterSceneLoad = false;
    ui::ScreenLock::Unlock();
    ui::MessageBox::Show(std::move(question));
    // Answers count from 0 in the order of the captions: 0 is to wait, 1 is to begin anew.
    const bool wantsIt = co_await answer == 1;
    ui::ScreenLock::Lock();
    // Checked once more, since the trouble may have ended while the question stood open, and then
    // the old player has to be kept.
    if (wantsIt && IsPlayerLost()) app::ServiceProvider::clientInfo->BeginAnew();
  }
}

}  // namespace lobby
