#include "StarterBonusGame.h"

#include "app/UserServices.h"
#include "framework/StringUtils.h"
#include "slot_machine/ChooserUtils.h"

namespace themes::starter {

REGISTER(StarterBonusGame)
REGISTER(StarterBonusGameChooser)

void StarterBonusGame::Setup(DataProvider data) {
  const auto& provider = dynamic_cast<const slot_machine::ChooseBonusDataProvider&>(*data);
  _parameters = provider.Parameters();
  _isPicking = false;
  _picksLeft = picks;
  _coins = 0;
  if (const auto& left = provider.Extra()) {
    _picksLeft = left.GetInt("starter.bonusGameStepsLeft", picks);
    _coins = left.GetInt64("starter.bonusGameReward");
  }
  ShowState();
}

void StarterBonusGame::Pick(int chest) {
  if (_picksLeft == 0 || std::exchange(_isPicking, true)) return;
  _parameters->MakeChoice("bonusGame", chest, engine::IfAlive(this, &StarterBonusGame::OnPicked),
                          engine::IfAlive(this, [this](const std::string&) { OnError(); }));
}

void StarterBonusGame::OnPicked(const framework::JsonObject& reply) {
  _isPicking = false;
  _coins = reply.GetInt64("coins");
  --_picksLeft;
  ShowState();
  if (_picksLeft == 0) FinishGame(_coins);
  slot_machine::ChooserUtils::ProcessQuest(nullptr, _slotMachine, reply, _parameters);
}

// Nobody knows whether the pick counted. The slot is opened anew and goes on from where the server is; after
// the last pick the server has paid.
void StarterBonusGame::OnError() {
  _picksLeft = 0;
  FinishGame(0);
  _slotMachine->UpdateConfiguration();
  app::ServiceProvider::userServices->RequestUserData();
}

void StarterBonusGame::ShowState() const {
  if (coins) coins->SetText(framework::StringUtils::FormatNumber(_coins));
  if (picksLeft) picksLeft->SetText(std::to_string(_picksLeft));
}

}  // namespace themes::starter
