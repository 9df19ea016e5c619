#pragma once

#include "engine/motion/Animator.h"
#include "engine/picture/ITextView.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/sound/AudioClip.h"
#include "ui/windows/WindowOf.h"

namespace sibling::canal {

// Something that the crane has lifted.
struct QuestCompleteFind {
  std::string picture;
  bool isFound = false;           // somebody has asked for it
  bool isGivenByBooster = false;  // the magnet has brought it
  bool isToken = false;           // of the fortune teller
};

class QuestCompleteWindowItem : public engine::Component {
 public:
  void Set(const QuestCompleteFind& find);

  engine::Ref<engine::SpriteRenderer> itemSprite;
  engine::Ref<engine::SceneObject> foundItemDecor, boosterDecor;
  DESCRIBE(QuestCompleteWindowItem, (Component), itemSprite, foundItemDecor, boosterDecor)
};

struct QuestCompleteInfo {
  int64_t reward = 0;  // in coins
  std::string message;
  std::vector<QuestCompleteFind> finds;
  bool canReplay = false;  // there is a next quest
  std::function<void(bool isReplay)> onDecided;
};

// A crane lifts a dripping crate out of the canal: the player has done a quest. A tap opens it. All that it
// holds is the player's by then.
class DwQuestCompleteWindow : public ui::WindowOf<ui::WindowType::DWQuestCompleteWindow, QuestCompleteInfo> {
 public:
  void OnBoxTap();
  void OnOkPress() { Decide(false); }
  void OnReplayPress() { Decide(true); }
  bool TryClose() override { return true; }  // the player decides what follows
  const std::vector<QuestCompleteFind>& Finds() const { return Opened().finds; }

  engine::Ref<engine::Animator> crane;  // "Open", "Close"
  engine::Ref<engine::ITextView> message, rewardLabel;
  engine::Ref<engine::SceneObject> reward, items, buttons, buttonReplay;
  engine::Ref<QuestCompleteWindowItem> itemInstance;
  engine::Ref<engine::AudioClip> openChestSound, flySound;
  engine::Ref<engine::AudioClip> foundSound, notFoundSound;  // whether or not it holds what was asked for
  DESCRIBE(DwQuestCompleteWindow, (WindowOf), crane, message, rewardLabel, reward, items, buttons,
           buttonReplay, itemInstance, openChestSound, flySound, foundSound, notFoundSound, OnBoxTap,
           OnOkPress, OnReplayPress)

 protected:
  void Fill(const QuestCompleteInfo& info) override;

 private:
  void Decide(bool isReplay);
  engine::Task<> AnimateWaitAndClose(bool isReplay);

  std::vector<engine::Ref<QuestCompleteWindowItem>> _items;
  bool _isOpened = false, _isDecided = false;
};

}  // namespace sibling::canal
