/*
 * Two scenes for trying the quest map: one opens the window of a completed mission, the other
 * lists the open quests and starts one. The list isn't kept but asked of SlotXMap on each use, and
 * only a counter remembers the choice.
 */
#include "app/player/User.h"
#include "debug/TestScenes.h"
#include "engine/picture/TextMesh.h"
#include "sibling/quest_map/SlotXMap.h"
#include "sibling/quest_map/XMissionCompletedWindow.h"

namespace debug {

using namespace engine;
using namespace sibling::quest_map;

namespace {

class XMissionCompletedWindowTest : public WindowTestBase {
 public:
  void OpenWindow() override { XMissionCompletedWindow::Show({{.money = 1, .upgrades = 1}}); }
  DESCRIBE(XMissionCompletedWindowTest, (WindowTestBase))
};
REGISTER_TEST_SCENE(XMissionCompletedWindowTest)

// The quests that can be chosen, as plain text. An arrow stands before the one that starts.
class LobbySlotXControllerForTest : public Component {
 public:
  Ref<TextMesh> quests;

  void OnStart() override { Update(); }
  void Update() {
    // Without user data the level is shown as 0.
    const auto* const user = app::User::UserData();
    std::string text = "Level " + std::to_string(user ? user->level : 0) + "\n";
    const auto open = SlotXMap::Current().OpenQuests();
    for (size_t i = 0; i < open.size(); ++i) {
      const auto& quest = open[i]->Now();
      text += (i == _chosen % open.size() ? "> " : "") + quest.slot + ": " + open[i]->Description() + ", " +
              std::to_string(quest.progress) + " / " + std::to_string(quest.goal) + "\n";
    }
    quests->SetText(text);
  }
  void ChooseNext() {
    // The counter only grows and is cut to the list where it is used: with 3 quests, 4 means index
    // 1.
    ++_chosen;
    Update();
  }
  void StartQuest() {
    // An empty list must be ruled out first, since the remainder by its size would divide by zero.
    if (const auto open = SlotXMap::Current().OpenQuests(); !open.empty())
      SlotXMap::Current().StartQuest(*open[_chosen % open.size()]);
  }
  DESCRIBE(LobbySlotXControllerForTest, (Component), quests, Update, ChooseNext, StartQuest)

 private:
  size_t _chosen = 0;
};
REGISTER_TEST_SCENE(LobbySlotXControllerForTest)

}  // namespace

}  // namespace debug
