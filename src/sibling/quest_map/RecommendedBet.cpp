#include "RecommendedBet.h"

#include "app/slot/SlotMachineExtension.h"
#include "engine/Finally.h"
#include "engine/platform/Preferences.h"
#include "events/quests/SlotXQuest.h"
#include "ui/FeaturePlace.h"
#include "ui/windows/WindowManager.h"

namespace sibling::quest_map {

using namespace engine;
using events::quests::SlotXQuest;

REGISTER(SlotXDecreaseBetTutor)
static const ui::PartOfPlace atBet("Bet", "quests/lower-bet");

void SlotXDecreaseBetTutor::Init(Presenter presenter) {
  BaseUIComponent::Init(std::move(presenter));
  const auto begin = [this] {
    if (Owner().IsActiveInHierarchy() && !hint->InProgress()) _teaching = Run(Teach());
  };
  _connections += _presenter->OnCurrentQuestUpdate.Connect(begin);
  _connections += _presenter->OnSpin.Connect(begin);  // with a bet that the player has raised
  begin();
}

bool SlotXDecreaseBetTutor::CanStartTutorial() const {
  const auto& machine = _presenter->SlotMachine();
  const auto quest = std::dynamic_pointer_cast<const SlotXQuest>(_presenter->CurrentQuest());
  if (!machine || !machine->HasConfiguration() || !quest || quest->IsFinished()) return false;
  using enum app::SlotXQuestTypes;
  const bool countsAlike =
      quest->Type() == make_n_spins || quest->Type() == break_n_chains || quest->Type() == get_icon_n_times;
  const int64_t enough = quest->Now().recommendedBet, bet = machine->CurrentBetForLine();
  return countsAlike && enough > 0 && enough < bet &&
         bet > app::SlotMachineExtension::GetMinBetForLine(*machine) &&
         Preferences::GetInteger(std::to_string(quest->Id())) == 0;
}

// After whatever else the slot begins with.
Task<> SlotXDecreaseBetTutor::Teach() {
  co_await Until([this] {
    const auto& machine = _presenter->SlotMachine();
    return machine && machine->IsReady() && !ui::WindowManager::Current().IsAnyWindowOpened();
  });
  if (!CanStartTutorial()) co_return;
  Preferences::SetInteger(std::to_string(_presenter->CurrentQuest()->Id()), 1);
  Preferences::Save();
  hint->Show();
  co_await Until([this] { return hint->InProgress(); });
  const Finally dim([fx = btnFX] {
    if (fx) fx->SetActive(false);
  });
  btnFX->SetActive(true);
  co_await Until([this] { return !hint->InProgress(); });
}

}  // namespace sibling::quest_map
