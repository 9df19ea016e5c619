/*
 * Gives windows of the canal a test scene each, and adds one that plays music. Most tests open
 * their window in OpenWindow and offer further variants as methods listed in DESCRIBE. The tasks
 * window is fed by replies that the offline server pretends, while the quest windows are handed
 * objects built here, with pictures taken from the loaded catalogue of collections.
 */
#include <array>

#include "debug/OfflineServer.h"
#include "debug/TestScenes.h"
#include "engine/World.h"
#include "engine/sound/AudioSource.h"
#include "framework/log/Log.h"
#include "sibling/canal/collections/DwUserCollections.h"
#include "sibling/canal/collections/MiniCollection.h"
#include "sibling/canal/map/DwNewSlotWindow.h"
#include "sibling/canal/quests/DwQuestCompleteWindow.h"
#include "sibling/canal/quests/DwQuestStartWindow.h"
#include "sibling/canal/tasks/DwTasksWindow.h"

// Each of these shows a window alone, with what is made up for it: "--project duskwater --tester --show
// QuestStartWindowTest".
namespace debug {

using namespace engine;
using namespace framework;
using namespace sibling::canal;
namespace Log = framework::Log;

namespace {

// The slot is chosen by name. OpenWindow shows the Indians, and the other methods show the same
// window for other slots.
class NewSlotWindowTest : public WindowTestBase {
 public:
  void OpenWindow() override { OpenIndians(); }
  void OpenIndians() { DwNewSlotWindow::ShowWindow("Indians"); }
  void OpenPirates() { DwNewSlotWindow::ShowWindow("Pirates"); }
  void OpenMusketeers() { DwNewSlotWindow::ShowWindow("Musketeers"); }
  DESCRIBE(NewSlotWindowTest, (WindowTestBase), OpenIndians, OpenPirates, OpenMusketeers)
};
REGISTER_TEST_SCENE(NewSlotWindowTest)

// Slides in for the first thing that the player has found.
class MiniCollectionDriverTest : public Component {
 public:
  // The return leaves both loops at the first item with a count above 0, so one pack at most is
  // shown. If the player has found nothing, nothing happens.
  void TestAttractAttention() {
    for (const CollectionPack& pack : CollectionPack::All(DwCollectionType::FirstLevel))
      for (const CollectionItem& item : pack.items)
        if (item.count > 0) return void(Run(MiniCollection::ShowPack(pack, item.id)));
  }
  DESCRIBE(MiniCollectionDriverTest, (Component), TestAttractAttention)
};
REGISTER_TEST_SCENE(MiniCollectionDriverTest)

struct Music {
  // Grows with each clip played and is never set back; the remainder in OnStart turns it into an
  // index.
  size_t next = 0;
};
// Kept outside the component, so that the count goes on when the next scene brings a new
// MusicSelector.
const PerWorld<Music> music;

// Plays the next clip each time that a scene starts.
class MusicSelector : public Component {
 public:
  Ref<AudioSource> controlledSource;
  std::vector<Ref<AudioClip>> clipsToPlay;
  void OnStart() override {
    // The default clips are filled in only when the scene names none. This also keeps the list
    // from being empty where its size is the divisor below.
    if (clipsToPlay.empty())
      for (const char* const name : {"gauge/rise", "tasks/boat", "teller/bubbles"})
        clipsToPlay.push_back(GetWorld().assets.Find<AudioClip>(name));
    if (!controlledSource) return;
    // With three clips the fourth start has next at 3, and 3 % 3 = 0 plays the first again. A
    // selector without a source has returned before this and does not use up a turn.
    controlledSource->clip = clipsToPlay[music->next++ % clipsToPlay.size()];
    controlledSource->Play();
  }
  DESCRIBE(MusicSelector, (Component), controlledSource, clipsToPlay)
};
REGISTER_TEST_SCENE(MusicSelector)

// Five tasks that nobody has asked for. The server's own come back with the next scene.
class QuestWindowTest : public WindowTestBase {
 public:
  void OpenWindow() override {
    // Only task 5 is completed, so the window has both kinds to show. The values run from 11 to
    // 15.
    JsonArray tasks;
    for (const int id : {1, 2, 3, 4, 5})
      tasks.Add(JsonObject{{"id", id},
                           {"heroId", 1},
                           {"title", "Task " + std::to_string(id)},
                           {"desc_before", "What is to be found"},
                           {"desc_after", "It was found"},
                           {"isCompleted", id == 5},
                           {"rewardInCoins", 120'000},
                           {"type", "item1"},
                           {"value", 10 + id}});
    // All three commands answer with the same list, so tracking or awarding a task does not bring
    // in others.
    for (const char* const command : commands) OfflineServer::Current().Pretend(command, {{"tasks", tasks}});
    // The window is opened from the answer, when the made-up tasks have taken the place of the
    // earlier ones.
    DwTasks::Current().RequestConfig([](const DwTasks::State&) { DwTasksWindow::Open(); }, nullptr);
  }
  // The pretended replies must go before the request, or it would be answered with the made-up
  // tasks again.
  void OnDestroy() override {
    for (const char* const command : commands) OfflineServer::Current().StopPretending(command);
    if (!GetWorld().IsQuitting()) DwTasks::Current().RequestConfig();
  }
  DESCRIBE(QuestWindowTest, (WindowTestBase))

 private:
  // Used for both setting up and withdrawing the replies, so that none is left behind when a
  // command is added.
  static constexpr std::array commands{"y_slots.task.all", "y_slots.task.track", "y_slots.task.award"};
};
REGISTER_TEST_SCENE(QuestWindowTest)

// So many pictures of finds, the same ones again and again.
std::vector<std::string> FindPictures(int count) {
  std::vector<std::string> all, pictures;
  // Without a loaded catalogue the list stays empty, and callers get no pictures whatever count
  // they asked for.
  if (const auto& catalogue = DwCollections::Current().GetState())
    for (const DwCollection& collection : catalogue->collections)
      for (const DwCollectionItem& item : collection.items) all.push_back(item.Picture());
  // With 3 pictures and a count of 5 the indices are 0, 1, 2, 0, 1. The test for an empty list
  // comes before the remainder, which would otherwise divide by zero.
  for (size_t i = 0; i < size_t(count) && !all.empty(); ++i) pictures.push_back(all[i % all.size()]);
  return pictures;
}

class QuestStartWindowTest : public WindowTestBase {
 public:
  void OpenWindow() override { Open(5); }
  void OpenWRandomCount() {
    const int count = GetWorld().random.Range(1, 12);
    // The random count is logged, so that the same number of finds can be tried again.
    Log::Trace("count:{0}", count);
    Open(count);
  }
  DESCRIBE(QuestStartWindowTest, (WindowTestBase), OpenWRandomCount)

 private:
  // Only the number of finds is up to the caller. The progress is drawn at random for each
  // opening, against a goal of 100.
  void Open(int count) {
    const int64_t progress = GetWorld().random.Range(0, 100);
    const auto quest =
        std::make_shared<events::quests::SlotXQuest>(JsonObject{{"id", 1},
                                                                {"slot", "Indians"},
                                                                {"type", "make_n_spins"},
                                                                {"description", "test info about quest"},
                                                                {"goal", 100},
                                                                {"progress", progress},
                                                                {"reward", JsonObject{{"money", 10'000}}}});
    std::vector<QuestStartItem> items;
    // The items are copied into the findItems function below, so it can still be called after Open
    // has returned.
    for (const std::string& picture : FindPictures(count)) items.push_back({picture, "A find"});
    DwQuestStartWindow::Show({.quest = quest,
                              .findItems = [items] { return items; },
                              .onPlayButton = [] { Log::Trace("play button pressed"); }},
                             [] { Log::Trace("window closed"); });
  }
};
REGISTER_TEST_SCENE(QuestStartWindowTest)

class QuestCompleteWindowTest : public WindowTestBase {
 public:
  // These two are read only by OpenWithInspectorParams; the other methods bring their own numbers.
  int showCount = 3;
  bool isFound = false;

  void OpenWindow() override { Open(4); }
  void OpenWithInspectorParams() {
    Open(showCount, isFound ? GetWorld().random.Range(0, showCount) : nothing);
  }
  // The count is a template argument so that each variant is a method without parameters, which
  // DESCRIBE lists under a name such as OpenWith3.
  template <int count>
  void OpenWith() {
    Open(count);
  }
  void OpenWith1AndFound() { Open(1, 1); }
  void OpenWith3AndFound() { Open(3, 2); }
  void OpenWith7AndFound() { Open(7, 3); }
  void OpenWith8AndFound() { Open(8, 4); }
  DESCRIBE(QuestCompleteWindowTest, (WindowTestBase), showCount, isFound, OpenWithInspectorParams,
           (OpenWith<1>, OpenWith1), (OpenWith<2>, OpenWith2), (OpenWith<3>, OpenWith3),
           (OpenWith<4>, OpenWith4), (OpenWith<5>, OpenWith5), (OpenWith<6>, OpenWith6),
           (OpenWith<7>, OpenWith7), (OpenWith<8>, OpenWith8), (OpenWith<9>, OpenWith9),
           (OpenWith<10>, OpenWith10), OpenWith1AndFound, OpenWith3AndFound, OpenWith7AndFound,
           OpenWith8AndFound)

 private:
  // Below zero, so the test found >= 0 in Open fails and no find is marked.
  static constexpr int nothing = -1;

  static void Open(int count, int found = nothing) {
    QuestCompleteInfo info;
    info.reward = 10'000;
    info.message = "Test";
    for (const std::string& picture : FindPictures(count)) {
      const int place = int(info.finds.size());
      // The remainder brings found into range: OpenWith1AndFound passes 1 of 1, and 1 % 1 = 0
      // marks the only find, while 2 of 3 marks the third. A count of 0 never gets here, as there
      // are no pictures to loop over.
      info.finds.push_back({.picture = picture, .isFound = found >= 0 && place == found % count});
    }
    // front() needs at least one find, and there is none when the catalogue isn't loaded.
    if (!info.finds.empty()) info.finds.front().isGivenByBooster = true;
    info.onDecided = [](bool) { Log::Trace("on OK button"); };
    DwQuestCompleteWindow::Show(std::move(info));
  }
};
REGISTER_TEST_SCENE(QuestCompleteWindowTest)

}  // namespace

}  // namespace debug
