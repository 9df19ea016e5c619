#pragma once

#include "BonusGameChooser.h"
#include "ChooserUtils.h"

namespace slot_machine {

// A bonus game in which the server decides what each move of the player brings: one open game, one answer a
// step. A BonusGameChooser starts it, also after a restart in the middle.
//
// An answer that fails, is lost or makes no sense leaves open whether the move has counted. The game is then
// opened anew as the server knows it, and the player moves again.
//
// The server waits for a move also when the room can't be shown. It is made for the player then, so that he
// gets his coins and the slot goes on.
class AskedBonusGame : public BonusGame {
 public:
  DESCRIBE(AskedBonusGame, (BonusGame))

 protected:
  using Data = ChooseBonusDataProvider;

  // Makes the room ready, for a new game or as the data's Extra tells.
  virtual void Prepare(const Data& data) = 0;
  // Tells the server what the player does. Nothing happens while it hasn't answered the last move, nor once
  // the game is over.
  bool Ask(int move);
  // Shows what the server has answered, and calls FinishGame with all coins after the last move. The player
  // may move meanwhile.
  virtual engine::Task<> ShowAnswer(int move, framework::JsonObject answer) = 0;
  void FinishGame(int64_t coins);
  // Any that brings the game nearer to its end.
  virtual int UnseenMove() const { return 0; }

  std::string ExtraFieldName() const override { return "bonusGame"; }
  DataProvider Parse(const framework::JsonObject&, const app::SpinInfo&) override { return nullptr; }
  void Setup(DataProvider data) override;
  void PlayUnseen(int64_t reward) override;

 private:
  engine::Task<> Move(int move);
  void OpenAnew(const std::string& error);

  std::shared_ptr<Data> _data;
  bool _isAsking = false;
};

}  // namespace slot_machine
