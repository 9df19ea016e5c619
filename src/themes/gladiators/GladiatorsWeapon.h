#pragma once

#include "app/slot/ISlotMachine.h"
#include "engine/SceneObject.h"
#include "engine/sound/AudioClip.h"

namespace themes::gladiators {

// What one of the four fighters turns cells into wilds with. It strikes a wild, and from there something
// reaches each of the cells: cracks run from a hammer's blow, arrows come down, a net sinks over the reel.
class GladiatorsWeapon : public engine::Component {
 public:
  using Machine = engine::Ref<app::ISlotMachine>;
  using Cells = std::vector<app::ItemLocation>;

  // Calls back for each cell when it is reached.
  engine::Task<> Strike(Machine machine, app::ItemLocation wild, Cells cells,
                        std::function<void(const app::ItemLocation&)> onReached);

  engine::Ref<engine::SceneObject> weapon;
  engine::Ref<engine::SceneObject> trace;  // a model
  bool leadsFromWild = false;              // the trace lies between the wild and the cell, else on the cell
  bool sweeps = false;                     // the weapon itself goes from cell to cell
  float strikeTime = 0.6f, delayBetweenCells = 0, traceTime = 0.3f;  // seconds
  engine::Ref<engine::AudioClip> strikeSound, traceSound;
  DESCRIBE(GladiatorsWeapon, (Component), weapon, trace, leadsFromWild, sweeps, strikeTime, delayBetweenCells,
           traceTime, strikeSound, traceSound)

 private:
  engine::Task<> Reach(engine::Vector3 wild, engine::Vector3 cell, std::function<void()> onReached);
};

}  // namespace themes::gladiators
