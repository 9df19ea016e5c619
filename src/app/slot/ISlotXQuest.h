#pragma once

#include "engine/Describe.h"
#include "framework/json/Json.h"

namespace app {

// The names are the server's.
enum class SlotXQuestTypes {
  Undefined,
  break_n_chains,
  get_icon_n_times,
  make_n_spins,
  make_n_spins_for_free,
  make_n_spins_on_max_bet,
  win_n_coins,
  win_n_coins_in_bonus_game,
  win_n_coins_in_freespins,
  get_win_in_n_bets_m_times,
  get_win_in_n_bets_m_times_for_c_spins,
  get_icon_n_times_for_m_spins,
  get_icon_n_times_in_sequence,
  get_icon_n_times_m_quantity,
  get_5_of_a_kind_n_times,
  get_into_portals_n_times,
  win_n_coins_for_m_spins,
  win_n_coins_for_spin,
  make_n_bets,
  win_n_coins_for_2_spins,
  break_n_chains_for_m_bets,
};
DESCRIBE_ENUM(SlotXQuestTypes, Undefined, break_n_chains, get_icon_n_times, make_n_spins,
              make_n_spins_for_free, make_n_spins_on_max_bet, win_n_coins, win_n_coins_in_bonus_game,
              win_n_coins_in_freespins, get_win_in_n_bets_m_times, get_win_in_n_bets_m_times_for_c_spins,
              get_icon_n_times_for_m_spins, get_icon_n_times_in_sequence, get_icon_n_times_m_quantity,
              get_5_of_a_kind_n_times, get_into_portals_n_times, win_n_coins_for_m_spins,
              win_n_coins_for_spin, make_n_bets, win_n_coins_for_2_spins, break_n_chains_for_m_bets)

// What counts of a quest in the slot where it is played.
class ISlotXQuest {
 public:
  virtual ~ISlotXQuest() = default;
  virtual int Id() const = 0;  // 0 is no quest
  virtual SlotXQuestTypes Type() const = 0;
  virtual bool IsFinished() const = 0;

  // Take over what a reply tells: the whole quest anew, or how far the player has come.
  virtual void ApplyQuest(const framework::JsonObject& quest) = 0;
  virtual void ApplyProgress(const framework::JsonObject& progress) = 0;
};

}  // namespace app
