#pragma once

#include "CabaretBigIcons.h"
#include "CabaretFrameController.h"
#include "app/slot/ItemLocation.h"
#include "engine/motion/Curve.h"

namespace themes::cabaret {

// The parrot lady blows kisses, which turn icons into wilds as the next respin starts: "girl_2" has her reels
// and their cells.
class CabaretCreateWildsParser : public app::ExtraSpinActionsParserAbstract {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnStartRespin(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;

  engine::Ref<CabaretFrameController> cabaretFrameController;
  int wildIconId = 9;
  float wildCreateDelay = 0, wildCreateAnimLength = 1;  // all in seconds
  float lipsFlyAnimLength = 1, lipsSpawnDelay = 0, delayBetweenLips = 0.15f;
  engine::Curve lipsFlyingEase = engine::Curve::Linear();
  float oldIconDisapierDuration = 0.5f;
  engine::Ref<engine::SceneObject> flyingLipsPrefab;
  DESCRIBE(CabaretCreateWildsParser, (ExtraSpinActionsParserAbstract), cabaretFrameController, wildIconId,
           wildCreateDelay, wildCreateAnimLength, lipsFlyAnimLength, lipsSpawnDelay, delayBetweenLips,
           lipsFlyingEase, oldIconDisapierDuration, flyingLipsPrefab)

 private:
  using Machine = engine::Ref<app::ISlotMachine>;
  using Cells = std::vector<app::ItemLocation>;
  engine::Task<> Kiss(Machine machine, Cells ladies, Cells targets);
  engine::Task<> Fly(engine::Vector3 from, engine::Vector3 to);
  engine::Task<> TurnWild(Machine machine, app::ItemLocation cell);

  Cells _bigPositions, _wildPositions;  // of the last kiss, until it is shown
};

}  // namespace themes::cabaret
