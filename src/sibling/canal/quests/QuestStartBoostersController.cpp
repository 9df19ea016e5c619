/*
 * Lets the player choose a booster for a quest and shows the state of that choice. A press only
 * changes _isChosen here; ForceActualAttachToQuest later sends it to the server. Show redraws
 * everything from the service's state and the two flags, after each change of either, and passes
 * the result to _onChange.
 */
#include "QuestStartBoostersController.h"

#include "DwBoosters.h"
#include "app/player/User.h"
#include "ui/texts/TextWith.h"
#include "ui/windows/WindowService.h"

namespace sibling::canal {

REGISTER(QuestStartBoostersController)

void QuestStartBoostersController::SetupBusters(int questId, std::function<void(bool isAttached)> onChange) {
  _questId = questId;
  _onChange = std::move(onChange);
  _isChosen = _hasFailed = false;
  _changes = DwBoosters::Current().OnChange.Connect([this] { Show(); });
  Show();
}

void QuestStartBoostersController::Show() {
  const DwBoosters& boosters = DwBoosters::Current();
  panel->SetActive(boosters.Running());
  if (!boosters.Running()) return;
  const int count = boosters.Now().boostersInfo.availableBusters, from = boosters.Now().availableFromLevel;
  const app::SlotUserProfile* const user = app::User::UserData();
  const bool isAllowed = user && user->level >= from, isOnQuest = boosters.IsAttachedTo(_questId);
  // A chosen booster looks the same as one that the server has on the quest.
  const bool isAttached = isOnQuest || _isChosen;

  attached->SetActive(isAttached);
  notAllowed->SetActive(!isAllowed);
  amountView->SetActive(isAllowed && count > 0);
  amountText->SetText(std::to_string(count));
  // Only the server's own booster locks the button. A chosen one can still be taken back, and with
  // a count of 0 the press leads to the bank.
  button->SetUsable(isAllowed && !isOnQuest);
  message->SetText(!isAllowed   ? ui::TextWith("quest_booster_level", {{"level", int64_t(from)}})
                   : isAttached ? framework::Locale::GetText("quest_booster_on")
                   : _hasFailed ? framework::Locale::GetText("quest_booster_failed")
                   : count > 0  ? framework::Locale::GetText("quest_booster_use")
                                : framework::Locale::GetText("quest_booster_get"));
  engine::Fire(_onChange, isAttached);
}

void QuestStartBoostersController::AttachBoosterToThisQuest() {
  const DwBoosters& boosters = DwBoosters::Current();
  if (!boosters.Running() || boosters.IsAttachedTo(_questId)) return;
  // The stock matters only for choosing: taking back works even if the count has dropped to 0
  // meanwhile.
  if (!_isChosen && boosters.Now().boostersInfo.availableBusters < 1)
    return ui::WindowService::ShowBank("bank.duskwater_boosters");
  _isChosen = !_isChosen;
  _hasFailed = false;
  Show();
}

engine::Task<bool> QuestStartBoostersController::ForceActualAttachToQuest() {
  // No choice counts as success, so the quest can begin without a booster.
  if (!_isChosen) co_return true;
  const bool isThere = co_await DwBoosters::Current().AttachToQuest(_questId);
  // Cleared on failure too, so the next call returns true at once and the player can go on without
  // one.
  _isChosen = false;
  _hasFailed = !isThere;
  Show();
  co_return isThere;
}

}  // namespace sibling::canal
