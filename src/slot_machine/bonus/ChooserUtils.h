#pragma once

#include "app/slot/ISlotMachine.h"

namespace slot_machine {

// Updates a quest after a reply.
class SlotXQuestProcessorBase {
 public:
  using Parameters = std::shared_ptr<app::ISlotMachineSpinParameters>;

  virtual ~SlotXQuestProcessorBase() = default;
  // Appends what shows the progress; false when there is nothing to show. The number is -1 when no respin is
  // meant.
  virtual bool UpdateQuest(engine::Ref<app::ISlotMachine> machine, app::IExtraSpinActionsContext& context,
                           int reSpinNumber, bool lastReSpin, Parameters parameters, bool ignoreChooser) = 0;
};

namespace ChooserUtils {

// Takes over what the reply to a pick tells besides the pick, as if it came with a spin: quest progress and
// news. Outside of quests there is no processor.
void ProcessQuest(engine::Ref<SlotXQuestProcessorBase> questProcessor, engine::Ref<app::ISlotMachine> machine,
                  const framework::JsonObject& reply,
                  std::shared_ptr<app::ISlotMachineSpinParameters> parameters);

// For a pick whose answer failed, was lost or made no sense, so that it may have counted or not: tells the
// player, and asks the server anew what waits for him and what he has.
void LoadAnew(app::ISlotMachine& machine, const std::string& error);

}  // namespace ChooserUtils

}  // namespace slot_machine
