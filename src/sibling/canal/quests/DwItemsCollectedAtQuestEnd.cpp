/*
 * Finds out what a finished quest has brought, in one of two ways. A parser looks through the
 * notifications of the spins and keeps finds, completed tasks and the next quest in `told`, which
 * it shares with Learn. Learn takes them out when they belong to the quest it is asked about.
 * Otherwise it remembers the collections and tokens, refreshes them and lists what has grown. The
 * refreshes are started in both cases.
 */
#include "DwItemsCollectedAtQuestEnd.h"

#include "app/connection/RequireMembers.h"
#include "app/services/ServiceInitializer.h"
#include "app/slot/SlotSpinServices.h"
#include "engine/UntilOrAfter.h"
#include "engine/World.h"
#include "sibling/canal/DwSlots.h"
#include "sibling/canal/collections/DwUserCollections.h"
#include "sibling/canal/teller/DwFortuneTeller.h"

namespace sibling::canal {

using engine::Task;
using events::quests::SlotXQuest;
using framework::JsonObject;

void CollectionItems::OnRead(const JsonObject& news) {
  app::RequireMembers(news, {"ids", "itemsGivenByBooster", "zoltanTokens", "zoltanTokensByBooster"});
}

namespace {

// Of one quest: the last one that has ended.
struct Told {
  // 0 while nothing is kept: Learn puts an empty Told back when it takes the news.
  int questId = 0;
  QuestEnd end;
};
const engine::PerWorld<Told> told;

void Add(std::vector<int>& all, const std::vector<int>& more) {
  all.insert(all.end(), more.begin(), more.end());
}

// It has nothing to show itself. Free spins may follow the spin that has ended the quest, and what that one
// has told is kept until the player sees it.
class QuestEndParser : public app::INotificationsActionsParser {
 public:
  std::shared_ptr<app::IAction> TryParse(const app::INotificationsContainer& notifications,
                                         engine::Ref<app::ISlotMachine> machine) override {
    using app::NotificationsContainerExtensions::GetNotifications;
    const auto quest = machine->CurrentQuest();
    if (!quest) return nullptr;
    Told news{quest->Id(), {}};
    for (const JsonObject& each : GetNotifications(&notifications, "collectionItems")) {
      const CollectionItems more = each.ToObject<CollectionItems>();
      CollectionItems& found = news.end.found;
      Add(found.items, more.items);
      Add(found.itemsGivenByBooster, more.itemsGivenByBooster);
      Add(found.tokens, more.tokens);
      Add(found.tokensGivenByBooster, more.tokensGivenByBooster);
    }
    for (const JsonObject& each : GetNotifications(&notifications, "taskCompleted"))
      news.end.completedTasks.push_back(each.GetInt("id"));
    for (const JsonObject& each : GetNotifications(&notifications, "questCompleted"))
      if (const auto next = each.GetObject("nextQuest"))
        news.end.nextQuest = std::make_shared<SlotXQuest>(next);
    // Completed tasks alone don't replace what is kept. Finds or a next quest replace it as a
    // whole; nothing is merged with an earlier spin.
    if (!news.end.found.IsEmpty() || news.end.nextQuest) *told = std::move(news);
    return nullptr;
  }
};

struct QuestEndNews : engine::Object {};
constexpr app::Service<QuestEndNews> questEndNews{"dwSpinNotificationItemsCollected"};
const app::ServiceInitializer questEndNewsInitializer(
    questEndNews, app::Needs(app::ServiceProvider::slotSpinNotifications),
    [](engine::Ref<app::ISlotSpinNotificationHandlers> spins) {
      spins->RegisterParser(std::make_shared<QuestEndParser>());
      return std::make_shared<QuestEndNews>();
    });

// The finds that there are more of than before.
std::vector<int> Compare(const DwUserCollections::State& before, const DwUserCollections::State& now) {
  std::vector<int> more;
  // Without both states nothing is compared, or all that the player owns would look new.
  if (!before || !now) return more;
  // An id is listed once however much its count has grown: from 1 to 3 gives one entry, not two.
  for (const DwUserCollection& collection : now->collections)
    for (const DwUserCollectionItem& item : collection.collectedItems)
      if (item.itemsCollected > before->CountOf(item.id)) more.push_back(item.id);
  return more;
}

// The same for the fortune teller's tokens.
std::vector<int> Compare(const DwFortuneTeller::State& before, const DwFortuneTeller::State& now) {
  std::vector<int> more;
  if (!before || !now) return more;
  for (const FortuneTellerToken& token : now->status.tellerTokens)
    if (token.count > CountOf(before->status.tellerTokens, token.id)) more.push_back(token.id);
  return more;
}

}  // namespace

Task<QuestEnd> DwItemsCollectedAtQuestEnd::Learn(std::shared_ptr<const SlotXQuest> quest) {
  DwUserCollections& collections = DwUserCollections::Current();
  DwSlots& slots = DwSlots::Current();
  DwFortuneTeller& teller = DwFortuneTeller::Current();
  const bool isTold = told->questId == quest->Id();
  if (isTold && told->end.nextQuest) slots.SetQuest(*told->end.nextQuest);
  // Both states are taken before the refreshes start. Taken later, they might hold the new finds
  // already, and the comparison would miss them.
  const auto before = collections.GetState();
  const auto tokensBefore = teller.GetState();
  const engine::TaskHandle finds = collections.Run(collections.Refresh()), next = slots.Run(slots.Refresh()),
                           tokens = teller.Run(teller.Refresh());
  // This way doesn't wait for the refreshes. The news is taken out, so a second call for the same
  // quest would go by comparison.
  if (isTold) co_return std::exchange(*told, Told()).end;

  // In seconds. After that the states are compared as they are, so a slower refresh leaves its
  // finds out.
  constexpr double patience = 5;
  co_await engine::UntilOrAfter(
      patience, [&] { return !finds.IsRunning() && !next.IsRunning() && !tokens.IsRunning(); });
  // The comparison can't tell what a booster gave or which tasks were completed, so those lists
  // stay empty.
  QuestEnd end;
  end.found.items = Compare(before, collections.GetState());
  end.found.tokens = Compare(tokensBefore, teller.GetState());
  const DwSlot* const slot = slots.Find(quest->Now().slot);
  // While the slot still has the quest that has ended, no next one is known and nextQuest stays
  // null.
  if (slot && slot->quest && slot->quest->Id() != quest->Id())
    end.nextQuest = std::make_shared<SlotXQuest>(*slot->quest);
  co_return end;
}

}  // namespace sibling::canal
