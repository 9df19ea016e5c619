#pragma once

#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "engine/motion/Curve.h"
#include "engine/motion/Tween.h"
#include "framework/scene/Pool.h"

namespace themes::cabaret {

// In free spins the flamingo dances from reel to reel while they turn. "girl_1.currentReel" names the places
// to which she goes next.
class CabaretMoveBigIcon : public app::ExtraSpinActionsParserAbstract, public app::IExtraActionApplyState {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  void ApplyState(const app::SpinInfo& info) override;
  size_t DancersInSight() const { return _iconsInstances.size(); }

  engine::Ref<engine::SceneObject> iconPrefab;
  engine::Curve easeCurve = engine::Curve::Linear();
  float iconMoveAnimLength = 1.25f;                                       // seconds
  std::vector<engine::Ref<engine::SceneObject>> iconPositionsTransforms;  // from left to right
  DESCRIBE(CabaretMoveBigIcon, (ExtraSpinActionsParserAbstract), iconPrefab, easeCurve, iconMoveAnimLength,
           iconPositionsTransforms)

 private:
  void ReadPlaces(const app::SpinInfo& info);
  void Dance(int from);
  void Leave();

  std::unique_ptr<framework::Pool> _iconsPool;
  std::vector<int> _icons;  // where each stands now
  std::vector<engine::Ref<engine::SceneObject>> _iconsInstances;
};

}  // namespace themes::cabaret
