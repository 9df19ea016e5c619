#pragma once

#include "CellCovers.h"
#include "SlotXQuest.h"
#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "engine/motion/Animator.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/sound/AudioClip.h"

namespace events::quests {

// A portal on a cell: it shows upside down what lies below it.
class SlotXMirrorsItem : public engine::Component {
 public:
  void Reflect(engine::Ref<engine::Sprite> picture);  // none while the reels turn
  void PlayAnimation();

  engine::Ref<engine::SpriteRenderer> reflection;
  engine::Ref<engine::Animator> animator;  // "Flash"
  engine::Ref<engine::AudioClip> flashSound;
  DESCRIBE(SlotXMirrorsItem, (Component), reflection, animator, flashSound)
};

// Lays portals over the reels for the quest that asks to win through them. They move when a spin tells that
// one was hit.
class SlotXMirrorsProcessor : public app::ExtraSpinActionsParserAbstract, public app::IExtraActionApplyState {
 public:
  void ApplyState(const app::SpinInfo& info) override;
  bool OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext&) override;
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnSpinEnd(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;

  engine::Ref<SlotXMirrorsItem> item;  // to be copied
  void OnCreate() override;
  void OnDestroy() override { _covers->Clear(); }
  DESCRIBE(SlotXMirrorsProcessor, (ExtraSpinActionsParserAbstract), item)

 private:
  using Machine = engine::Ref<app::ISlotMachine>;
  engine::Task<> ReflectOnceReady(Machine machine);
  engine::Task<> CloseBehindWindow();
  void ForEachItem(const app::ISlotMachine& machine,
                   const std::function<void(SlotXMirrorsItem&, const app::ItemLocation&)>& call);
  void Reflect(const app::ISlotMachine& machine);

  std::vector<app::ItemLocation> _portals;
  std::optional<CellCovers> _covers;
  engine::TaskHandle _reflecting, _closing;
};

}  // namespace events::quests
