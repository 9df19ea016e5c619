/*
 * Takes the player to a slot's quest by way of a window with the quest, what can be found there
 * and a play button. The functions differ in how the slot is reached: through the park's map, by
 * leaving the present slot, or with a loader handed in. The ways through Offer wait for CanOffer,
 * copy the slot's quest and pass it to Show, while AskToPlay brings its own quest. The finds that
 * the player was sent for lie in a per-world search, which is stored before the way begins and
 * taken by the next Show.
 */
#include "QuestStartWindowLauncher.h"

#include <algorithm>
#include <set>

#include "DwQuestStartWindow.h"
#include "app/services/ISlotGameInterface.h"
#include "app/slot/ISlotGameCommands.h"
#include "engine/Answer.h"
#include "engine/World.h"
#include "lobby/hud/IDisplayFeatures.h"
#include "sibling/canal/collections/DwUserCollections.h"
#include "sibling/canal/collections/GoldKeyUtils.h"
#include "sibling/canal/map/DwLobbyMap.h"
#include "sibling/canal/tasks/DwTasks.h"
#include "sibling/canal/teller/DwFortuneTeller.h"
#include "slot_machine/machine/PlayedSlot.h"
#include "ui/texts/TextWith.h"

namespace sibling::canal {

using engine::World;
using events::quests::SlotXQuest;

namespace {

// For which finds the player has been sent to a slot, and what follows when its window closes.
struct Search {
  int slotId = 0;
  std::vector<int> items;
  std::function<void()> onClose;
};
const engine::PerWorld<Search> search;

// The slot moves the quest on while it is played; the park's own stays as it is.
std::shared_ptr<SlotXQuest> FindQuest(int slotId) {
  const DwSlot* const slot = DwSlots::Current().Find(slotId);
  if (slot && slot->quest) return std::make_shared<SlotXQuest>(*slot->quest);
  framework::Log::Error("No quest for slot: {0}", slotId);
  return nullptr;
}

std::vector<int> FindAskedFor() {
  std::vector<int> items;
  for (const DwTask& task : DwTasks::Current().All())
    if (task.taskType == DwTaskType::FirstCollectionItem && !task.isCompleted) items.push_back(task.goal);
  return items;
}

QuestStartItem Describe(const DwCollectionItem& item, bool isHighlighted) {
  const DwCollection* const collection = DwCollections::Current().GetCollectionByItemId(item.id);
  const std::string name = collection ? collection->name : "";
  return {item.Picture(), ui::TextWith("collection_item_hint", {{"item", item.name}, {"name", name}}),
          isHighlighted};
}

// What can be found in a slot: first what somebody asks for. Tokens for the fortune teller lie in all.
std::vector<QuestStartItem> BuildUiCollectionItems(int slotId, const std::vector<int>& sought) {
  const std::vector<int> asked = FindAskedFor();
  // Both lists begin with what is asked for. Gold keys and sought finds go into shining alone:
  // they highlight a find that is listed anyway, but don't add one.
  std::vector<int> shining = asked, all = asked;
  if (GoldKeyUtils::GoldKeyCondition())
    std::ranges::copy(GoldKeyUtils::GetAllGoldKeyItems(), std::back_inserter(shining));
  std::ranges::copy(sought, std::back_inserter(shining));
  if (const auto& user = DwUserCollections::Current().GetState())
    for (const DwUserCollection& collection : user->collections)
      std::ranges::copy(collection.knownItems, std::back_inserter(all));

  std::vector<QuestStartItem> items;
  std::set<int> known;
  for (const int id : all) {
    const DwCollectionItem* const item = DwCollections::Current().FindItem(id);
    // The insert comes last, so an id is recorded once it has passed the other tests, and a repeat
    // is dropped. With 7 asked for, 3 and 7 known and 3 sought, all is 7, 3, 7: the window gets 7
    // and 3, both shining, if both lie in this slot.
    if (item && item->slotId == slotId && !item->code.empty() && known.insert(id).second)
      items.push_back(Describe(*item, std::ranges::count(shining, id) > 0));
  }
  const DwFortuneTeller& teller = DwFortuneTeller::Current();
  if (teller.Running())
    for (const FortuneTellerTokenClass& token : teller.Now().allTokens)
      items.push_back({teller.PictureOf(token.id), framework::Locale::GetText("teller_token_hint")});
  return items;
}

// What is known in a slot may be more than before.
void Show(std::shared_ptr<SlotXQuest> quest, std::function<void()> play,
          std::function<void()> onClose = nullptr) {
  // Looked up before quest is moved away below.
  const DwSlot* const slot = DwSlots::Current().Find(quest->Now().slot);
  const int id = slot ? slot->id : 0;
  // Taking the search also empties it, so a later window doesn't inherit these finds or this
  // callback.
  Search sought = std::exchange(*search, {});
  // A search for another slot is dropped whole, with its onClose: one for slot 4 has no say in a
  // window for slot 9.
  if (sought.slotId != id) sought = {};
  // The finds are passed as a function, so that they can be built again after the request below
  // has brought more. An onClose given by the caller goes before that of the search.
  DwQuestStartWindow::Show(
      {.quest = std::move(quest),
       .findItems = [id, items = sought.items] { return BuildUiCollectionItems(id, items); },
       .onPlayButton = std::move(play)},
      onClose ? std::move(onClose) : std::move(sought.onClose));
  DwUserCollections::Current().RequestConfig();
}

using ShowQuest = std::function<void(std::shared_ptr<SlotXQuest>)>;

engine::Task<> ShowOnceKnown(int slotId, ShowQuest show) {
  // The quest is looked up after this wait, so the copy is of the slot as it is by then. A refusal
  // ends the way without a window.
  if (!co_await DwSlots::Current().CanOffer()) co_return;
  if (auto quest = FindQuest(slotId)) show(std::move(quest));
}

const engine::PerWorld<engine::TaskHandle> offering;  // another tap meanwhile changes nothing

void Offer(int slotId, ShowQuest show) {
  if (!offering->IsRunning()) *offering = DwSlots::Current().Run(ShowOnceKnown(slotId, std::move(show)));
}

// The slot's rules come while its scene loads.
void RequestSlotConfigAndStoreInCache(const SlotXQuest& quest) {
  app::ServiceProvider::slotGameInterface->Get<app::ISlotGameCommands>().CacheSlotConfig(quest.Now().slot,
                                                                                         quest);
}

}  // namespace

void QuestStartWindowLauncher::ShowQuestStart(int slotId) {
  const DwSlot* const slot = DwSlots::Current().Find(slotId);
  if (!slot) return framework::Log::Error("No quest for slot: {0}", slotId);
  // In the park the map takes over, and no window opens from here. A stored search stays until
  // some Show takes it.
  if (const auto map = World::Current().Root().Find<DwLobbyMap>()) return map->EnterSlot(slot->name);
  const auto machine = slot_machine::FindPlayedSlot();
  if (machine && machine->Name() == slot->name) return;
  const auto show = [](std::shared_ptr<SlotXQuest> quest) {
    // The window and the scene share one copy of the quest. The slot's rules are asked for before
    // the scene begins to load.
    Show(quest, [quest] {
      const app::SlotInfo* const info = app::SlotGameSlotsInfo::Current().GetInfo(quest->Now().slot);
      if (!info) return framework::Log::Error("There is no slot {0}", quest->Now().slot);
      RequestSlotConfigAndStoreInCache(*quest);
      app::Game::LoadSlotScene(info->sceneName, info->bundleName, quest);
    });
  };
  lobby::IDisplayFeatures::Leave([slotId, show] { Offer(slotId, show); });
}

void QuestStartWindowLauncher::ShowQuestStartWithSceneLoad(int slotId, lobby::SceneLoader& loader) {
  // The window may stay open longer than the loader exists, so a Ref is kept and tested when play
  // is pressed.
  const auto show = [loader = engine::Ref<lobby::SceneLoader>(&loader)](std::shared_ptr<SlotXQuest> quest) {
    Show(quest, [quest, loader] {
      if (!loader) return;
      RequestSlotConfigAndStoreInCache(*quest);
      app::Game::LoadSlotScene(*loader, quest);
    });
  };
  Offer(slotId, show);
}

void QuestStartWindowLauncher::ShowQuestStartForItem(int itemId) {
  const DwCollectionItem* const item = DwCollections::Current().FindItem(itemId);
  const DwCollection* const drawer = DwCollections::Current().GetCollectionByItemId(itemId);
  if (!item || !drawer) return framework::Log::Error("no item or no quest for itemId: {0}", itemId);
  // The whole drawer counts, not just the find in question. With finds 4, 5 and 6 owned 1, 0 and 0
  // times, 5 and 6 are sought. Those from other slots drop out when the window's list is built.
  std::vector<int> missing;
  for (const DwCollectionItem& each : drawer->items)
    if (DwUserCollections::Current().CountOf(each.id) < 1) missing.push_back(each.id);
  ShowQuestStartForItems(item->slotId, missing);
}

// Stores the search first, because Show may run much later, after a change of scene or a wait. It
// replaces an earlier one.
void QuestStartWindowLauncher::ShowQuestStartForItems(int slotId, const std::vector<int>& items,
                                                      std::function<void()> onClose) {
  *search = {slotId, items, std::move(onClose)};
  ShowQuestStart(slotId);
}

// Turns the window's two callbacks into one answer. The flag is shared, since the play callback
// may outlive this coroutine. It is read once the window has closed, so play has to be reported
// before that.
engine::Task<bool> QuestStartWindowLauncher::AskToPlay(std::shared_ptr<SlotXQuest> quest) {
  const auto isPlayed = std::make_shared<bool>(false);
  const engine::Answer isClosed;
  Show(
      std::move(quest), [isPlayed] { *isPlayed = true; }, isClosed.Success());
  co_await isClosed;
  co_return *isPlayed;
}

}  // namespace sibling::canal
