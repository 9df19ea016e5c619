/*
 * Holds the two booster windows and the lobby component that opens them. The start window hands
 * over a booster the player owns; Take and TryClose both go through Begin to Collect, which claims
 * the coins, may show the quests on the map and then closes the window. The X3 window presents the
 * booster on sale and leads to the bank. The lobby component runs OpenWindows at its start and
 * when the presenter reports a change, looking first for new boosters and then for an offer to
 * announce.
 */
#include "CQProgressBoosterEventStartWindow.h"

#include "framework/texts/Locale.h"
#include "framework/texts/StringUtils.h"
#include "lobby/StartTurns.h"
#include "lobby/tutorial/TutorialSystem.h"
#include "ui/FeaturePlace.h"
#include "ui/texts/Number.h"
#include "ui/texts/TextWith.h"
#include "ui/windows/WindowService.h"

namespace sibling::quest_map {

using namespace engine;
using framework::Locale;
using framework::StringUtils::TimeToString;
using Presenter = CobbletonProgressBoosterEventPresenter;

REGISTER_WINDOW(CQProgressBoosterEventStartWindow,
                CQProgressBoosterEventStartWindow::Show({{.duration = 600, .mode = 2, .coins = 2500}}))
REGISTER_WINDOW(CQProgressBoosterX3StartWindow,
                CQProgressBoosterX3StartWindow::Show({.endIn = 3600, .duration = 1800, .mode = 3}))
REGISTER(CQProgressBoosterEventLobbyController)
static const ui::PartOfPlace inLobby("Lobby", "booster/lobby");

// --- One that the player has been given

static Ref<LobbySlotXIslandsController> FindMap() {
  return World::Current().scenes.Active().Find<LobbySlotXIslandsController>();
}

// Its button says PLAY.
static bool IsOfSale(const CQProgressBoosterInfo& booster) {
  return booster.type == CQProgressBoosterType::endless_sale;
}

// Tries three things in order: the first booster if it is new, the offer, and the map's quests.
// The window that opens receives onClose; if neither does, it is fired here, so that the caller
// isn't left waiting.
void CQProgressBoosterEventStartWindow::OpenWhatIsNext(std::function<void()> onClose) {
  const auto map = FindMap();
  const auto* const first = Presenter::Current().First();
  const bool isKnown = !Presenter::Current().IsBusy();  // its coins may have been taken
  if (first && !first->wasWindow && isKnown) return Show({*first, map}, std::move(onClose));
  if (const auto* const offer = Presenter::Current().OnSale())
    return CQProgressBoosterX3StartWindow::Show(*offer, std::move(onClose));
  if (map) map->ShowQuestWindow();
  Fire(onClose);
}

void CQProgressBoosterEventStartWindow::Fill(const CQProgressBoosterToStart& opened) {
  using enum CQProgressBoosterType;
  const CQProgressBoosterInfo& booster = opened.booster;
  icon->ShowData(booster);
  timeLabel->SetText(TimeToString(booster.duration, false));
  coinsRoot->SetActive(booster.coins > 0);
  coinsLabel->SetText(ui::Number(booster.coins));
  const bool isOfSale = IsOfSale(booster);
  // A type name that the enum doesn't have is read as Undefined, and so gets the general title,
  // description and button.
  titleLabel->SetText(Locale::GetText(booster.type == login ? "cq_booster_welcome"
                                      : isOfSale            ? "cq_booster_lets_go"
                                                            : "cq_booster_title"));
  descriptionLabel->SetText(ui::TextWith(isOfSale                  ? "descr_congrat"
                                         : booster.type == payment ? "descr_payment"
                                                                   : "descr_default",
                                         {{"booster", booster.mode}}));
  buttonLabel->SetText(Locale::GetText(isOfSale ? "play" : "collect"));
}

// A booster of type endless_sale leads to the quests even if the window was opened without a map,
// as its button promises. The others do so only under IsForMap.
void CQProgressBoosterEventStartWindow::Take() { Begin(IsOfSale(Opened().booster) || IsForMap()); }

// Closing collects as well. The window itself goes only with the Close at the end of Collect, so
// it can still be open when this returns.
bool CQProgressBoosterEventStartWindow::TryClose() {
  Begin(IsForMap());
  return true;
}

bool CQProgressBoosterEventStartWindow::IsForMap() const {
  return Opened().map && Opened().booster.mode == 2;
}

void CQProgressBoosterEventStartWindow::Begin(bool leadsToQuests) {
  // Further presses during the collection are ignored, so the coins aren't requested twice, and
  // the first way out decides whether the quests follow.
  if (!_collecting.IsRunning()) _collecting = Run(Collect(leadsToQuests));
}

// Whoever couldn't get its coins now is told so, and of the booster again on the next visit.
Task<> CQProgressBoosterEventStartWindow::Collect(bool leadsToQuests) {
  const CQProgressBoosterInfo booster = Opened().booster;
  co_await Run(Presenter::Current().CollectBooster(booster, collectButton));
  // The map is looked up after the wait, because the active scene may have changed meanwhile.
  // Without one the window just closes.
  if (const auto map = FindMap(); map && leadsToQuests) map->ShowQuestWindow();
  Close();
}

// --- The one on sale

void CQProgressBoosterX3StartWindow::Fill(const CQProgressBoosterInfo& offer) {
  icon->ShowData(offer);
  // Two times are shown here: endIn is what remains of the offer, duration is how long the booster
  // runs. With 3600 and 1800 the offer stands for an hour and the booster lasts half an hour.
  timer->StartTimer(offer.endIn, ClosesThis());
  rocketLabel->SetText(TimeToString(offer.duration, true));
  descriptionLabel->SetText(ui::TextWith("cq_booster_offer", {{"booster", offer.mode}}));
}

void CQProgressBoosterX3StartWindow::OpenBank() {
  ui::WindowService::ShowBank("X3StartWindow");
  Close();
}

// --- Both by themselves

void CQProgressBoosterEventLobbyController::OnStart() {
  const auto open = [this] {
    // A change during a pass needs no second one, since the pass reads the presenter's state after
    // its waits.
    if (!_opening.IsRunning()) _opening = Run(OpenWindows());
  };
  _change = Presenter::Current().OnChange.Connect(open);
  open();
}

Task<> CQProgressBoosterEventLobbyController::OpenWindows() {
  Presenter& boosters = Presenter::Current();
  co_await Until(
      [&] { return boosters.Running() && !boosters.IsBusy() && !lobby::TutorialSystem::IsBusy(); });
  // The exchange stands first, so the first pass uses up the flag even if showActivateWindow is
  // false. Later passes go straight on to the offer.
  if (std::exchange(_isFirst, false) && boosters.Now().showActivateWindow)
    boosters.CheckBoosters(Owner().Scene()->Find<LobbySlotXIslandsController>());
  // Tested before a turn is asked for, so that a lobby with nothing to announce doesn't take one.
  if (!boosters.IsToBeAnnounced() || !boosters.OnSale()) co_return;
  if (!co_await lobby::TakeTurnAtStart(lobby::StartGuest::Event)) co_return;
  // The offer may have run out during the wait for the turn. TakeNewOffer looks again and then
  // gives null, and no window opens.
  if (const auto* const offer = boosters.TakeNewOffer()) CQProgressBoosterX3StartWindow::Show(*offer);
}

}  // namespace sibling::quest_map
