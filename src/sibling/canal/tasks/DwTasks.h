#pragma once

#include "sibling/canal/DuskwaterServiceWithServer.h"

namespace sibling::canal {

// Somebody who lives at the canal.
struct DwCharacter {
  int64_t id = 0;
  std::string graphics;  // their picture's name
  std::string name;
  DESCRIBE(DwCharacter, (), id, (graphics, persona), name)
};
struct DwCharacterList : events::EventState {
  std::vector<DwCharacter> characters;
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(DwCharacterList, (EventState), (characters, heroes))
};

class DwCharacters : public DuskwaterServiceWithServer<DwCharacterList> {
 public:
  using DuskwaterServiceWithServer::DuskwaterServiceWithServer;
  static DwCharacters& Current() { return app::PresenterOf<DwCharacters>(); }

  const DwCharacter* Find(int64_t id) const;  // none before the server has told of them
};

enum class DwTaskType {
  Undefined,
  FirstCollectionItem,   // a find, which a quest brings
  SecondCollectionItem,  // a relic, for a whole collection of finds
  OpenSlot
};

// What one of them asks the player for.
struct DwTask {
  int id = 0;
  bool isMomentous = false;  // it comes to the player's eye before others
  int64_t characterId = 0;
  std::string title, descriptionBefore, descriptionAfter;
  std::string preDialogueText;  // said before the player sees the task
  bool isCompleted = false;     // its coins can be taken
  bool isNew = false;
  int64_t rewardInCoins = 0;
  DwTaskType taskType = DwTaskType::Undefined;
  int goal = 0;  // the number of the find, the relic or the slot
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(DwTask, (), id, (isMomentous, momentous), (characterId, heroId), title,
           (descriptionBefore, desc_before), (descriptionAfter, desc_after), (preDialogueText, dialog_before),
           isCompleted, isNew, rewardInCoins, (goal, value))

  const std::string& Description() const { return isCompleted ? descriptionAfter : descriptionBefore; }
  bool WantsToSpeak() const { return isNew && !isCompleted && !preDialogueText.empty(); }
};

struct DwTaskList : events::EventState {
  std::vector<DwTask> tasks;  // by their numbers
  void OnRead(const framework::JsonObject& reply);
  DESCRIBE(DwTaskList, (EventState))
};

// Holds the tasks that the player has now. It doesn't run before the server has told them: that isn't the
// same as having none.
class DwTasks : public DuskwaterServiceWithServer<DwTaskList> {
 public:
  using DuskwaterServiceWithServer::DuskwaterServiceWithServer;
  static DwTasks& Current() { return app::PresenterOf<DwTasks>(); }

  const std::vector<DwTask>& All() const;
  const DwTask* Find(int id) const;
  bool HasCompleted() const;
  int WantedSlot() const;  // that the first task of its kind asks for; 0 when none does

  // At once; the server hears of it.
  void MarkAsNotNew(int id);
  void MarkAllAsNotNew();

  // Lets the coins of a completed task fly from there. True once they have landed.
  engine::Task<bool> GetAward(engine::Ref<engine::SceneObject> button, int id);

 protected:
  void OnDoubt(const Deed& award) override;
};

}  // namespace sibling::canal
