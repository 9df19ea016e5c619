#pragma once

#include "ClassicSpinPlugin.h"
#include "engine/motion/Animator.h"

namespace themes::classic {

// Pulls the machine's handle at each spin that the player pays for.
class ClassicSlotHandleAnimParser : public ClassicSpinPlugin {
 public:
  bool OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnFreeSpinsStart(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnFreeSpinsEnd(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;

  engine::Ref<engine::Animator> handle;
  DESCRIBE(ClassicSlotHandleAnimParser, (ClassicSpinPlugin), handle)

 protected:
  void Rest(bool hasWon) override;

 private:
  bool _isPulled = false;
};

}  // namespace themes::classic
