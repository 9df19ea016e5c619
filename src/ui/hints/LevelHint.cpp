/*
 * Tells how much experience the next level still takes and what it brings, read from the player's
 * profile. The text is written when the hint's turn comes and again on each OnUpdate of the
 * presenter. ShowMessage first switches the labels on or off, then PlaceGifts fits the card to
 * those that are on.
 */
#include "LevelHint.h"

#include "app/player/UserServices.h"
#include "framework/texts/LocaleExtension.h"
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
  // ShowMessage reads the profile without a test of its own, so it relies on this one.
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
  // With 500 needed, 420 leaves 80 and is far; 510 gives -10, and only receiveLevelLabel shows.
  // Exactly 0 still counts as far.
  const bool isFar = left >= 0;
  using framework::LocaleExtension::GetText;
  const auto& locale = framework::Locale::CurrentLocale();
  show(receiveLevelLabel, !isFar, GetText(locale, receiveLevelKey));
  show(messageLabel, isFar, GetText(locale, key, {{"exp", left}, {"level", int64_t(player->level + 1)}}));
  show(gainLabel, isFar,
       GetText(locale, gainKey, {{"coins", player->nextLevelReward}, {"bet", player->nextLevelMaxBet}}));
  const int packs = player->nextLevelCollectionPacks, upgrades = player->nextLevelWofUpgrades;
  show(packsLabel, isFar && packs > 0, "+" + Number(packs));
  show(wofUpgradesLabel, isFar && upgrades > 0, "+" + Number(upgrades));
  // Has to come last, as it goes by which gift labels are active.
  if (card) PlaceGifts();
}

// The card grows to the right.
void LevelHint::PlaceGifts() {
  // The first width is kept and each call starts from it; else the card would grow with every
  // update.
  if (_textWidth == 0) _textWidth = card->size.x;
  card->size.x = _textWidth;
  for (const auto& gift : {packsLabel, wofUpgradesLabel}) {
    // A hidden gift takes no room, so the next one moves up.
    if (!gift || !gift->Owner().IsActive()) continue;
    const float y = gift->Owner().transform.Position().y;
    // With a text width of 4 and gifts of 0.85, the first stands at 4.225 and the second at 5.075;
    // the card ends up 5.7 wide.
    gift->Owner().transform.SetPosition(engine::Vector2{card->size.x + giftWidth / 2 - 0.2f, y});
    card->size.x += giftWidth;
  }
}

}  // namespace ui
