#pragma once

#include "DoNPresenter.h"
#include "app/slot/ExtraSpinActionsParserAbstract.h"
#include "ui/popups/PopupAnimation.h"

namespace events::double_or_nothing {

// Slides in beside the win, and opens the card window.
class DoNOpenWindowButton : public engine::Component {
 public:
  void ShowButton() { slide->Open(); }
  void HideButton() { slide->Close(); }
  // One that slides away belongs to a spin that is over.
  void OpenWindow() {
    if (slide->DesiredStateOpen()) Run(PlayInWindow());
  }
  bool IsWindowOpen() const { return _isWindowOpen; }

  engine::Ref<ui::PopupAnimation> slide;
  void OnEnable() override { _isWindowOpen = false; }
  DESCRIBE(DoNOpenWindowButton, (Component), slide, OpenWindow)

 private:
  engine::Task<> PlayInWindow();

  bool _isWindowOpen = false;
};

// Offers the game in a slot after each large win: of a spin, of a series of free spins, or of a bonus game.
// The offer stands until the next spin, or until the event is over.
class DoNSpinParser : public app::ExtraSpinActionsParserAbstract {
 public:
  bool TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  bool OnSpinEnd(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) override;
  void AddBonus(int64_t reward);  // that a bonus game has brought

  std::vector<std::string> slotExclude{"Rarure777"};
  float waitTime = 2;  // seconds that the player has for it while the machine spins by itself
  std::string button;  // its path
  void OnCreate() override;
  void OnStart() override;
  DESCRIBE(DoNSpinParser, (ExtraSpinActionsParserAbstract), slotExclude, waitTime, button)

 private:
  std::shared_ptr<app::IAction> MakeOffer(const app::ISlotMachine& machine);  // none when it isn't due
  engine::Task<> ShowButton(bool isInAutoSpin);
  engine::Task<> Load();
  void Hide();

  int64_t _spinWin = 0, _bonus = 0;
  bool _isOffered = false;
  engine::Ref<DoNOpenWindowButton> _button;  // none before it is loaded
  engine::TaskHandle _loading;
  engine::Connection _change;
};

}  // namespace events::double_or_nothing
