#pragma once

#include "FreezeIcons.h"
#include "app/slot/ExtraSpinActionsParserAbstract.h"

namespace slot_machine {

// Makes icons sticky through respins and free spins, where the reply says so:
//
//   "transformation.freeze": [[0, 1], [3, 2]]   reel and row
//
// Between spins the reels show the same icons, so the copies are hidden.
class ExtraSpinActionFreezeIcons : public app::ExtraSpinActionsParserAbstract,
                                   public app::IExtraActionApplyState {
 public:
  using Info = app::SpinInfo;
  using Context = app::IExtraSpinActionsContext;

  bool TryParse(const Info& info, Context& context) override;
  bool OnSpinStart(const Info&, Context&) override { return Show(true); }
  bool OnSpinEnd(const Info&, Context&) override { return Show(false); }
  bool OnFreeSpinsStart(const Info&, Context&) override { return Show(true); }
  bool OnFreeSpinsEnd(const Info&, Context& context) override {
    return unfreezeAfterFreespins && Unfreeze(context);
  }
  bool OnEndAllRespins(const Info&, Context& context) override {
    return unfreezeAfterRespins && Unfreeze(context);
  }
  void ApplyState(const Info& info) override;

  engine::Ref<FreezeIcons> freezeIconsComponent;  // else the one on the same object
  bool unfreezeAfterRespins = true;
  bool unfreezeAfterFreespins = true;

  void OnCreate() override;
  DESCRIBE(ExtraSpinActionFreezeIcons, (ExtraSpinActionsParserAbstract), freezeIconsComponent,
           unfreezeAfterRespins, unfreezeAfterFreespins)

 protected:
  virtual std::string FieldName() const { return "transformation.freeze"; }
  virtual std::vector<app::ItemLocation> GetLocations(const framework::JsonObject& extra) const;
  virtual void AddAditionalActions(const Info&, Context&) {}  // that follow when icons become sticky

 private:
  bool Show(bool show) const;  // without a step of its own
  bool Unfreeze(Context& context) const;
};

}  // namespace slot_machine
