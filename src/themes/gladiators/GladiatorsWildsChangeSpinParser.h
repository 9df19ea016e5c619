#pragma once

#include "GladiatorsWeapon.h"
#include "app/slot/ExtraSpinActionsParserAbstract.h"

namespace themes::gladiators {

// Fighters turn cells into wilds, as "gladiators.wild" tells: in ordinary spins each with his weapon, in free
// spins all those on the same row at once.
class GladiatorsWildsChangeSpinParser : public app::ExtraSpinActionsParserAbstract {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;

  std::vector<engine::Ref<GladiatorsWeapon>> weapons;  // by fighter
  int wildIconId = 9;
  int freeSpinWildIconId = 10;
  int wildIconAppearId = 15;  // flashes where a wild appears
  int iconIdShift = 10;       // from a tall fighter to his pieces of one cell
  std::vector<int> freeSpinGladiatorsIds{11, 12, 13, 14};
  engine::Ref<engine::AudioClip> wildAppearSound;
  DESCRIBE(GladiatorsWildsChangeSpinParser, (ExtraSpinActionsParserAbstract), weapons, wildIconId,
           freeSpinWildIconId, wildIconAppearId, iconIdShift, freeSpinGladiatorsIds, wildAppearSound)

 private:
  using Machine = engine::Ref<app::ISlotMachine>;
  struct WildsChangeData {
    GladiatorsWeapon::Cells gladiatorCoords;
    int gladiatorNumber = 0;                     // 1 to 4; the wilds of any other appear by themselves
    std::optional<app::ItemLocation> wild = {};  // on which he acts
    GladiatorsWeapon::Cells newWilds;
  };
  static WildsChangeData ParseGladiator(const framework::JsonObject& object,
                                        const app::ISlotMachine& machine);

  engine::Task<> ChangeWilds(Machine machine, WildsChangeData data);
  engine::Task<> ChangeWildsInFreeSpin(Machine machine, GladiatorsWeapon::Cells cells);
  engine::Task<> ShowWild(Machine machine, app::ItemLocation cell, int wildId);
  void ReplaceBigIconWithSmall(const app::ISlotMachine& machine, const app::ItemLocation& cell) const;
  void TriggerFreeSpinGladiators(const app::ISlotMachine& machine, const std::string& trigger,
                                 const GladiatorsWeapon::Cells* onRowsOf = nullptr) const;
};

}  // namespace themes::gladiators
