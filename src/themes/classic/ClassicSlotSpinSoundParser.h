#pragma once

#include "ClassicSpinPlugin.h"
#include "ui/sound/BackgroundMusicComponent.h"

namespace themes::classic {

// While the reels turn, their sound takes the place of the music.
class ClassicSlotSpinSoundParser : public ClassicSpinPlugin {
 public:
  bool OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;

  engine::Ref<ui::BackgroundMusicComponent> spinSound;
  engine::Ref<engine::AudioClip> winSound;
  DESCRIBE(ClassicSlotSpinSoundParser, (ClassicSpinPlugin), spinSound, winSound)

 protected:
  void Rest(bool hasWon) override;
};

}  // namespace themes::classic
