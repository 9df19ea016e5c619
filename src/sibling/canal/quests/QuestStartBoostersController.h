#pragma once

#include <functional>

#include "engine/Event.h"
#include "engine/SceneObject.h"
#include "engine/picture/ITextView.h"
#include "ui/PressedLook.h"

namespace sibling::canal {

// The crane's magnet in a quest's window. The player lays one on the quest, which counts once the quest
// begins, and may take it back until then.
class QuestStartBoostersController : public engine::Component {
 public:
  // It isn't shown before the server has told of boosters.
  void SetupBusters(int questId, std::function<void(bool isAttached)> onChange);
  void AttachBoosterToThisQuest();  // or takes it back, or leads to the bank where there is none
  // Tells the server. False when it hasn't got the booster there: then none is chosen any more.
  engine::Task<bool> ForceActualAttachToQuest();

  engine::Ref<engine::SceneObject> panel;
  engine::Ref<engine::SceneObject> attached, notAllowed;  // marks on the magnet
  engine::Ref<engine::SceneObject> amountView;
  engine::Ref<engine::ITextView> amountText, message;
  engine::Ref<ui::PressedLook> button;
  void OnDisable() override { _changes.Drop(); }
  DESCRIBE(QuestStartBoostersController, (Component), panel, attached, notAllowed, amountView, amountText,
           message, button, AttachBoosterToThisQuest)

 private:
  void Show();

  int _questId = 0;
  bool _isChosen = false;
  bool _hasFailed = false;
  std::function<void(bool isAttached)> _onChange;
  engine::Connection _changes;
};

}  // namespace sibling::canal
