/*
 * Runs the event's main window and its welcome. Each new config passes through Update, which shows
 * either the cards for sale or the one in play. What the player does goes to the server as a named
 * deed, by Play or, where coins are paid out, by Collect. Both note in _hasFailed whether it
 * worked, and together with _hasCard this decides if the window can be closed: a card in play
 * holds the player here until a deed fails.
 */
#include "ScratchCardEventWindow.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "app/player/UserServices.h"
#include "engine/motion/Tween.h"
#include "framework/texts/Locale.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/texts/Number.h"
#include "ui/windows/MessageBox.h"
#include "ui/windows/WindowService.h"

namespace events::scratch_card {

using namespace engine;
using framework::Locale;

REGISTER_EVENT_WINDOW(ScratchCardEventWindow, "scratch", ScratchCardEventWindow::Open())
REGISTER_EVENT_WINDOW(ScratchCardEventWelcomeWindow, "scratch", ScratchCardEventWelcomeWindow::Open())
static const AddEvent<ScratchCardEvent> scratchCard(
    16, {.configuration = "eventScratch.config",
         .saysWhoAsks = false,
         .bundle = "events/scratchcardevent/",
         .window = "MainWindow",
         .lowerBanner = "LobbyBanner",
         .hint = "HintContentView",
         .bankBanner = "events/scratchcardevent/*_bank:*BankBanner",
         .smallBankBanner = "events/scratchcardevent/*_bank:*BotBankBanner",
         .changesBank = true,
         .openWindow = ScratchCardEventWindow::OpenWhatIsNext,
         .news = "eventScratch",
         .reminder = "lucky_scratch_event_endingsoon_reminder",
         .dailyReminder = "lucky_scratch_event_everyday_reminder",
         .reminderTiming = notifications::EventReminders::Timing::Exact});

namespace {

// Carries no data of its own: OnOpen knows by the type alone that the rules must be shown first.
struct ScratchCardEventWindowInfo : ui::BaseWindowInfo {
  ScratchCardEventWindowInfo() : BaseWindowInfo(ScratchCardEventWindow::type) {}
};

}  // namespace

void ScratchCardEventWindow::OpenWhatIsNext(std::function<void()> onClose) {
  const auto open =
      TheEvent().Now().isNew ? ScratchCardEventWelcomeWindow::Open : ScratchCardEventWindow::Open;
  open(std::move(onClose));
}
void ScratchCardEventWindow::OpenWithInfo() { Show(std::make_shared<ScratchCardEventWindowInfo>()); }

// The slot behind is silent meanwhile.
void ScratchCardEventWindow::OnEnable() { ui::AudioPlayer::MuteChanel(ui::Channels::IconFX); }
void ScratchCardEventWindow::OnDisable() {
  EventWindow::OnDisable();
  ui::AudioPlayer::UnmuteChanel(ui::Channels::IconFX);
}

void ScratchCardEventWindow::OnOpen() {
  _hasCard = _hasFailed = false;
  rewardView->Forget();
  infoView->Close();
  // A crystal may have been left in mid-flight when the window was last closed.
  flyingCrystal->SetActive(false);
  if (!dynamic_cast<const ScratchCardEventWindowInfo*>(GetInfo().get())) return;
  ShowInfoView();
  Run(PointToFirstCard());
}

// Whoever has just read the rules sees where to begin.
Task<> ScratchCardEventWindow::PointToFirstCard() {
  co_await Until([this] { return !infoView->Owner().IsActive(); });
  SceneObject& card = cards.front()->Owner();
  co_await Tween::Run(card, 1.6, [&card](float part) {
    constexpr float height = 0.04f, beats = 2;
    // The absolute sine gives two beats that never go below the normal size: 1.04 at a quarter of
    // the time, 1 at half, 1.04 at three quarters, and 1 again at the end.
    card.transform.SetScale(1 + height * std::abs(std::sin(part * beats * std::numbers::pi_v<float>)));
  });
}

void ScratchCardEventWindow::Update(const ScratchCardEventConfig& now) {
  timer->StartTimer(now.endIn);
  crystalsLabel->SetText(ui::Number(now.crystalsCount));
  rewardView->ShowData(now.box);
  for (const auto& card : cards) card->ShowData(now);
  // Set before the views are switched, as the close button below and later OnEventOver, Play and
  // Collect rely on it.
  _hasCard = now.activeScratchCard.has_value();
  cardsView->SetActive(!_hasCard);
  activeCard->Owner().SetActive(_hasCard);
  if (_hasCard) activeCard->ShowData(*now.activeScratchCard);
  closeBtn->SetActive(!_hasCard || _hasFailed);
}

// The server has scratched the card in play to its end, and has paid for it.
void ScratchCardEventWindow::OnEventOver() {
  if (_hasCard) {
    // The payment was made without a deed from this window, so the player's data here doesn't have
    // it yet.
    app::ServiceProvider::userServices->RefreshUserData();
    ui::MessageBox::Show({"", Locale::GetText("scratch_over"), {Locale::GetText("ok")}});
  }
  Close();
}

// --- What the player does

// A card is played to its end, unless the server is in trouble.
void ScratchCardEventWindow::Play(const std::string& deed, const framework::JsonObject& arguments) {
  // The reply may come after the window is gone, hence IfAlive around a callback that uses its
  // members.
  TheEvent().Do(deed, arguments, IfAlive(this, [this](const framework::JsonObject& reply) {
                  _hasFailed = !reply;
                  // Update's rule is applied again, because the flag it depends on has just
                  // changed.
                  closeBtn->SetActive(!_hasCard || _hasFailed);
                }));
}

void ScratchCardEventWindow::Buy(CardType type) {
  const auto card = std::ranges::find(Now().cards, type, &ScratchCardData::type);
  if (Now().activeScratchCard || card == Now().cards.end()) return;
  // A price of 50 sends a player with 49 crystals to the bank, while exactly 50 are enough.
  if (Now().crystalsCount < card->price) return OpenBank();
  Play("buy", {{"type", std::string(NameOf(type))}});
  // The flight doesn't wait for the reply and has no say in the purchase.
  Run(PayFor(type));
}

// While the server is asked.
Task<> ScratchCardEventWindow::PayFor(CardType type) {
  const auto card = std::ranges::find(cards, type, [](const auto& view) { return view->type; });
  // These are the views, not the config's cards that Buy searches. A type without a view is still
  // bought, just without sound and flight.
  if (card == cards.end()) co_return;
  ui::AudioPlayer::PlayOneShot(buySound, ui::Channels::Fx);
  flyingCrystal->transform.SetWorldPosition(crystalSource->transform.WorldPosition().Flat());
  flyingCrystal->SetActive(true);
  const Vector2 place = (*card)->Owner().transform.WorldPosition().Flat();
  // World space lets the crystal reach the card even if the two hang under different parents.
  co_await Tween::Move(*flyingCrystal, place, crystalFlyLength, Tween::Space::World).SetEase(Ease::InQuad);
  flyingCrystal->SetActive(false);
}

void ScratchCardEventWindow::Choose(const ScratchCardScratchPlace& place) {
  const auto& views = activeCard->mapCells;
  // Compares addresses, since it is the very object that was touched that counts and not its
  // content.
  const auto isIt = [&](const auto& view) { return &*view == &place; };
  const auto cell = std::ranges::find_if(views, isIt);
  // The index in the list is what the server gets, so the order of the views matters: the third
  // place is position 2.
  if (cell != views.end()) return Play("chooseItem", {{"position", int(cell - views.begin())}});
  const auto& factors = activeCard->multipliers;
  const auto factor = std::ranges::find_if(factors, isIt);
  // A place that isn't among the cells is taken for a factor, and those can be chosen only in gold
  // mode; before that the touch does nothing.
  if (Now().activeScratchCard && Now().activeScratchCard->IsGoldMode())
    Play("chooseMultiplier", {{"position", int(factor - factors.begin())}});
}

void ScratchCardEventWindow::ClaimScratches() {
  if (!Now().activeScratchCard) return;
  const ActiveScratchCard& card = *Now().activeScratchCard;
  // The factor applies to coins alone: 500 coins with a factor of 3 are shown as 1500. Collect
  // takes the sum and the name by value, as it goes on after this call has returned.
  Run(Collect(activeCard->rewardView->claimButton, card.Coins() * card.Factor(), "claimScratches"));
}
void ScratchCardEventWindow::ClaimChests() {
  Run(Collect(rewardView->collectBtn, Now().box.reward, "claimBoxes"));
}
Task<> ScratchCardEventWindow::Collect(Ref<SceneObject> button, int64_t coins, std::string deed) {
  // A second tap while the event is still busy is dropped, so it can't send the claim twice.
  if (TheEvent().IsBusy()) co_return;
  ui::Rewards rewards;
  // Without coins the list stays empty, but the claim is sent all the same.
  if (coins > 0) rewards.push_back({app::ResourceType::Coins, coins});
  _hasFailed = !co_await TheEvent().Collect(button, rewards, deed);
  closeBtn->SetActive(!_hasCard || _hasFailed);
}

void ScratchCardEventWindow::OpenBank() { ui::WindowService::ShowBank("Scratch event"); }

bool ScratchCardEventWindow::TryClose() {
  if (infoView->Owner().IsActive())
    infoView->Close();
  else if (closeBtn->IsActive())
    Close();
  // The answer is the same when nothing was closed, as with a card in play and the rules shut.
  return true;
}

// --- The welcome

void ScratchCardEventWelcomeWindow::Update(const ScratchCardEventConfig& now) {
  crystalsLabel->SetText(ui::Number(now.crystalsCount));
  timer->StartTimer(now.endIn);
}

void ScratchCardEventWelcomeWindow::OpenCards() {
  ScratchCardEventWindow::OpenWithInfo();
  Close();
}

void ScratchCardEventWelcomeWindow::OnClosed() {
  EventWindow::OnClosed();
  // The first showing is reported on closing, not on opening.
  TheEvent().TrackFirstTimeShow();
}

}  // namespace events::scratch_card
