/*
 * Fills the window for a new slot: a lobby tile for the slot itself and labels for the level's
 * other gifts. The window has its own progress manager, which it shares with the tile, so that the
 * start and end of a download redraw it.
 */
#include "NewSlotWindow.h"

#include "framework/texts/Locale.h"
#include "framework/texts/LocaleExtension.h"
#include "ui/texts/Number.h"

namespace lobby {

using framework::Locale;
namespace LocaleExtension = framework::LocaleExtension;

// Nobody leaves the scene of the trial.
static NewSlotWindowInfo SlotForTrial() {
  // Each value is above zero and there are bets, so the trial shows all four labels.
  const auto level = std::make_shared<app::LevelUpData>();
  level->level = 2;
  level->reward = 1'500;
  level->collectionPacks = 1;
  level->availableBets = {100, 500, 2'500};
  app::SlotAvailabilityInfo slot;
  slot.name = "Starter";
  slot.isAvailable = true;
  return {std::move(slot), true, level};
}
REGISTER_WINDOW(NewSlotWindow, NewSlotWindow::Show(SlotForTrial()))
REGISTER(NewSlotWindowLevelInfoView)

void NewSlotWindowLevelInfoView::ShowData(const app::LevelUpData& level) {
  const auto& locale = Locale::CurrentLocale();
  // Hides the label's parent, so that whatever belongs to the label goes with it.
  const auto show = [](const auto& label, bool isShown, const std::string& text) {
    label->Owner().Parent()->SetActive(isShown);
    label->SetText(text);
  };
  show(levelLabel, level.level > 0, LocaleExtension::GetText(locale, "from_level", level.level, "level"));
  show(ticketsLabel, level.collectionPacks > 0, std::to_string(level.collectionPacks));
  show(coinsLabel, level.reward > 0, "+" + LocaleExtension::GetNumberToText(locale, level.reward));
  const auto& bets = level.availableBets;
  // Shows the last bet, 2,500 in the trial, so the list has to be in rising order. An empty list
  // has no last element to ask for.
  show(betsLabel, !bets.empty(), bets.empty() ? "" : ui::Number(bets.back()));
  // Comes last, since it arranges what the lines above have shown or hidden.
  if (const auto aligner = Owner().Get<ui::AlignObjects>()) aligner->ForceAlign();
}

void NewSlotWindow::OnCreate() {
  _progressManager = std::make_shared<LobbyProgressManager>();
  const auto update = [this] { slotItem->UpdateItem(); };
  _connections += _progressManager->BundleLoadStart.Connect(update);
  _connections += _progressManager->BundleLoadComplete.Connect(update);
  _connections += slotItem->OnDownloadBtnUpdate.Connect([](bool isLoaded) {
    // Once this slot is loaded, the next one is fetched ahead.
    if (isLoaded) app::ServiceProvider::slotPreloader->PreloadNextSlot(true);
  });
}

void NewSlotWindow::Fill(const NewSlotWindowInfo& info) {
  slotItem->SetupNewInfo({.info = info.slot,
                          .progressManager = _progressManager,
                          .hideHints = [this] { slotItem->HideHint(); },
                          .comingSoonInfo = std::nullopt,
                          .noInteractionState = info.isJourney},
                         true);
  playButton->SetActive(!info.isJourney);
  // The level data must be set; it is used without a check.
  levelInfoView->ShowData(*info.levelUpData);
}

}  // namespace lobby
