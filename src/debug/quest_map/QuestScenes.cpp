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

// The quests that can be chosen, as plain text.
class LobbySlotXControllerForTest : public Component {
 public:
  Ref<TextMesh> quests;

  void OnStart() override { Update(); }
  void Update() {
    const auto* const user = app::User::UserData();
    std::string text = "Level " + std::to_string(user ? user->level : 0) + "\n";
    for (const auto& quest : SlotXMap::Current().OpenQuests())
      text += quest->Now().slot + ": " + quest->Description() + ", " + std::to_string(quest->Now().progress) +
              " / " + std::to_string(quest->Now().goal) + "\n";
    quests->SetText(text);
  }
  void StartQuest() {
    if (const auto open = SlotXMap::Current().OpenQuests(); !open.empty())
      SlotXMap::Current().StartQuest(*open.front());
  }
  DESCRIBE(LobbySlotXControllerForTest, (Component), quests, Update, StartQuest)
};
REGISTER_TEST_SCENE(LobbySlotXControllerForTest)

}  // namespace

}  // namespace debug
