/*
 * Plays a wheel game whose outcome is already drawn: the data is checked and laid out on the wheel
 * of one half, then each step turns that wheel to a given sector and, for coins, flies the amount
 * to the points counter. Prepare picks the window that ShowStep works on, so it has to run first.
 * The half comes from the slot's state, or from ParseChosen when both halves play.
 */
#include "FireAndIceBonusGame.h"

#include "slot_machine/bonus/IDoNBonusChooserParser.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::fireandice {

REGISTER(FireAndIceBonusGameWheelWindow)
REGISTER(FireAndIceBonusGame)

void FireAndIceBonusGameWheelWindow::SetData(const std::vector<FireAndIceBonusGameSectorData>& data) {
  // Tested before a label changes, so data of the wrong length leaves the wheel as it was.
  if (data.size() != sectors.size()) throw framework::ArgumentError("Wrong number of sectors", "data");
  for (size_t i = 0; i < sectors.size(); ++i) {
    const bool isFreeSpin = data[i].IsFreeSpin();
    (isFreeSpin ? sectors[i].freeSpins : sectors[i].coins)->SetText(std::to_string(data[i].amount));
    sectors[i].freeSpins->Owner().SetActive(isFreeSpin);
    sectors[i].coins->Owner().SetActive(!isFreeSpin);
  }
  wheelRotator->SetSectors(sectors.size());
  wheelRotator->Owner().transform.SetAngle(0);
}

engine::Task<> FireAndIceBonusGameWheelWindow::Spin(int sector) {
  wheelAnimator->SetTrigger("Rotation");
  co_await wheelRotator->RotateToSector(sector);
  ui::AudioPlayer::PlayOneShot(winSound);
  wheelAnimator->SetTrigger("Win");
}

FireAndIceBonusGame::DataProvider FireAndIceBonusGame::ParseChosen(const framework::JsonObject& data,
                                                                   const app::SpinInfo& info,
                                                                   FireAndIceSlotState side) {
  // Kept in a member because Prepare gets only the data; it reads this when the state is Middle.
  _chosenSide = side;
  return Parse(data, info);
}

void FireAndIceBonusGame::Prepare(const Data& data) {
  const auto state = slotStateController->GetState();
  // A state of Fire or Ice outweighs an earlier choice. Middle without a choice gives Undefined,
  // which throws below.
  const auto side = state == FireAndIceSlotState::Middle ? _chosenSide : state;
  if (side != FireAndIceSlotState::Fire && side != FireAndIceSlotState::Ice)
    throw framework::InvalidOperationError("Wrong slot state");
  const bool isFire = side == FireAndIceSlotState::Fire;
  _currentWindow = isFire ? fireWindow : iceWindow;
  // ShowStep uses these numbers as indices without a test. With 8 sectors, 7 passes and 8 throws;
  // SetData then makes sure that couldBe is just as long.
  for (const int sector : data.played.steps)
    if (sector < 0 || sector >= std::ssize(_currentWindow->sectors))
      throw framework::OutOfRangeError("Index out of range: " + std::to_string(sector));
  _currentWindow->SetData(data.played.couldBe);
  fireWindow->Owner().SetActive(isFire);
  iceWindow->Owner().SetActive(!isFire);
  _currentWindow->spinButton->SetActive(true);
  pointsController->Setup(data.bet);
  if (handHintController) handHintController->positions = {_currentWindow->spinButton};
}

void FireAndIceBonusGame::MakeStep() {
  if (!IsShowing()) Pick(0);
}

engine::Task<> FireAndIceBonusGame::ShowStep(int sector, int) {
  _currentWindow->spinButton->SetActive(false);
  co_await _currentWindow->Spin(sector);
  const auto& found = GetPlayed().couldBe[size_t(sector)];
  // Free spins add no points: the chooser starts them once the game is over. A coin sector of 0
  // has nothing to fly.
  if (!found.IsFreeSpin() && found.amount > 0) {
    const auto& label = _currentWindow->sectors[size_t(sector)].coins;
    co_await flyingFX->StartRewardAnimationFX(found.amount, label->Owner().transform.WorldPosition(),
                                              pointsController->GetPointsPos());
    pointsController->AddPoints(found.amount);
  }
  _currentWindow->spinButton->SetActive(StepsLeft() > 0);
}

void FireAndIceBonusGame::OnLastStep() {
  // The total comes from the data, not from adding up the points shown on the way.
  slot_machine::IDoNBonusChooserParser::Current().OnChoose(GetPlayed().reward);
}

}  // namespace themes::fireandice
