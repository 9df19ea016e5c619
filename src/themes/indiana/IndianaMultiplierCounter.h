#pragma once

#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "engine/picture/TextMesh.h"
#include "ui/texts/TextRunner.h"

namespace themes::indiana {

// A ladder beside the reels: each fall of a cascade climbs a step, and multiplies what it wins. In free spins
// the mask multiplies all steps, and each wild that wins adds to those that follow.
class IndianaMultiplierCounter : public app::ExtraSpinActionsParserAbstract,
                                 public app::IExtraActionApplyConfig {
 public:
  void ApplyConfig(const app::SpinInfo& info) override;
  bool TryParse(const app::SpinInfo&, app::IExtraSpinActionsContext&) override { return false; }
  bool OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnStartRespin(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnEndAllRespins(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnFreeSpinsEnd(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;

  void IncrementMultiplier(int64_t add);
  engine::Vector3 GetTotalPosition() const { return total->Owner().transform.WorldPosition(); }

  struct Step {
    engine::Ref<engine::TextMesh> number;
    engine::Ref<engine::SceneObject> hilite;
    DESCRIBE(Step, (), number, hilite)
  };
  std::vector<Step> steps;  // the first one first
  engine::Ref<ui::TextRunner> total;
  DESCRIBE(IndianaMultiplierCounter, (ExtraSpinActionsParserAbstract), steps, total)

 private:
  void Select(int link);
  bool SelectLater(int link, app::IExtraSpinActionsContext& context);
  void ShowTotal();

  std::vector<int> _multipliersValues;
  int64_t _value = 1, _added = 0;
};

}  // namespace themes::indiana
