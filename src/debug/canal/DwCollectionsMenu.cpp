/*
 * Lets testers fill or empty a collection of either level, add single items, and switch the meta
 * game test on and off. The menu is built from the catalogue in DwCollections, while the amounts
 * to take away come from DwUserCollections. The client's own counts are not changed here: the
 * commands go to the server, and the progress is asked for afterwards.
 */
#include <algorithm>

#include "DwTasksDebug.h"
#include "TellServer.h"
#include "debug/TestersMenu.h"
#include "sibling/canal/collections/DwUserCollections.h"

namespace debug {

using namespace engine;
using namespace framework;
using namespace sibling::canal;

namespace {

void AskForProgress() { DwUserCollections::Current().RequestConfig(); }

// The count is added to what is there, so a negative one takes items away. The level goes out as 1
// or 2.
void AddItem(DwCollectionType type, int itemId, int64_t count, std::function<void()> onEnd) {
  TellServer("y_slots.debug.addItems",
             {{"itemId", itemId},
              {"collectionLvl", type == DwCollectionType::FirstLevel ? 1 : 2},
              {"addCount", count}},
             std::move(onEnd));
}

// One more of each item, or none of any. What has come of it is asked for after the last answer.
void Change(DwCollectionType type, const DwCollection& collection, bool fills) {
  // Shared by all the answers, which may come after this function has returned. With five commands
  // sent it stands at 5, and the fifth answer brings it to 0 and asks for the progress once.
  const auto waiting = std::make_shared<int>(0);
  const auto onEnd = [waiting] {
    if (--*waiting == 0) AskForProgress();
  };
  for (const DwCollectionItem& item : collection.items) {
    // Read when the item is pressed: 3 held pieces are sent as -3.
    const int64_t count = fills ? 1 : -DwUserCollections::Current().CountOf(item.id);
    // Items that the player lacks need no command. If none is held, emptying sends nothing and
    // asks for nothing.
    if (count == 0) continue;
    // Raised before the command is sent, so that its answer finds itself counted.
    ++*waiting;
    AddItem(type, item.id, count, onEnd);
  }
}

class DwCollectionsTest : public TestMenuItem {
 public:
  DwCollectionsTest() : TestMenuItem("Duskwater collections", cyan) {}
  DebugMenuItems GetChilds() override {
    using enum DwCollectionType;
    // Both states must be there as well as the managers, since ById reads the catalogue through
    // Now().
    const auto* events = app::ServiceProvider::featureManagersContainer.Find();
    if (!events || !DwUserCollections::Current().GetState() || !DwCollections::Current().GetState())
      return {};
    DebugMenuItems items = AddOne(FirstLevel, {});
    std::ranges::copy(AddOne(SecondLevel, cyan), std::back_inserter(items));
    return {Category("Meta game Test",
                     {Action("Start meta game test.", DwTasksDebug::MetaGameTestOn),
                      Action("Stop meta game test.", DwTasksDebug::MetaGameTestOff)},
                     yellow),
            Category("Fill first level", ForAll(FirstLevel, true), green),
            Category("Fill second level", ForAll(SecondLevel, true), green),
            Category("Empty first level", ForAll(FirstLevel, false), red),
            Category("Empty second level", ForAll(SecondLevel, false), red),
            Category("Add one item", std::move(items))};
  }

 private:
  // Sorts a copy, so the order in the catalogue stays as it is.
  static std::vector<DwCollection> ById(DwCollectionType type) {
    auto collections = DwCollections::Current().Now().Of(type);
    std::ranges::sort(collections, {}, &DwCollection::id);
    return collections;
  }
  // Each action keeps its own copy of the collection and so does not depend on the catalogue
  // staying unchanged.
  static DebugMenuItems ForAll(DwCollectionType type, bool fills) {
    DebugMenuItems items;
    for (const DwCollection& collection : ById(type))
      items.push_back(Action(collection.name, [=] { Change(type, collection, fills); }));
    return items;
  }
  // Gives one category for each collection, with an action for each item. A single command needs
  // no counter, so the progress is asked for directly after it.
  static DebugMenuItems AddOne(DwCollectionType type, engine::Color color) {
    DebugMenuItems collections;
    for (const DwCollection& collection : ById(type)) {
      DebugMenuItems items;
      for (const DwCollectionItem& item : collection.items)
        items.push_back(Action(item.name, [type, id = item.id] { AddItem(type, id, 1, AskForProgress); }));
      collections.push_back(Category(collection.name, std::move(items), color));
    }
    return collections;
  }
};
const TestersEntry<DwCollectionsTest> entry;

}  // namespace

}  // namespace debug
