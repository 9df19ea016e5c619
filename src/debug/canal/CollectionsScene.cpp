/*
 * Shows the collections window with made-up contents. OpenWindow gives the offline server two
 * replies, one for the catalogue and one for the progress, has both requested and opens the window
 * when the second has come. OnDestroy withdraws the replies and asks again, because DwCollections
 * and DwUserCollections are shared and would otherwise keep the made-up collections.
 */
#include "debug/OfflineServer.h"
#include "debug/TestScenes.h"
#include "engine/World.h"
#include "engine/touch/Touches.h"
#include "sibling/canal/collections/DwCollectionsWindow.h"
#include "sibling/canal/collections/DwUserCollections.h"
#include "ui/windows/WindowManager.h"

namespace debug {

using namespace sibling::canal;
using framework::JsonArray;
using framework::JsonObject;

namespace {

// Asks a window to close at each press of the back key, also while others lie on it.
class CollectionTryCloseTest : public engine::Component {
 public:
  engine::Ref<ui::BaseWindow> window;

  // The handler uses this component, so it is connected only while the component is enabled and
  // dropped in OnDisable.
  void OnEnable() override {
    _key = engine::Touches::KeyPressed().Connect([this](const std::string& key) {
      if (key == "Escape" && window) window->TryClose();
    });
  }
  void OnDisable() override { _key.Drop(); }
  DESCRIBE(CollectionTryCloseTest, (Component), window)

 private:
  engine::Connection _key;
};
REGISTER(CollectionTryCloseTest)

// Three collections of finds and three of relics. Each misses something, so that none can be collected. All
// finds but the first ones bring a relic.
class CollectionsWindowTest : public WindowTestBase {
 public:
  void OnCreate() override {
    // The handler below holds a reference to this component, which works because it sits on the
    // same object as the test.
    auto& closing = Owner().Add<CollectionTryCloseTest>();
    _opened = ui::WindowManager::Current().OnWindowOpened.Connect(
        [&closing] { closing.window = closing.GetWorld().Root().Find<DwCollectionsWindow>(); });
  }
  void OpenWindow() override {
    // Both replies must be in place before Ask, which requests the progress as soon as the
    // catalogue has come.
    for (const auto& [command, reply] : {std::pair("y_slots.collection.all", Fill(Describe)),
                                         std::pair("y_slots.collection.progress", Fill(TellProgress))})
      OfflineServer::Current().Pretend(command, reply);
    Ask([] { DwCollectionsWindow::Open(); });
  }
  void OnDestroy() override {
    for (const char* const command : {"y_slots.collection.all", "y_slots.collection.progress"})
      OfflineServer::Current().StopPretending(command);
    // There is nothing to open this time, so no follow-up is passed. While the world quits, no
    // request is sent at all.
    if (!GetWorld().IsQuitting()) Ask(nullptr);
  }
  DESCRIBE(CollectionsWindowTest, (WindowTestBase))

 private:
  // Items from number withoutAny on are missing: of five, the first three are held twice and the
  // last two not at all.
  static constexpr int packs = 3, items = 5, withoutAny = 4;
  static constexpr const char* codes[] = {"bow", "drum", "feather", "dreamcatcher", "canoe"};

  // Pack 2, item 3 gives 1023. The ids stay distinct as long as a pack has fewer than ten items.
  static int IdOf(int pack, int item) { return 1000 + pack * 10 + item; }
  static JsonObject Describe(int pack) {
    JsonArray all;
    for (int i = 1; i <= items; ++i)
      all.Add(JsonObject{{"id", IdOf(pack, i)}, {"code", codes[i - 1]}, {"name", "Teapot"}, {"slotId", 1}});
    JsonObject about{{"id", pack},
                     {"code", "camp"},
                     {"name", "collections pack1"},
                     {"description", ""},
                     {"rewardInCoins", pack % 2 == 1 ? 12'300 : 100},
                     {"items", all}};
    // Packs 2 and 3 point into the first pack of relics, which is pack 4: they get 1042 and 1043,
    // its second and third items. Pack 1 and the relics themselves get no such key.
    if (pack > 1 && pack <= packs) about.Set("item2", IdOf(packs + 1, pack));
    return about;
  }
  // Every item is listed as known, even those with a count of 0.
  static JsonObject TellProgress(int pack) {
    JsonArray all, known;
    for (int i = 1; i <= items; ++i) {
      all.Add(JsonObject{{"id", IdOf(pack, i)}, {"cnt", i < withoutAny ? 2 : 0}});
      known.Add(IdOf(pack, i));
    }
    return {{"id", pack}, {"items", all}, {"alreadyCollect", false}, {"knownItems", known}};
  }
  // The same function describes both levels: packs 1 to 3 go into "collections" and 4 to 6 into
  // "collections2". The ids in the catalogue and in the progress agree because both replies are
  // filled in this way.
  static JsonObject Fill(JsonObject (*describe)(int pack)) {
    JsonArray finds, relics;
    for (int pack = 1; pack <= packs; ++pack) {
      finds.Add(describe(pack));
      relics.Add(describe(packs + pack));
    }
    return {{"collections", finds}, {"collections2", relics}};
  }

  // The progress is requested inside the answer to the catalogue, so onEnd runs when both have
  // arrived.
  static void Ask(std::function<void()> onEnd) {
    DwCollections::Current().RequestConfig(
        [onEnd](const auto&) {
          DwUserCollections::Current().RequestConfig([onEnd](const auto&) { engine::Fire(onEnd); }, nullptr);
        },
        nullptr);
  }

  engine::Connection _opened;
};
REGISTER_TEST_SCENE(CollectionsWindowTest)

}  // namespace

}  // namespace debug
