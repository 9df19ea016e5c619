/*
 * Declares a parser that shows or hides a multiplier plate from spin answers, from the start and
 * end of free spins and from a restored state. It stores no multiplier: whether the plate is
 * active is the only memory between calls, and OnFreeSpinsStart relies on it.
 */
#pragma once

#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "engine/picture/ITextView.h"

namespace themes::china {

// A plate shows by how much free spins multiply what they win: "freeSpin.multiplier".
class ChinaFreeSpinsMultiplierExtraParser : public app::ExtraSpinActionsParserAbstract,
                                            public app::IExtraActionApplyState {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnFreeSpinsStart(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnFreeSpinsEnd(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  void ApplyState(const app::SpinInfo& info) override;

  engine::Ref<engine::SceneObject> multiplayerObject;  // the plate
  engine::Ref<engine::ITextView> multiplierLabel;
  DESCRIBE(ChinaFreeSpinsMultiplierExtraParser, (ExtraSpinActionsParserAbstract), multiplayerObject,
           multiplierLabel)

 private:
  void Show(int multiplier) const;  // hidden for 0
  // Returns true in every case, so that a hook can pass the result on as its own answer.
  bool AppendShow(int multiplier, app::IExtraSpinActionsContext& context);
};

}  // namespace themes::china
