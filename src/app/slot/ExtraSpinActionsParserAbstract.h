#pragma once

#include "ISlotMachine.h"
#include "engine/Component.h"

namespace app {

// What a plug-in is told about a spin. Whatever plays later keeps the records it needs.
struct SpinInfo {
  engine::Ref<ISlotMachine> machine;
  // A spin's result, or the configuration, state or choices of the slot; none while a spin has no result yet.
  std::shared_ptr<const IExtraContainer> spin;
  std::shared_ptr<ISlotMachineSpinParameters> parameters;
};

// A plug-in of a slot, which reads a spin's extra data and appends the actions that show it. A hook answers
// whether it appended something; what it appended is dropped otherwise. A plug-in never plays its actions
// itself: they have their turn after all that was queued before.
class ExtraSpinActionsParserAbstract : public engine::Component {
 public:
  // The reels have stopped.
  virtual bool TryParse(const SpinInfo& info, IExtraSpinActionsContext& context) = 0;

  // Just before the reels start, also those of a respin.
  virtual bool OnSpinStart(const SpinInfo&, IExtraSpinActionsContext&) { return false; }
  virtual bool OnBeforePlayLinesAnimation(const SpinInfo&, IExtraSpinActionsContext&) { return false; }
  virtual bool OnStartRespin(const SpinInfo&, IExtraSpinActionsContext&) { return false; }
  // The respin is queued; the result is its own.
  virtual bool OnEndRespin(const SpinInfo&, IExtraSpinActionsContext&) { return false; }
  virtual bool OnSpinEnd(const SpinInfo&, IExtraSpinActionsContext&) { return false; }
  virtual bool OnEndAllRespins(const SpinInfo&, IExtraSpinActionsContext&) { return false; }
  virtual bool OnFreeSpinsStart(const SpinInfo&, IExtraSpinActionsContext&) { return false; }
  virtual bool OnFreeSpinsEnd(const SpinInfo&, IExtraSpinActionsContext&) { return false; }

  DESCRIBE(ExtraSpinActionsParserAbstract, (Component))
};

// What a plug-in may do besides. Plug-ins are asked when a slot opens, in this order, with the configuration
// and then the saved state as what the spin is.
class IExtraActionApplyConfig {
 public:
  virtual ~IExtraActionApplyConfig() = default;
  virtual void ApplyConfig(const SpinInfo& info) = 0;
};
class IExtraActionApplyConfigWithContext {
 public:
  virtual ~IExtraActionApplyConfigWithContext() = default;
  virtual bool ApplyConfig(const SpinInfo& info, IExtraSpinActionsContext& context) = 0;
};
class IExtraActionApplyState {
 public:
  virtual ~IExtraActionApplyState() = default;
  virtual void ApplyState(const SpinInfo& info) = 0;
};
// Lets the player make a choice that is open. The saved state comes only when the slot opens with one.
class IExtraActionChoose {
 public:
  virtual ~IExtraActionChoose() = default;
  virtual void Choose(const SpinInfo& info, IExtraSpinActionsContext& context,
                      std::shared_ptr<const SlotState> slotState) = 0;
};

}  // namespace app
