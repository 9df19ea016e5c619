/*
 * Registers four tutorials that lead the player to collections: one in the park and three inside
 * the open window. Each pairs a canStart check with a play task that taps buttons by their tags.
 * The tags come from CollectionPack::ButtonTag, and the window's rows put the same tags on their
 * buttons, so the two must stay in step. The two gold key tutorials share the check in
 * SeeksGoldKey, and differ in whether a full collection of relics is there to be tapped.
 */
#include <algorithm>

#include "DwCollectionsWindow.h"
#include "GoldKeyUtils.h"
#include "engine/World.h"
#include "lobby/tutorial/Tutor.h"
#include "lobby/tutorial/Tutorial.h"
#include "sibling/canal/map/FirstSteps.h"

namespace sibling::canal {

using engine::Task;
using lobby::AddTutorial;
using lobby::Tutor;

// --- The first full drawer

static bool IsAnyFull(DwCollectionType type) {
  return std::ranges::any_of(CollectionPack::All(type), &CollectionPack::CanCollect);
}

static Task<> ShowCollections() { return Tutor::Tap("collectionsOpenButton"); }
static const AddTutorial goAndCollect{{.name = "goAndCollect",
                                       .canStart =
                                           [] {
                                             return FirstSteps::IsRoomForMore() &&
                                                    IsAnyFull(DwCollectionType::FirstLevel) &&
                                                    Tutor::CanTap("collectionsOpenButton");
                                           },
                                       .play = ShowCollections}};

// The button of a full drawer that the player sees; empty when there is none.
static std::string FindFull(DwCollectionType type) {
  // Without the open window there is no drawer to tap. Packs are tried in the order of
  // CollectionPack::All, not in the sorted order of the window. canStart and play each call this,
  // so the tag is looked up afresh when the tap begins.
  if (!Tutor::IsOpen(DwCollectionsWindow::type)) return "";
  for (const CollectionPack& pack : CollectionPack::All(type))
    if (pack.CanCollect() && Tutor::CanTap(pack.ButtonTag())) return pack.ButtonTag();
  return "";
}

static engine::Ref<DwCollectionsWindow> Window() {
  return engine::World::Current().Root().Find<DwCollectionsWindow>();
}

// Whoever has asked for the relic comes next.
static Task<> ShowFullDrawer() {
  // Comes before the tap, so that the window already knows what to do when the collecting ends.
  Window()->CloseAfterCollect();
  return Tutor::Tap(FindFull(DwCollectionType::FirstLevel), "ET_TUT_COLLECT_2ND_ITEM");
}
static const AddTutorial firstCollection{
    {.name = "collectWndTutFirstColl",
     .canStart = [] { return !FindFull(DwCollectionType::FirstLevel).empty(); },
     .play = ShowFullDrawer}};

// --- The way to a gold key, for those whom the tasks have sent here

static bool SeeksGoldKey() {
  return Tutor::IsOpen(DwCollectionsWindow::type) && Tutor::HasPlayed("GoldKeyInTasksWindow") &&
         GoldKeyUtils::GoldKeyCondition();
}
static Task<> ShowGoldKey() {
  Window()->CloseAfterCollect();
  return Tutor::Tap(FindFull(DwCollectionType::SecondLevel), "tutor_gold_key");
}
static const AddTutorial goldKeyCollect{
    {.name = "GoldKeyTaskCompleteW",
     .canStart = [] { return SeeksGoldKey() && !FindFull(DwCollectionType::SecondLevel).empty(); },
     .play = ShowGoldKey,
     .completes = {}}};

// From the relics that lack least to the drawer of the first one that is missing, and on from there.
static Task<> ShowMissingRelic() {
  const auto window = Window();
  const CollectionPack relics = GoldKeyUtils::GetMostEasilyArtifactsCollection();
  const auto finds = CollectionPack::All(DwCollectionType::FirstLevel);
  // FirstMissing is null for a full collection, so this needs one that lacks a relic; canStart has
  // ruled out that a gold key can be collected already. The source is the drawer of finds whose
  // reward is that relic.
  const auto source = std::ranges::find(finds, relics.FirstMissing()->id,
                                        [](const CollectionPack& pack) { return pack.reward.item.id; });
  window->CloseAfterCollect();
  // Selects the tab of relics and scrolls to the row, so that the tagged button is there for the
  // tap.
  window->ShowDrawer(relics.type, relics.id);
  co_await Tutor::Tap(relics.ButtonTag(), "tutor_gold_key");
  // The tap before pressed the find button, which makes the window show this very drawer. Its tag
  // fits whichever of its two buttons is active.
  if (source != finds.end()) co_await Tutor::Tap(source->ButtonTag());
}
static const AddTutorial goldKeySeek{{.name = "GoldKeySilverKey",
                                      .canStart =
                                          [] {
                                            return SeeksGoldKey() && !GoldKeyUtils::CanCollectGoldKey() &&
                                                   GoldKeyUtils::GetMostEasilyArtifactsCollection().id != 0 &&
                                                   Tutor::CanTap("collection.relics");
                                          },
                                      .play = ShowMissingRelic,
                                      .completes = {}}};

}  // namespace sibling::canal
