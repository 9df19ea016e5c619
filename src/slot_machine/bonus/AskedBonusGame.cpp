#include "AskedBonusGame.h"

#include "IDoNBonusChooserParser.h"
#include "engine/Answer.h"

namespace slot_machine {

void AskedBonusGame::Setup(DataProvider data) {
  _data = std::dynamic_pointer_cast<Data>(data);
  _isAsking = false;
  Prepare(*_data);
}

bool AskedBonusGame::Ask(int move) {
  if (!InProgress() || std::exchange(_isAsking, true)) return false;
  StopHint();
  Run(Move(move));
  return true;
}

engine::Task<> AskedBonusGame::Move(int move) {
  const engine::Answer<framework::JsonObject> answer;
  _data->Parameters()->MakeChoice(ExtraFieldName(), move, answer.Success(), answer.Failure());
  const auto reply = co_await answer;
  if (!reply) co_return OpenAnew(answer.Error());

  _isAsking = false;
  const auto show = Run(ShowAnswer(move, *reply));
  ChooserUtils::ProcessQuest(questProcessor, _slotMachine, *reply, _data->Parameters());
  co_await show;
  if (show.WasCutShort() && InProgress()) OpenAnew("");
}

void AskedBonusGame::FinishGame(int64_t coins) {
  _data->SetReward(coins);
  if (coins > 0) IDoNBonusChooserParser::Current().OnChoose(coins);
  BonusGame::FinishGame(coins);
}

void AskedBonusGame::OpenAnew(const std::string& error) {
  FinishGame(0);
  ChooserUtils::LoadAnew(*_slotMachine, error);
}

}  // namespace slot_machine
