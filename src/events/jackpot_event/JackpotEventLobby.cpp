/*
 * Shows a slot's jackpots on its lobby tile. The controller updates on each change of the event
 * and each second; it loads the view when the slot first has jackpots, then hands them over and
 * shows or hides it. The view keeps its own copies and runs a separate loop that slides from one
 * jackpot to the next, using two bells in turn.
 */
#include "JackpotEventLobby.h"

#include "app/slot_list/SlotGameSlotsInfo.h"
#include "engine/World.h"
#include "engine/motion/Tween.h"
#include "ui/FeaturePlace.h"
#include "ui/PieceOfBundle.h"

namespace events::jackpot_event {

using namespace engine;

REGISTER(JackpotEventAnimatedView)
REGISTER(JackpotEventLobbyItemController)
static const ui::PartOfPlace onTile("Tile", "jackpot-event/tile");

// --- The view

void JackpotEventAnimatedView::ShowJackpots(const std::vector<const JackpotEventData*>& jackpots) {
  // Copies, because the pointers lead into the event's state, and TakeTurns reads the jackpots
  // between updates.
  _jackpots.clear();
  for (const JackpotEventData* jackpot : jackpots) _jackpots.push_back(*jackpot);
  const bool isSingle = jackpots.size() == 1;
  multipleJackpotTitle->SetActive(!isSingle);
  // The index is the tier's number. With several jackpots no single title is shown.
  for (size_t i = 0; i < singleJackpotTitles.size(); ++i)
    singleJackpotTitles[i]->SetActive(isSingle && i == size_t(jackpots.front()->type));
  shown->UpdateData(Jackpot(_turn));
}

Task<> JackpotEventAnimatedView::TakeTurns() {
  next->Owner().transform.SetPosition(closedPosition);
  for (;;) {
    co_await Seconds(jackpotWaitTime);
    // A lone jackpot rests, but the loop goes on in case more arrive.
    if (_jackpots.size() < 2) continue;
    next->UpdateData(Jackpot(_turn + 1));
    const Vector2 place = shown->Owner().transform.Position().Flat();
    // Leaves by the side opposite to where the next one waits: from x 0, with closedPosition.x at
    // 300, it goes to -300.
    const Tween leave = Tween::MoveX(shown->Owner(), place.x - closedPosition.x, jackpotAnimateTime);
    co_await Tween::Together({leave, Tween::Move(next->Owner(), place, jackpotAnimateTime)});
    // The bell that has just arrived becomes shown, so later updates reach the visible one. The
    // other goes back outside for the next turn.
    std::swap(shown, next);
    ++_turn;
    next->Owner().transform.SetPosition(closedPosition);
  }
}

// --- The tile

void JackpotEventLobbyItemController::OnStart() {
  LobbyItemElement::OnStart();
  _event += TheEvent().OnChange.Connect([this] { Update(); });
  _event += TheEvent().OnJackpotUpdate.Connect([this] { Update(); });
}

void JackpotEventLobbyItemController::Setup(const app::SlotAvailabilityInfo& info, bool, bool) {
  _slotId = info.name;
  Update();
}

void JackpotEventLobbyItemController::Update() {
  const auto jackpots = TheEvent().JackpotsOf(_slotId);
  if (jackpots.empty()) return Show(false);
  if (!_view) {
    // Updates come each second, so a load under way must not be started twice. If it brought
    // nothing, the next update tries again.
    if (!_loading.IsRunning()) _loading = Run(Load());
    return;
  }
  const app::SlotInfo* const slot = app::SlotGameSlotsInfo::Current().GetInfo(_slotId);
  _view->slotName->SetText(slot ? slot->SlotName() : "");
  _view->ShowJackpots(jackpots);
  Show(true);
}

void JackpotEventLobbyItemController::Show(bool isShown) {
  if (_view) _view->Owner().SetActive(isShown);
  // Raised only when the visibility changes, not at each second's update.
  if (std::exchange(_isShown, isShown) != isShown) GetWorld().Raise(OnJackpotViewChange);
}

Task<> JackpotEventLobbyItemController::Load() {
  const auto view = co_await ui::LoadPiece(&Owner(), piece);
  if (!view) co_return;
  _view = view->Get<JackpotEventAnimatedView>();
  // The jackpots may have changed or gone during the load, so they are asked for again.
  Update();
}

}  // namespace events::jackpot_event
