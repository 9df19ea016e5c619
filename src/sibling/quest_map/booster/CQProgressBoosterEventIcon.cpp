/*
 * Draws boosters on islands, quest cards, the map's button and the way to the bank. Islands and
 * cards give the shared icon a rule, and it then follows the presenter by itself, showing the
 * first booster or hiding. The map's button picks the booster itself, and the bank's sign only
 * checks for a sale. When a quest ends, the presenter's state is requested anew before the next
 * cards appear.
 */
#include "CQProgressBoosterEventIcon.h"

#include "engine/Answer.h"
#include "framework/texts/StringUtils.h"
#include "ui/FeaturePlace.h"

namespace sibling::quest_map {

using Presenter = CobbletonProgressBoosterEventPresenter;

REGISTER(CQProgressBoosterEventIcon)
REGISTER(CQProgressBoosterEventIslandIconController)
REGISTER(CQProgressBoosterEventQuestWindowIconController)
REGISTER(CQProgressBoosterEventQuestCompleteWindowController)
REGISTER(CQProgressBoosterEventButton)
REGISTER(CQProgressBoosterEventBankButtonController)
static const ui::PartOfPlace onIsland("Island", "booster/island"), onCard("QuestCard", "booster/card"),
    onShopButton("ShopButton", "booster/shop"), atQuestsEnd("QuestCompleted", "booster/completed");

void CQProgressBoosterEventIcon::ShowData(const CQProgressBoosterInfo& booster) {
  Owner().SetActive(true);
  waiting->SetActive(!booster.started);
  running->SetActive(booster.started);
  modeLabel->SetText("×" + std::to_string(booster.mode));
  if (timeLabel)
    timeLabel->SetText(booster.started ? "" : framework::StringUtils::TimeToString(booster.duration, false));
  if (!timer) return;
  // The old countdown is stopped first, since this runs with each new state and a waiting booster
  // must not keep one.
  timer->StopTimer(false);
  timer->Owner().SetActive(booster.started);
  // At the end the icon hides at once, without a new state from the presenter. The callback is
  // bound to the icon's life, as the icon may go first.
  if (booster.started) timer->StartTimer(booster.endIn, engine::IfAlive(this, [this] { Hide(); }));
}

void CQProgressBoosterEventIcon::Hide() { Owner().SetActive(false); }

void CQProgressBoosterEventIcon::Follow(Rule rule) {
  _rule = std::move(rule);
  _change = Presenter::Current().OnChange.Connect([this] { Update(); });
  // The connection only tells of later changes, so the present state is applied here.
  Update();
}

void CQProgressBoosterEventIcon::Update() {
  const auto* const booster = Presenter::Current().First();
  // Update is public and may come before Follow; without a rule the icon hides.
  if (booster && _rule && _rule(*booster))
    ShowData(*booster);
  else
    Hide();
}

void CQProgressBoosterEventIslandIconController::SetData(const IslandData& island, int64_t userLevel, bool) {
  icon->Owner().transform.SetPosition(island.slot.empty() ? onSmall : onBig);
  // The comparison is made once and kept, so a new level shows only after SetData is called again.
  icon->Follow([isHere = island.level == userLevel](const auto&) { return isHere; });
}

void CQProgressBoosterEventQuestWindowIconController::ShowData(const events::quests::SlotXQuest& quest) {
  // Validity depends on the quest alone and is settled here; later states only change which
  // booster is shown.
  icon->Follow([isValid = Presenter::IsQuestValid(quest)](const auto&) { return isValid; });
}

engine::Task<> CQProgressBoosterEventQuestCompleteWindowController::OnReceiveNewQuests() {
  const engine::Answer<Presenter::State> answer;
  // Success and failure both go to the answer, so the wait covers either outcome. The window that
  // awaits this has its own time limit.
  Presenter::Current().RequestConfig(answer.Success(), answer.Failure());
  co_await answer;
}

void CQProgressBoosterEventButton::Update(const CQProgressBoosterEventConfig&) {
  const Presenter& boosters = Presenter::Current();
  // A booster the player already has comes before one on sale.
  if (const auto* const booster = boosters.First() ? boosters.First() : boosters.OnSale())
    icon->ShowData(*booster);
}

void CQProgressBoosterEventBankButtonController::OnStart() {
  const auto update = [this] { rocketView->SetActive(Presenter::Current().OnSale()); };
  _change = Presenter::Current().OnChange.Connect(update);
  // Needed once by hand, for a sale that began before this component started.
  update();
}

}  // namespace sibling::quest_map
