/*
 * Plays a bonus game as a series of questions to the server. Ask lets one move through at a time,
 * Move sends it and shows the answer, and the game ends in FinishGame, directly or by being opened
 * anew.
 */
#include "AskedBonusGame.h"

#include "IDoNBonusChooserParser.h"
#include "app/player/UserServices.h"
#include "engine/Answer.h"
#include "slot_machine/machine/SlotScreenEvents.h"

namespace slot_machine {

void AskedBonusGame::Setup(DataProvider data) {
  _data = std::dynamic_pointer_cast<Data>(data);
  _isAsking = false;
  Prepare(*_data);
}

bool AskedBonusGame::Ask(int move) {
  // Tests and sets the flag in one step; a game that is over leaves it untouched.
  if (!InProgress() || std::exchange(_isAsking, true)) return false;
  StopHint();
  Run(Move(move));
  return true;
}

engine::Task<> AskedBonusGame::Move(int move) {
  const engine::Answer<framework::JsonObject> answer;
  _data->Parameters()->MakeChoice(ExtraFieldName(), move, answer.Success(), answer.Failure());
  const auto reply = co_await answer;
  // The flag stays set here, so no move is taken until Setup clears it.
  if (!reply) co_return OpenAnew(answer.Error());

  _isAsking = false;
  const auto show = Run(ShowAnswer(move, *reply));
  // Runs while the answer is being shown, not after it.
  ChooserUtils::ProcessQuest(_slotMachine, *reply, _data->Parameters());
  co_await show;
  // If the show had already finished the game, being cut short does no harm.
  if (show.WasCutShort() && InProgress()) OpenAnew("");
}

void AskedBonusGame::FinishGame(int64_t coins) {
  _data->SetReward(coins);
  // Skipped for 0, so closing a game to open it anew reports no win.
  if (coins > 0) IDoNBonusChooserParser::Current().OnChoose(coins);
  BonusGame::FinishGame(coins);
}

// Whether the server waits for another move, the slot's rules tell, loaded anew. They don't follow a failure,
// or they would come and fail without end.
void AskedBonusGame::PlayUnseen(int64_t) {
  const auto goOn = [this](const framework::JsonObject&) {
    FinishGame(0);
    _slotMachine->UpdateConfiguration();
    app::ServiceProvider::userServices->RefreshUserData();
  };
  const auto giveUp = [this](const std::string& error) {
    FinishGame(0);
    GetWorld().Raise(SlotScreenEvents::Current().SpinFailed, *_slotMachine, error);
  };
  // The game may be gone when the answer comes.
  _data->Parameters()->MakeChoice(ExtraFieldName(), UnseenMove(), engine::IfAlive(this, goOn),
                                  engine::IfAlive(this, giveUp));
}

void AskedBonusGame::OpenAnew(const std::string& error) {
  FinishGame(0);
  ChooserUtils::LoadAnew(*_slotMachine, error);
}

}  // namespace slot_machine
