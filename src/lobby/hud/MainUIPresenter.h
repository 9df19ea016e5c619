/*
 * Holds the numbers that the display shows and raises an event when one is set. Win, money and the
 * spins left are stored here, the level and keys are read from the user's profile, and the bet is
 * worked out from the machine. The setters go through Set, which stores the value and then raises
 * the event, so a listener that reads back finds the new value.
 */
#pragma once

#include "app/slot/IMainUIPresenter.h"

namespace lobby {

// The numbers of the display, and the player's orders for the machine.
class MainUIPresenter : public app::IMainUIPresenter {
 public:
  // Not stored but asked of the machine, and 0 while there is none or it has no configuration yet.
  int64_t CurrentBet() const override;
  int64_t Money() const override { return _money; }
  // The money is kept apart from the profile, so it can change on the display between two
  // profiles. SetupUser overwrites it with the profile's.
  void SetMoney(int64_t money) override { Set(_money, money, OnMoneyUpdate); }
  int64_t KeysSilver() const override { return OfUser(&app::SlotUserProfile::keysSilver); }
  int64_t KeysGold() const override { return OfUser(&app::SlotUserProfile::keysGold); }
  int64_t Level() const override { return OfUser(&app::SlotUserProfile::level); }
  int64_t Exp() const override { return OfUser(&app::SlotUserProfile::exp); }
  int64_t CurrentLevelExp() const override { return OfUser(&app::SlotUserProfile::currentLevelExp); }
  int64_t NextLevelExp() const override { return OfUser(&app::SlotUserProfile::nextLevelExp); }
  int64_t Win() const override { return _win; }
  void SetWin(int64_t win) override { Set(_win, win, OnWinUpdate); }
  int FreeSpinsLeft() const override { return _freeSpinsLeft; }
  void SetFreeSpinsLeft(int count) override { Set(_freeSpinsLeft, count, OnFreeSpinsChange); }
  int ReSpinsLeft() const override { return _reSpinsLeft; }
  void SetReSpinsLeft(int count) override { Set(_reSpinsLeft, count, OnReSpinsChange); }
  const std::string& FreeSpinsSpecialText() const override { return _freeSpinsSpecialText; }
  // Shares its event with the number of free spins, so a listener has to look at both.
  void SetFreeSpinsSpecialText(const std::string& text) override {
    Set(_freeSpinsSpecialText, text, OnFreeSpinsChange);
  }
  const Machine& SlotMachine() const override { return _machine; }
  const User& GetUser() const override { return _user; }
  const std::shared_ptr<app::ISlotXQuest>& CurrentQuest() const override { return _quest; }

  void SetupSlotMachine(Machine machine) override;
  void SetupUser(User user) override;
  void SetupCurrentQuest(std::shared_ptr<app::ISlotXQuest> quest) override {
    Set(_quest, std::move(quest), OnCurrentQuestUpdate);
  }

  // What the player asks of a machine that isn't ready is forgotten.
  void IncreaseBet() override;
  // An automatic decrease passes over the check for readiness, but still needs a machine.
  void DecreaseBet(bool automatic) override;
  void SetMaxBet() override;
  // Whether the display is enabled isn't kept here: a widget that connects later doesn't learn of
  // it.
  void DisableUI() override { Raise(OnDisableUI); }
  void EnableUI() override { Raise(OnEnableUI); }
  void OnSpinStart() override { Raise(OnSpin); }

 private:
  static void Raise(const engine::Event<>& event);
  template <class T>
  static void Set(T& value, T changed, const engine::Event<>& event) {
    // The value isn't compared with the old one, so SetWin(0) raises OnWinUpdate even where the
    // win was 0 already.
    value = std::move(changed);
    Raise(event);
  }
  // Gives 0 until a user is known, so widgets may read these numbers before the login.
  int64_t OfUser(int64_t app::SlotUserProfile::*number) const { return _user ? (*_user).*number : 0; }
  bool IsReady() const { return _machine && _machine->IsReady(); }

  Machine _machine;
  engine::Connection _betChange;
  User _user;
  std::shared_ptr<app::ISlotXQuest> _quest;
  int64_t _money = 0, _win = 0;
  int _freeSpinsLeft = 0, _reSpinsLeft = 0;
  std::string _freeSpinsSpecialText;
};

}  // namespace lobby
