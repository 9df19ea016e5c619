/*
 * Decides when to tell the player of a better bet, and for which quests and bets that is
 * worthwhile. A new quest and each spin may start Teach, which waits until the slot is ready and
 * no window is open, and then checks again whether the hint still helps. The number of the last
 * lesson is saved under the quest's number, so a lesson isn't repeated. The two subclasses judge
 * just the bet; the timing is shared.
 */
#include "RecommendedBet.h"

#include "app/slot/SlotMachineExtension.h"
#include "engine/Finally.h"
#include "engine/platform/Preferences.h"
#include "ui/FeaturePlace.h"
#include "ui/windows/WindowManager.h"

namespace sibling::quest_map {

using namespace engine;
using events::quests::SlotXQuest;

REGISTER(BaseRecommendedBetTutor)
REGISTER(SlotXDecreaseBetTutor)
REGISTER(SlotXIncreaseBetTutor)
static const ui::PartOfPlace lower("Bet", "quests/lower-bet"), higher("Bet", "quests/higher-bet");

// --- When

void BaseRecommendedBetTutor::Init(Presenter presenter) {
  // Comes first, since the presenter used below is set there.
  BaseUIComponent::Init(std::move(presenter));
  _connections += _presenter->OnCurrentQuestUpdate.Connect([this] { OnQuest(); });
  _connections += _presenter->OnSpin.Connect([this] { OnSpin(); });
  // A quest may be there already, and no signal would tell of it.
  OnQuest();
}

void BaseRecommendedBetTutor::OnQuest() {
  const auto& quest = _presenter->CurrentQuest();
  // Further updates of the same quest must not set its spins back to 0.
  if (!quest || std::exchange(_quest, quest->Id()) == quest->Id()) return;
  _spinCount = 0;
  Begin(1);
}

// The player may have changed the bet before it.
void BaseRecommendedBetTutor::OnSpin() {
  const bool isPaid = _presenter->FreeSpinsLeft() <= 0 && _presenter->ReSpinsLeft() <= 0;
  if (isPaid) ++_spinCount;
  // With secondAtSpin = 10 the tenth paid spin asks for lesson 2. Other spins ask for lesson 1
  // again, which reaches a player whose bet was fine at first. The count is at least 1 here after
  // a paid spin, so 0 never matches.
  Begin(isPaid && _spinCount == secondAtSpin ? 2 : 1);
}

void BaseRecommendedBetTutor::Begin(int lesson) {
  if (Owner().IsActiveInHierarchy() && !hint->InProgress()) Run(Teach(lesson));
}

bool BaseRecommendedBetTutor::WouldHelpNow() const {
  const auto& machine = _presenter->SlotMachine();
  const auto quest = std::dynamic_pointer_cast<const SlotXQuest>(_presenter->CurrentQuest());
  return machine && machine->HasConfiguration() && quest && !quest->IsFinished() &&
         WouldHelp(*machine, *quest);
}

// After whatever else the slot begins with, or the spin has brought.
Task<> BaseRecommendedBetTutor::Teach(int lesson) {
  co_await NextFrame();
  co_await Until([this] {
    const auto& machine = _presenter->SlotMachine();
    return machine && machine->IsReady() && !ui::WindowManager::Current().IsAnyWindowOpened();
  });
  // Bet and quest may have changed during the wait. This also makes sure that there is a quest to
  // take the number from.
  if (!WouldHelpNow()) co_return;
  const std::string lastLesson = std::to_string(_presenter->CurrentQuest()->Id());
  // Lesson 1 needs a stored 0, and lesson 2 a stored 1. If several tasks have waited side by side,
  // the first one through writes its number and the others end here.
  if (Preferences::GetInteger(lastLesson) != lesson - 1) co_return;
  Preferences::SetInteger(lastLesson, lesson);
  Preferences::Save();
  hint->Show();
  co_await Until([this] { return hint->InProgress(); });
  // Puts the light out however the task ends. It holds its own reference, as the button may be
  // gone by then.
  const Finally dim([fx = btnFX] {
    if (fx) fx->SetActive(false);
  });
  btnFX->SetActive(true);
  // Changing the bet ends the hint early.
  co_await Until([this] { return !hint->InProgress() || !WouldHelpNow(); });
  if (hint->InProgress()) hint->Stop();
}

// --- Whom it helps

bool SlotXDecreaseBetTutor::WouldHelp(const app::ISlotMachine& machine, const SlotXQuest& quest) const {
  using enum app::SlotXQuestTypes;
  const bool countsAlike =
      quest.Type() == make_n_spins || quest.Type() == break_n_chains || quest.Type() == get_icon_n_times;
  // A recommendation of 0 is none. With 50 recommended, a bet of 200 gets the hint unless 200 is
  // the lowest that the machine takes.
  const int64_t enough = quest.Now().recommendedBet, bet = machine.CurrentBetForLine();
  return countsAlike && enough > 0 && enough < bet &&
         bet > app::SlotMachineExtension::GetMinBetForLine(machine);
}

// Not where the player has too few coins for it by now.
bool SlotXIncreaseBetTutor::WouldHelp(const app::ISlotMachine& machine, const SlotXQuest& quest) const {
  using enum app::SlotXQuestTypes;
  const bool countsCoins = quest.Type() == win_n_coins || quest.Type() == win_n_coins_in_bonus_game ||
                           quest.Type() == win_n_coins_in_freespins;
  // Both are bets for one line, so the price of a spin is multiplied by the lines: 200 on 20 lines
  // takes 4000 coins.
  const int64_t better = quest.Now().recommendedBet, bet = machine.CurrentBetForLine();
  return countsCoins && bet < better && bet < machine.GetMaxBetForLine() &&
         better * std::ssize(machine.Configuration()->payLines) <= _presenter->Money();
}

}  // namespace sibling::quest_map
