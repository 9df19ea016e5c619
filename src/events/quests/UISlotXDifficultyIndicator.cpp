/*
 * Compares the bet that is set with the one recommended for the current quest, and points an arrow
 * at the result for a few seconds. A new quest and a new bet both lead to UpdateView, which starts
 * the ShowHint coroutine afresh; a spin ends it early. CalculatePosition turns the two bets into a
 * place on the scale, easier to the right and harder to the left.
 */
#include "UISlotXDifficultyIndicator.h"

#include <algorithm>
#include <iterator>

#include "SlotXQuest.h"

namespace events::quests {

using namespace engine;
using enum app::SlotXQuestTypes;

REGISTER(UISlotXDifficultyIndicator)

// Those that higher bets make easier.
static constexpr app::SlotXQuestTypes validQuests[] = {win_n_coins,
                                                       win_n_coins_in_bonus_game,
                                                       win_n_coins_in_freespins,
                                                       win_n_coins_for_m_spins,
                                                       win_n_coins_for_spin,
                                                       make_n_bets,
                                                       break_n_chains_for_m_bets};

void UISlotXDifficultyIndicator::Init(Presenter presenter) {
  BaseUIComponent::Init(std::move(presenter));
  _connections += _presenter->OnCurrentQuestUpdate.Connect([this] { UpdateView(); });
  _connections += _presenter->OnBetUpdate.Connect([this] { UpdateView(); });
  _connections += _presenter->OnSpin.Connect([this] { TerminateHint(); });
}

void UISlotXDifficultyIndicator::UpdateView() {
  const auto quest = std::dynamic_pointer_cast<SlotXQuest>(_presenter->CurrentQuest());
  const auto& machine = _presenter->SlotMachine();
  if (!quest || !machine || !machine->HasConfiguration()) return;
  maxBetHint->SetActive(quest->Type() == make_n_spins_on_max_bet && !machine->IsMaxBet());
  // A recommended bet below 1 means there is none to compare with, so no arrow is shown.
  if (!std::ranges::count(validQuests, quest->Type()) || quest->Now().recommendedBet < 1) return;
  // The hint under way ends first, or its late "isApear" = false would hide the new one too soon.
  _showHint.Stop();
  _showHint = Run(ShowHint(quest->Now().recommendedBet));
}

Task<> UISlotXDifficultyIndicator::ShowHint(int64_t recommendedBet) {
  const auto machine = _presenter->SlotMachine();
  co_await Until([machine] { return machine && machine->IsReady(); });
  const int bet = machine->CurrentBetForLine();
  animator->SetBool("isApear", true);
  animator->SetTrigger(bet > recommendedBet ? "Easy" : bet == recommendedBet ? "Normal" : "Hard");
  // The move isn't awaited, so it outlives a stopped ShowHint and has to be ended by itself, or
  // two moves would pull at the arrow.
  Tween::KillAll(*arrow);
  Tween::MoveX(*arrow, CalculatePosition(bet, recommendedBet), arrowMoveTime).SetEase(Ease::InOutQuad);
  co_await Seconds(showHintTime);
  animator->SetBool("isApear", false);
}

void UISlotXDifficultyIndicator::TerminateHint() {
  _showHint.Stop();
  Tween::KillAll(*arrow);
  animator->SetBool("isApear", false);
}

// Each bet beyond the one that is meant takes the arrow as far as there is room for all of them.
float UISlotXDifficultyIndicator::CalculatePosition(int bet, int64_t recommendedBet) const {
  if (bet == recommendedBet) return 0;
  const auto bets = _presenter->SlotMachine()->Configuration()->AvailableBets();
  const auto indexOf = [&](int64_t one) { return int(std::ranges::find(bets, one) - bets.begin()); };
  // A bet that isn't in the list gets the index count, which is how the cases below recognise it.
  const int count = int(bets.size()), meant = indexOf(recommendedBet), chosen = indexOf(bet);
  const float middle = normalSectorWidth / 2;
  if (bet > recommendedBet) {
    // With bets 10, 20, 30, 40, 50, widths of 1 and 20 meant, a bet of 40 gives 0.5 + 1 / 4 * 2 =
    // 1. The highest bet stays one step short of the sector's end.
    const bool isListed = meant < count && chosen < count;
    return isListed ? middle + easySectorWidth / float(count - meant) * float(chosen - meant) : middle;
  }
  // Mirrored to the left: with 40 meant, a bet of 20 gives -0.5 - 1 / 4 * 2 = -1. The + 1 keeps
  // the divisor above zero when the lowest bet is meant.
  return chosen < count ? -middle - hardSectorWidth / float(meant + 1) * float(meant - chosen) : -middle;
}

}  // namespace events::quests
