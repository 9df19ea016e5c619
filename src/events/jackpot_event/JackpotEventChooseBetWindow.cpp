/*
 * Hangs the event's bells in the bet chooser. SetJackpots remembers the slot, and Open starts a
 * task that loads the row and refreshes it each second until the slot has no jackpots left. The
 * task reads the remembered slot, so that must be set first.
 */
#include "JackpotEventView.h"
#include "engine/World.h"
#include "events/jackpots/ChooseBetWindow.h"
#include "ui/FeaturePlace.h"
#include "ui/PieceOfBundle.h"

namespace events::jackpot_event {

// Offers the event's bets in a slot that has some of its jackpots, which hang above them.
class JackpotEventChooseBetWindow : public jackpots::BetButtons {
 public:
  bool Suits(const Jackpots& jackpots) const override {
    // The first jackpot speaks for all of them; the cast gives null for one of another kind.
    return !jackpots.empty() && dynamic_cast<const JackpotEventData*>(jackpots.front().get());
  }
  // Needs a list that isn't empty, which Suits has checked.
  void SetJackpots(const Jackpots& jackpots) override { _slotId = jackpots.front()->SlotId(); }
  void Open() override {
    BetButtons::Open();
    Run(HangBells());
  }
  void Close() override {
    // Ends the refreshing, or a load still under way, before the base class closes.
    StopTasks();
    BetButtons::Close();
  }

  engine::Ref<engine::SceneObject> bells;
  std::string piece;  // of the event's bundle
  DESCRIBE(JackpotEventChooseBetWindow, (BetButtons), bells, piece)

 private:
  engine::Task<> HangBells() {
    const auto row = co_await ui::LoadPiece(bells, piece);
    if (!row) co_return;
    while (row->Get<JackpotEventRow>()->ShowJackpotsOf(_slotId)) co_await engine::Seconds(1);
  }

  std::string _slotId;
};
REGISTER(JackpotEventChooseBetWindow)
static const ui::PartOfPlace inSlot("BetChooser", "jackpot-event/bet-chooser");

}  // namespace events::jackpot_event
