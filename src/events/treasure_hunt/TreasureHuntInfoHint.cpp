#include "TreasureHuntInfoHint.h"

#include "commerce/bank/BankWindow.h"
#include "commerce/bank/EventInBank.h"
#include "engine/motion/Tween.h"
#include "events/inventory/InventoryPresenter.h"
#include "framework/texts/Locale.h"
#include "framework/texts/LocaleExtension.h"
#include "ui/FeaturePlace.h"
#include "ui/sound/AudioPlayer.h"

namespace events::treasure_hunt {

using namespace engine;
using framework::Locale;
using framework::LocaleExtension::GetNumberToTextWithLetters;

REGISTER(TreasureHuntInfoHintArrow)
REGISTER(TreasureHuntInfoHint)
REGISTER(TreasureHuntBankBanner)

void TreasureHuntInfoHintArrow::Show(int item) {
  if (itemView->itemId != item) itemView->AssignItem(item);
}

void TreasureHuntInfoHintArrow::ShowItemReward(int64_t amount) {
  SceneObject& label = flyUpItem->Owner();
  Tween::KillAll(label);
  flyUpItem->SetText("+" + std::to_string(amount));
  label.transform.SetPosition(Vector2());
  label.SetActive(true);
  Tween::MoveY(label, 1, 1.2).SetEase(Ease::OutQuad).OnEnd([label = Ref<SceneObject>(&label)] {
    if (label) label->SetActive(false);
  });
}

const TreasureHuntEventConfig& TreasureHuntInfoHint::Now() const {
  return dynamic_cast<TreasureHuntPresenter&>(*_event).Now();
}

// The tab is seen while the page isn't.
void TreasureHuntInfoHint::Show(TimedEvent& event) {
  _shown = dynamic_cast<TreasureHuntPresenter&>(event).Now().exp;
  _news = event.OnChange.Connect([this] { OnNews(); });
  EventHintPage::Show(event);
  arrowView->Show(Now().mainCurrencyId);
  progress->Init(_shown.hasExp, _shown.needExp);
}

void TreasureHuntInfoHint::OnNews() {
  if (!_event || !_event->Running()) return;
  const TreasureHuntInfoHintConfig now = Now().exp, before = std::exchange(_shown, now);
  const bool isFull = now.items > before.items;
  if (isFull) {
    arrowView->ShowItemReward(now.items - before.items);
    if (progressFullSound) ui::AudioPlayer::PlayOneShot(progressFullSound, ui::Channels::Fx);
  }
  if (!IsActiveAndEnabled() || before.needExp != now.needExp) return progress->Init(now.hasExp, now.needExp);
  const auto grow = [this] { progress->UpdateValue(_shown.hasExp); };
  if (!isFull) return grow();
  progress->UpdateValue(now.needExp, IfAlive(this, [this, grow] {
                          progress->Init(0, _shown.needExp);
                          grow();
                        }));
}

void TreasureHuntInfoHint::Refresh() {
  EventHintPage::Refresh();
  if (!_event || !_event->Running() || !IsActiveAndEnabled()) return;
  const TreasureHuntFastFortuneData& fortune = Now().fastFortune;
  fastFortune->SetActive(fortune.CanBeWon());
  messageLabel->SetText(fastFortune->IsActive() ? "" : Message());
  if (!fastFortune->IsActive()) return;
  fastFortuneTimer->StartTimer(fortune.endIn, IfAlive(this, [this] { Refresh(); }));
  fastFortuneLabel->SetText(GetNumberToTextWithLetters(Locale::CurrentLocale(), fortune.coins));
}

std::string TreasureHuntInfoHint::Message() const {
  const auto* const item = app::PresenterOf<inventory::InventoryPresenter>().FindItem(Now().mainCurrencyId);
  return framework::LocaleExtension::GetText(Locale::CurrentLocale(), "lucky_hint_fill_progress",
                                             {{"item", item ? item->name : ""}});
}

void TreasureHuntBankBanner::Update(const TreasureHuntEventConfig& now) {
  maxCoinsLabel->SetText(GetNumberToTextWithLetters(Locale::CurrentLocale(), now.bankBannerCoins));
}

// Gives the bank's cards the look of the hunt: they bring spades and lanterns, too.
class TreasureHuntWindowController : public commerce::BaseEventBankWindowController {
 public:
  DESCRIBE(TreasureHuntWindowController, (BaseEventBankWindowController))

 protected:
  bool HasActiveEvent() const override { return app::PresenterOf<TreasureHuntPresenter>().Running(); }
  commerce::EventBankNames Names() const override {
    const std::string name = app::PresenterOf<TreasureHuntPresenter>().Now().name;
    return {.bundle = "custom_bank/" + LowerCase(name),
            .banner = {},
            .bottomBanner = {},
            .slotPrefabs = name + "SlotPrefabsCollection"};
  }
};
REGISTER(TreasureHuntWindowController)
static const ui::PartOfPlace inBank("Bank", "treasure-hunt/bank");

}  // namespace events::treasure_hunt
