#pragma once

#include "WindowOf.h"
#include "WindowService.h"
#include "framework/texts/ToolkitTextLocalizeView.h"

namespace ui {

// After a failure that the game can't mend the player can only begin anew. It lies above all other windows.
class ResetGameWindow : public WindowOf<WindowType::ResetGameWindow, ResetGameWindowInfo> {
 public:
  engine::Ref<framework::ToolkitTextLocalizeView> messageLabel;

  void ResetGame();
  bool TryClose() override { return true; }  // the back key leads nowhere
  void ToDark() override {}
  void ToLight() override;
  DESCRIBE(ResetGameWindow, (WindowOf), messageLabel, ResetGame)

 protected:
  void Fill(const ResetGameWindowInfo& info) override;
};

}  // namespace ui
