#include "StarterBonusGame.h"

#include "app/player/UserServices.h"
#include "framework/texts/LocaleExtension.h"
#include "slot_machine/bonus/ChooserUtils.h"

namespace themes::starter {

using framework::Locale;
using framework::LocaleExtension::GetNumberToText;
using framework::LocaleExtension::GetText;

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
  _languageSwitched = Locale::OnLocaleSwitch().Connect([this] { ShowState(); });
}

void StarterBonusGame::Pick(int chest) {
  if (_picksLeft == 0 || std::exchange(_isPicking, true)) return;
  _parameters->MakeChoice("bonusGame", chest,
                          engine::IfAlive(this, std::bind_front(&StarterBonusGame::OnPicked, this, chest)),
                          engine::IfAlive(this, [this](const std::string&) { OnError(); }));
}

void StarterBonusGame::OnPicked(int chest, const framework::JsonObject& reply) {
  _isPicking = false;
  const int64_t before = std::exchange(_coins, reply.GetInt64("coins"));
  --_picksLeft;
  Open(*chests.at(size_t(chest)), _coins - before);
  ShowState();
  if (_picksLeft == 0) FinishGame(_coins);
  slot_machine::ChooserUtils::ProcessQuest(nullptr, _slotMachine, reply, _parameters);
}

void StarterBonusGame::Open(engine::Animator& chest, int64_t gained) {
  const auto prize = chest.Owner().Find<engine::TextMesh>(engine::SceneObject::Among::All);
  prize->SetText("+" + GetNumberToText(Locale::CurrentLocale(), gained));
  chest.SetTrigger(gained > 0 ? "Win" : "Nothing");
}

// Nobody knows whether the pick counted. The slot is opened anew and goes on from where the server is; after
// the last pick the server has paid.
void StarterBonusGame::OnError() {
  _picksLeft = 0;
  FinishGame(0);
  _slotMachine->UpdateConfiguration();
  app::ServiceProvider::userServices->RefreshUserData();
}

void StarterBonusGame::ShowState() const {
  const auto& locale = Locale::CurrentLocale();
  title->SetText(_picksLeft > 0 ? GetText(locale, "starter_pick")
                                : GetText(locale, "starter_you_win", _coins));
  coins->SetText(GetNumberToText(locale, _coins));
  picksLeft->SetText(std::to_string(_picksLeft));
}

}  // namespace themes::starter
