#include "LevelHint.h"

#include "app/player/UserServices.h"
#include "ui/texts/Number.h"

namespace ui {

REGISTER(LevelHint)

static app::UserServices::Profile Player() {
  const auto* services = app::ServiceProvider::userServices.Find();
  return services ? services->UserData() : nullptr;
}

void LevelHint::Init(Presenter presenter) {
  HintView::Init(std::move(presenter));
  _connections += _presenter->OnUpdate.Connect([this] {
    if (CanShow()) ShowMessage();
  });
}

bool LevelHint::CanShow() const {
  const auto player = Player();
  return player && player->nextLevelExp != 0;
}

void LevelHint::ShowMessage() {
  const auto player = Player();
  const int64_t left = player->nextLevelExp - player->exp;
  const auto show = [](const engine::Ref<engine::TextMesh>& label, bool isShown, const std::string& text) {
    if (!label) return;
    label->Owner().SetActive(isShown);
    label->SetText(text);
  };
  const bool isFar = left >= 0;
  show(receiveLevelLabel, !isFar, GetText(receiveLevelKey, {}));
  show(messageLabel, isFar, GetText(key, {}));
  show(expLabel, isFar, Number(left));
  show(moneyLabel, isFar, Number(player->nextLevelReward));
  show(betLabel, isFar, Number(player->nextLevelMaxBet));
  show(packsLabel, isFar, Number(player->nextLevelCollectionPacks));
  show(wofUpgradesLabel, isFar, std::to_string(player->nextLevelWofUpgrades));
}

}  // namespace ui
