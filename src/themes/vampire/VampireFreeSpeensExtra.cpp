/*
 * Dresses the slot for free spins of one of two creatures. The type is read from a spin's result
 * and kept; when the free spins start, a queued action uses it to change icons, sounds and
 * animation, and their end brings the usual sounds back. TryParse must therefore have seen the
 * type before that action runs.
 */
#include "VampireFreeSpeensExtra.h"

#include "app/slot/Actions.h"
#include "framework/log/Log.h"
#include "slot_machine/icons/BaseReelItem.h"
#include "slot_machine/machine/SlotMachineDriver.h"
#include "slot_machine/machine/SlotMachineExtension.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::vampire {

REGISTER(VampireFreeSpeensExtra)

namespace {

// The server's words.
enum { VampireFreeSpins = 210, WerewolfFreeSpins = 220 };
// Numbers of icons: for free spins 1 turns into 16, or 2 into 17.
enum { vampireID = 1, werewolfID = 2, vampireFreeSpinsID = 16, werewolfFreeSpinsID = 17 };

// The cast is to a reference, so a machine of another kind throws. Without a player nothing
// happens.
void SetSounds(const engine::Ref<app::ISlotMachine>& machine, const engine::Ref<ui::IAudioSettings>& sounds) {
  const auto& player = dynamic_cast<slot_machine::SlotMachineDriver&>(*machine).GetAudioPlayer();
  if (player) player->SetSettings(sounds);
}

}  // namespace

// A result without the field leaves the last type as it was, so it lasts until another is sent.
void VampireFreeSpeensExtra::ReadType(const app::SpinInfo& info) {
  constexpr auto field = "werewolfAndVampire.freeSpinsType";
  if (app::ExtraContainerExtension::ContainsField(info.spin.get(), field))
    _freeSpinsType = info.spin->extra.GetInt(field);
}

bool VampireFreeSpeensExtra::TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext&) {
  ReadType(info);
  // Only the type is noted here; no action is added.
  return false;
}

// The icons change once the player has seen what they won.
bool VampireFreeSpeensExtra::OnFreeSpinsStart(const app::SpinInfo& info,
                                              app::IExtraSpinActionsContext& context) {
  const auto begin = [this, machine = info.machine] { Begin(machine); };
  // The action runs later, and IfAlive keeps it from touching this component once it is gone.
  context.AppendAction(std::make_shared<app::AnonymousAction>(engine::IfAlive(this, begin)));
  return true;
}

void VampireFreeSpeensExtra::Begin(const Machine& machine) {
  const bool isBlue = _freeSpinsType == WerewolfFreeSpins;
  // An unknown type, such as 0, is logged and changes no icons, but sound and animation go on as
  // for the vampire.
  if (!isBlue && _freeSpinsType != VampireFreeSpins)
    framework::Log::Error("Wrong free spins type: {0}", _freeSpinsType);
  else if (isBlue)
    ChangeAndPlayIcons(machine, werewolfID, werewolfFreeSpinsID);
  else
    ChangeAndPlayIcons(machine, vampireID, vampireFreeSpinsID);
  ui::AudioPlayer::PlayWitoutFadeIn(isBlue ? werewolfSound : vampireSound, ui::Channels::Fx);
  // Is set before the trigger, so that the animation starts in the right colour.
  animator->SetBool("is_Blue", isBlue);
  animator->SetTrigger("Scatter");
  // The werewolf's sounds may be missing; the usual ones then stay.
  SetSounds(machine, isBlue && audioControllerWerewolf ? audioControllerWerewolf : audioController);
}

void VampireFreeSpeensExtra::ChangeAndPlayIcons(const Machine& machine, int src, int dest) const {
  for (const auto& cell : slot_machine::SlotMachineExtension::GetItemsLocation(*machine, src))
    slot_machine::ReelItemExtension::PlayAnimation(
        *slot_machine::SlotMachineExtension::ReplaceItem(*machine, cell, dest));
}

bool VampireFreeSpeensExtra::OnFreeSpinsEnd(const app::SpinInfo& info, app::IExtraSpinActionsContext&) {
  animator->SetTrigger("Close");
  // Undoes what Begin has set, whichever creature it was.
  SetSounds(info.machine, audioController);
  return false;
}

}  // namespace themes::vampire
