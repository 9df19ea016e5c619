#pragma once

#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "app/slot/ItemLocation.h"
#include "engine/SceneObject.h"
#include "engine/sound/AudioClip.h"
#include "slot_machine/reels/IconsPositionsCache.h"

namespace themes::peterpan {

// In free spins fireflies leave the cells in which they have landed, and light up others: the server names
// both in "transformation.move". The reels turn below them.
class PeterPanFairyAction : public app::ExtraSpinActionsParserAbstract {
 public:
  bool TryParse(const app::SpinInfo&, app::IExtraSpinActionsContext&) override { return false; }
  bool OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnFreeSpinsEnd(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  size_t FairiesInSight() const { return _fairies.size(); }

  engine::Ref<engine::SceneObject> flyingPrefab, fxPrefab;
  int fairyItemId = 10;
  float flyTime = 1;                       // seconds...
  float additionnalFlyTimeForReel = 0.1f;  // ...and more for each reel
  float fxDuration = 1;                    // seconds
  engine::Ref<engine::AudioClip> flySound;
  DESCRIBE(PeterPanFairyAction, (ExtraSpinActionsParserAbstract), flyingPrefab, fxPrefab, fairyItemId,
           flyTime, additionnalFlyTimeForReel, fxDuration, flySound)

 private:
  using Parameters = std::shared_ptr<app::ISlotMachineSpinParameters>;
  struct Fairy {
    app::ItemLocation source;
    engine::Ref<engine::SceneObject> shown;
  };

  engine::Vector3 PlaceOf(const app::ItemLocation& cell) const;
  engine::Task<> Move(Parameters spin);
  engine::Task<> Fly(engine::Ref<engine::SceneObject> fairy, app::ItemLocation from, app::ItemLocation to);
  void Clear();

  std::optional<slot_machine::IconsPositionsCache> _positions;  // of the reels at rest
  std::vector<Fairy> _fairies;
  engine::TaskHandle _waiting;  // for a spin's reply, which may never come
};

}  // namespace themes::peterpan
