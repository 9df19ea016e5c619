#pragma once

#include "BonusGame.h"

namespace slot_machine {

// Starts a bonus game in which the server answers each of the player's picks. The game is
// one of the choices of a spin, or of the slot's saved state when the player left in the middle of it.
class BaseBonusGameChooser : public app::ExtraSpinActionsParserAbstract, public app::IExtraActionChoose {
 public:
  using BonusData = std::vector<std::vector<int64_t>>;

  bool TryParse(const app::SpinInfo&, app::IExtraSpinActionsContext&) override { return false; }
  void Choose(const app::SpinInfo& info, app::IExtraSpinActionsContext& context,
              std::shared_ptr<const app::SlotState> slotState) override;

  engine::Ref<BonusGame> bonusGame;
  engine::Ref<AbstractSlotEmotionsController> emotionsController;
  DESCRIBE(BaseBonusGameChooser, (ExtraSpinActionsParserAbstract), bonusGame, emotionsController)

 protected:
  virtual std::string BonusGameField() const = 0;
  virtual BonusData CheckBonusGameData(const framework::JsonObject& extra) = 0;
  virtual BonusGame::DataProvider CreateDataProvider(int64_t bet, BonusData data,
                                                     const app::SpinInfo& info) = 0;
  // Hands over what the saved state holds of the game; there may be no state.
  virtual void AddExtra(const app::SlotState* slotState, IBonusGameDataProvider& dataProvider) = 0;

 private:
  std::weak_ptr<const app::IExtraContainer> _taken;  // the choices that were answered last
};

}  // namespace slot_machine
