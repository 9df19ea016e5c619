/*
 * Shows a mark when a respin starts, hides it at the start of any other spin, and hides it again
 * once all respins have ended. Both handlers go through ShowMark, which queues the change and
 * returns true.
 */
#pragma once

#include "app/slot/ExtraSpinActionsParserAbstract.h"

namespace themes::starter {

// Marks the reel that is held while the others spin once more.
class HeldReel : public app::ExtraSpinActionsParserAbstract {
 public:
  // A spin's result changes nothing here, so no action is added.
  bool TryParse(const app::SpinInfo&, app::IExtraSpinActionsContext&) override { return false; }
  bool OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override {
    return ShowMark(info.parameters->IsReSpin(), context);
  }
  bool OnEndAllRespins(const app::SpinInfo&, app::IExtraSpinActionsContext& context) override {
    return ShowMark(false, context);
  }

  engine::Ref<engine::SceneObject> mark;
  DESCRIBE(HeldReel, (ExtraSpinActionsParserAbstract), mark)

 private:
  bool ShowMark(bool show, app::IExtraSpinActionsContext& context) const;
};

}  // namespace themes::starter
