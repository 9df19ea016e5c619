/*
 * Keeps the picks and coins of a chest game that the server decides. Prepare restores them, each
 * answer updates them, and ShowState writes them out after every change.
 */
#include "StarterBonusGame.h"

#include "framework/texts/LocaleExtension.h"
#include "ui/texts/Number.h"

namespace themes::starter {

using framework::Locale;
using framework::LocaleExtension::GetText;

REGISTER(StarterBonusGame)
REGISTER(StarterBonusGameChooser)

void StarterBonusGame::Prepare(const Data& data) {
  _picksLeft = picks;
  _coins = 0;
  // A game that was left halfway goes on with the server's numbers; without them it starts afresh.
  if (const auto& left = data.Extra()) {
    _picksLeft = left.GetInt("starter.bonusGameStepsLeft", picks);
    _coins = left.GetInt64("starter.bonusGameReward");
  }
  ShowState();
  // The title is put together here, so it must be written again in the new language.
  _languageSwitched = Locale::OnLocaleSwitch().Connect([this] { ShowState(); });
}

void StarterBonusGame::StartGame() {
  // With no picks left no answer would come to end the game.
  if (_picksLeft <= 0) FinishGame(_coins);
}

engine::Task<> StarterBonusGame::ShowAnswer(int chest, framework::JsonObject answer) {
  // The server sends the total, and the chest shows the difference: 50 after 30 gives "+20".
  const int64_t before = std::exchange(_coins, answer.GetInt64("coins"));
  --_picksLeft;
  if (_picksLeft == 0) FinishGame(_coins);
  Open(*chests.at(size_t(chest)), _coins - before);
  ShowState();
  co_return;
}

void StarterBonusGame::Open(engine::Animator& chest, int64_t gained) {
  const auto prize = chest.Owner().Find<engine::TextMesh>(engine::SceneObject::Among::All);
  prize->SetText("+" + ui::Number(gained));
  chest.SetTrigger(gained > 0 ? "Win" : "Nothing");
}

void StarterBonusGame::ShowState() const {
  const auto& locale = Locale::CurrentLocale();
  title->SetText(_picksLeft > 0 ? GetText(locale, "starter_pick")
                                : GetText(locale, "starter_you_win", _coins));
  coins->SetText(ui::Number(_coins));
  picksLeft->SetText(std::to_string(_picksLeft));
}

}  // namespace themes::starter
