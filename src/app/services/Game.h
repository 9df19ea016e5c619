#pragma once

#include <functional>
#include <memory>
#include <string>

#include "app/slot/ISlotXQuest.h"
#include "engine/Event.h"

namespace app {

// Opens a scene with all that it needs: locks the screen, downloads and loads.
class IBaseSceneLoader {
 public:
  virtual ~IBaseSceneLoader() = default;
  virtual const std::string& SceneName() const = 0;
  virtual void StartLoadScene() = 0;
};

// Opens slot machines, and knows the quest for which the coming one is played, if any.
class Game {
 public:
  static constexpr auto LAST_ATENDED_SLOT_PLAYER_PREFS = "lastAtendedSlot";

  static void LoadSlotScene(const std::string& sceneName, const std::string& bundleName,
                            std::shared_ptr<ISlotXQuest> quest);
  static void LoadSlotScene(IBaseSceneLoader& loader, std::shared_ptr<ISlotXQuest> quest);
  // Another scene begins to load: windows, hints and sounds of the old one end.
  static engine::Event<const std::string& /*sceneName*/>& OnSceneLoadBegin();

  static const std::shared_ptr<ISlotXQuest>& CurrentQuest();
  static void SetupQuest(std::shared_ptr<ISlotXQuest> quest);  // may be none
  static void ResetQuestInfo();

  // Testers of games that are played by quests choose one before a slot is configured.
  static bool ShouldShowSelectQuestDebugMenu();
  static void EnsureAllQuestsStuffArePreparedAndReady(std::function<void()> action);
  static engine::Event<>& OnQuestNeeded();
};

}  // namespace app
