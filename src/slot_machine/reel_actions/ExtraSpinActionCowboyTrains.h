#pragma once

#include "app/slot/ExtraSpinActionsParser.h"
#include "engine/motion/Ease.h"
#include "engine/sound/AudioClip.h"
#include "slot_machine/reels/IReelWindow.h"

namespace slot_machine {

// Icons that run along their row to the edge of the reels, such as trains. First rails take the place of all
// icons before them; each lights up as a wild when it has been passed. Two that run towards each other meet
// halfway with a bang. The server counts all of these cells as wild.
class ExtraSpinActionCowboyTrains : public app::ExtraSpinActionsParser {
 public:
  bool OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  size_t TrainsInSight() const { return _trains.size(); }

  std::string extraField = "cowboy.trains";
  // Icons: as they land, as they run, and what they leave behind.
  int leftToRigthTrainItemId = 11, rigthToLeftTrainItemId = 12;
  int leftToRigthSystemTrainItemId = 50, rigthToLeftSystemTrainItemId = 51;
  int railItemId = 13;
  int targetReelOffset = 5;  // how many reels far they run
  bool canMeet = true;
  bool onlyLastOfRow = false;  // of several that run the same way
  float crossFadeDuration = 0.5f;
  engine::Ease crossFadeEase = engine::Ease::Linear;
  float oneCellMoveDuration = 0.6f;
  float nearerByRow = 0;                       // lower ones run before those above
  engine::Ref<engine::SceneObject> explosion;  // a model
  float explosionDuration = 1;
  engine::Ref<engine::AudioClip> trainMoveSound, expllosionSound;
  DESCRIBE(ExtraSpinActionCowboyTrains, (ExtraSpinActionsParser), extraField, leftToRigthTrainItemId,
           rigthToLeftTrainItemId, leftToRigthSystemTrainItemId, rigthToLeftSystemTrainItemId, railItemId,
           targetReelOffset, canMeet, onlyLastOfRow, crossFadeDuration, crossFadeEase, oneCellMoveDuration,
           nearerByRow, explosion, explosionDuration, trainMoveSound, expllosionSound)

 protected:
  std::string ExtraFieldName() const override { return extraField; }
  bool InARow() const override { return true; }
  std::shared_ptr<app::IAction> Parse(const framework::JsonObject& data, const app::SpinInfo& info) override;

 private:
  using Machine = engine::Ref<app::ISlotMachine>;
  struct Train {
    app::ItemLocation start;
    int direction;                         // 1 to the right, -1 to the left
    std::vector<app::ItemLocation> track;  // from its own cell to the edge
    engine::Ref<IReelWindow> reel = {};
    engine::Ref<app::IReelItem> item = {};
  };

  engine::Task<> Drive(Machine machine);
  void AddTrains(const app::ISlotMachine& machine, int itemId, int direction);
  void RemoveTrains();
  engine::Task<> LayRail(Machine machine, app::ItemLocation cell);
  engine::Task<> MoveTrain(Machine machine, size_t number);
  engine::Task<> LightRails(Machine machine, std::vector<app::ItemLocation> cells, float delay);
  std::optional<size_t> FindOpponent(size_t number) const;  // the nearest that comes towards it
  void Explode(engine::Vector3 place);

  std::vector<Train> _trains;  // until the next spin
};

}  // namespace slot_machine
