#pragma once

#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "app/slot/ItemLocation.h"
#include "engine/motion/Animator.h"
#include "engine/picture/TextMesh.h"
#include "engine/sound/AudioClip.h"

namespace themes::robin {

// In free spins bows that land turn into golden ones, which are wild: "robin.arches" has their cells.
class RobinFreeSpinsArrowParser : public app::ExtraSpinActionsParserAbstract {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;

  int superWildItemId = 11;
  engine::Ref<engine::AudioClip> sound;
  DESCRIBE(RobinFreeSpinsArrowParser, (ExtraSpinActionsParserAbstract), superWildItemId, sound)

 private:
  engine::Task<> Gild(engine::Ref<app::ISlotMachine> machine, std::vector<app::ItemLocation> cells);
};

// The shooting range beside the reels. With each free spin all arrows fly on by a column, and the target
// moves by a row or stays. An arrow that leaves the last column hits the target if that stands in its row
// then. The server tells where all of them are before the next spin.
class RobinFreeSpinsMoveArrowParser : public app::ExtraSpinActionsParserAbstract,
                                      public app::IExtraActionApplyState {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnFreeSpinsStart(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnFreeSpinsEnd(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  void ApplyState(const app::SpinInfo& info) override;
  size_t ArrowsInSight() const { return _arrows.size(); }

  engine::Ref<engine::SceneObject> arrowPrefab;
  int columns = 4, rows = 3;
  engine::Vector2 cellSize{0.6f, -1};  // from the upper left one, where the range stands
  float arrowMoveAnimLength = 1.25f;   // seconds
  engine::Ref<engine::Animator> smallTarget, onOffAnimator;
  engine::Ref<engine::AudioClip> flySound;
  DESCRIBE(RobinFreeSpinsMoveArrowParser, (ExtraSpinActionsParserAbstract), arrowPrefab, columns, rows,
           cellSize, arrowMoveAnimLength, smallTarget, onOffAnimator, flySound)

 private:
  struct Arrow {
    int column, row;
    engine::Ref<engine::SceneObject> shown;
  };

  void Read(const framework::JsonObject& extra);
  void Clear();
  engine::Vector2 PlaceOf(int column, int row) const;

  std::vector<Arrow> _arrows;
  int _targetPosition = 0, _moveDirection = 0;
};

// An arrow has hit: the target comes near, and shows how many free spins its sectors are worth.
class RobinFreeSpinsTargetHitParser : public app::ExtraSpinActionsParserAbstract {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;

  engine::Ref<engine::Animator> bigTarget;
  std::vector<engine::Ref<engine::TextMesh>> sectorsLabels;
  std::vector<std::string> triggerNames{"arrow_3", "arrow_2", "arrow_1"};  // by sector
  float bigTargetAnimationLength = 2.84f;                                  // seconds
  engine::Ref<engine::SceneObject> smallTarget;
  float smallTargetAnimationLength = 0.5f;
  engine::Ref<engine::AudioClip> hitSound;
  DESCRIBE(RobinFreeSpinsTargetHitParser, (ExtraSpinActionsParserAbstract), bigTarget, sectorsLabels,
           triggerNames, bigTargetAnimationLength, smallTarget, smallTargetAnimationLength, hitSound)

 private:
  engine::Task<> ShowHit(app::SpinInfo info, std::vector<int> sectors, int won);
};

}  // namespace themes::robin
