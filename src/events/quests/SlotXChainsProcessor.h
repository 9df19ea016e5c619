#pragma once

#include "CellCovers.h"
#include "SlotXQuest.h"
#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "engine/picture/ITextView.h"
#include "engine/picture/Particles.h"
#include "engine/sound/AudioClip.h"

namespace events::quests {

// The chain on a cell. Its layers spring off one by one.
class SlotXChainsItem : public engine::Component {
 public:
  void Show(int count);
  int Count() const { return _count.value_or(0); }

  std::vector<engine::Ref<engine::SceneObject>> layers;  // the lowest first; further ones are only counted
  engine::Ref<engine::SceneObject> countView;            // for more than there are layers
  engine::Ref<engine::ITextView> countLabel;
  engine::Ref<engine::Particles> pieces;  // of a layer that breaks
  engine::Ref<engine::AudioClip> breakSound;
  DESCRIBE(SlotXChainsItem, (Component), layers, countView, countLabel, pieces, breakSound)

 private:
  std::optional<int> _count;  // none before the first
};

// Lays chains over the reels for the quests that ask to break them. Each winning line takes a layer off the
// cells that it has matched; what the server says after the last one holds.
class SlotXChainsProcessor : public app::ExtraSpinActionsParserAbstract, public app::IExtraActionApplyState {
 public:
  void ApplyState(const app::SpinInfo& info) override;
  bool OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext&) override;
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;

  engine::Ref<SlotXChainsItem> item;  // to be copied
  void OnCreate() override;
  void OnDestroy() override { _covers->Clear(); }
  DESCRIBE(SlotXChainsProcessor, (ExtraSpinActionsParserAbstract), item)

 private:
  void Show(const std::vector<SlotXChain>& chains, const app::ISlotMachine& machine);

  std::vector<SlotXChain> _chains;
  std::optional<CellCovers> _covers;
};

}  // namespace events::quests
