#pragma once

#include "BaseUIComponent.h"
#include "MainUIPresenter.h"
#include "lobby/tutorial/TutorialElement.h"
#include "slot_machine/display/ISlotMachineUI.h"
#include "ui/popups/PopupManager.h"

namespace lobby {

// The display of the slots and of the lobby: what the player owns, bets and wins, and the buttons for it. Its
// widgets read all from one presenter; the machine, the player's profile and the game's events tell it.
class MainUI : public slot_machine::AbstractMainUI {
 public:
  MainUIPresenter& GetPresenter() { return _presenter; }

  void Init(Machine machine) override;  // none in the lobby
  void SetupSlotMachine(Machine machine) override { _presenter.SetupSlotMachine(std::move(machine)); }
  void EnableUI(bool enable) override { enable ? _presenter.EnableUI() : _presenter.DisableUI(); }
  int64_t Win() const override { return _presenter.Win(); }
  void SetWin(int64_t win) override { _presenter.SetWin(win); }
  int64_t Money() const override { return _presenter.Money(); }
  void AutomaticDecreaseBet() override { _presenter.DecreaseBet(true); }
  void SetFreeSpins(int freeSpinsLeft, const std::string& specialTextKey) override;
  void SetReSpins(int count) override { _presenter.SetReSpinsLeft(count); }
  void UpdateCurrentQuest(std::shared_ptr<app::ISlotXQuest> quest) override {
    _presenter.SetupCurrentQuest(std::move(quest));
  }
  void StopTutorialOnSpin() override;
  void StartTutorialOnSpin() override;
  void OnSpin() override { _presenter.OnSpinStart(); }
  bool IsTutorialBusy() const;  // or about to be

  // For buttons.
  void OpenPayTable();
  void OpenBank();
  void OpenWOF();

  std::vector<engine::Ref<BaseUIComponent>> uIComponents;
  std::vector<engine::Ref<engine::SceneObject>> inSlot, inLobby;  // what is there only
  engine::Ref<ui::PopupManager> popupManager;
  engine::Ref<TutorialElement> tutorialElement;                // points to the spin button; there may be none
  std::vector<engine::Ref<TutorialElement>> tutorialsToStart;  // at the first spin that they allow
  DESCRIBE(MainUI, (AbstractMainUI), uIComponents, inSlot, inLobby, popupManager, tutorialElement,
           tutorialsToStart, OpenPayTable, OpenBank, OpenWOF)

 private:
  void InitWidgets();
  void FollowGame();
  void FollowPlayer();
  void OnJackpotWin();
  engine::Task<> ShowJackpots();

  MainUIPresenter _presenter;
  engine::Connections _connections;
  engine::TaskHandle _jackpots;
};

}  // namespace lobby
