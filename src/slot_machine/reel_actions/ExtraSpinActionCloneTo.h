#pragma once

#include "app/slot/ExtraSpinActionsParser.h"
#include "engine/motion/Ease.h"

namespace slot_machine {

// Copies icons onto other cells. Each copy shows itself over its model for a while and then flies:
//
//   "transformation.cloneTo": [{"source": [0, 1], "target": [3, 2]}]   reel and row
class ExtraSpinActionCloneTo : public app::ExtraSpinActionsParser {
 public:
  using Machine = engine::Ref<app::ISlotMachine>;

  std::shared_ptr<app::IAction> Create(const app::ItemLocation& source, const app::ItemLocation& target,
                                       Machine machine);

  engine::Ease moveEasing = engine::Ease::Linear;
  engine::Ease dissappearEasing = engine::Ease::Linear;  // of the icon that the copy covers
  engine::Ease appearEasing = engine::Ease::Linear;      // of the model, once its copy has flown
  float dissappearTime = 0.3f;
  float appearTime = 0.3f;
  float moveTime = 0.3f;
  float waitBeforeMove = 2;
  float waitAfterMoveStart = 0.5f;
  DESCRIBE(ExtraSpinActionCloneTo, (ExtraSpinActionsParser), moveEasing, dissappearEasing, appearEasing,
           dissappearTime, appearTime, moveTime, waitBeforeMove, waitAfterMoveStart)

 protected:
  std::string ExtraFieldName() const override { return "transformation.cloneTo"; }
  bool InARow() const override { return false; }
  std::shared_ptr<app::IAction> Parse(const framework::JsonObject& data, const app::SpinInfo& info) override;

 private:
  engine::Task<> CloneTo(app::ItemLocation source, app::ItemLocation target, Machine machine);
};

}  // namespace slot_machine
