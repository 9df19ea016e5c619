#pragma once

#include "app/slot/ISlotMachine.h"

namespace slot_machine {

namespace ChooserUtils {

// Takes over what the reply to a pick tells besides the pick, as if it came with a spin: the progress of the
// quest for which the slot is played, if any, and news.
void ProcessQuest(engine::Ref<app::ISlotMachine> machine, const framework::JsonObject& reply,
                  std::shared_ptr<app::ISlotMachineSpinParameters> parameters);

// For a pick whose answer failed, was lost or made no sense, so that it may have counted or not: tells the
// player, and asks the server anew what waits for him and what he has.
void LoadAnew(app::ISlotMachine& machine, const std::string& error);

}  // namespace ChooserUtils

}  // namespace slot_machine
