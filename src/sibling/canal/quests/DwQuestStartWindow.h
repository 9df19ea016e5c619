#pragma once

#include "QuestStartBoostersController.h"
#include "engine/motion/Animator.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/touch/Grid.h"
#include "engine/touch/ProgressBar.h"
#include "engine/touch/ScrollArea.h"
#include "events/quests/UIXSlotQuestComponent.h"
#include "ui/windows/WindowOf.h"

namespace sibling::canal {

// Something that can be found in a slot: an item, or a token for the fortune teller.
struct QuestStartItem {
  std::string picture;
  std::string hint;            // which a tap shows
  bool isHighlighted = false;  // somebody asks for it
};

// One of them in the window. A tap tells of it.
class QuestStartWindowCollectionItem : public engine::Component {
 public:
  void Set(const QuestStartItem& item);
  void SetBooster(bool isOn);
  void Press() { engine::Fire(onPress); }
  std::function<void()> onPress;

  engine::Ref<engine::SpriteRenderer> itemSprite, shining;
  engine::Color normalColor, boostedColor;  // of the shine; the second one while a booster lies on the quest
  DESCRIBE(QuestStartWindowCollectionItem, (Component), itemSprite, shining, normalColor, boostedColor, Press)
};

struct QuestStartWindowInfo {
  std::shared_ptr<events::quests::SlotXQuest> quest;
  std::function<std::vector<QuestStartItem>()> findItems;  // asked again when the player's finds change
  std::function<void()> onPlayButton;
};

// A waybill: what is to be done in a slot, and what for. PLAY punches a star into it.
class DwQuestStartWindow : public ui::WindowOf<ui::WindowType::DWQuestStartWindow, QuestStartWindowInfo> {
 public:
  void OnPlayButtonPress();

  engine::Ref<engine::ITextView> slotTitle, questDescription, rewardLabel, progressValue;
  engine::Ref<engine::SpriteRenderer> hero;
  engine::Ref<events::quests::SlotXQuestIconDrawer> questIcon;
  engine::Ref<engine::SceneObject> reward;
  engine::Ref<engine::ProgressBar> progressBar;
  engine::Ref<engine::ScrollArea> scrollArea;
  engine::Ref<engine::Grid> itemsGrid;
  engine::Ref<QuestStartWindowCollectionItem> itemInstance;
  engine::Ref<engine::SceneObject> hint, hintTip;
  engine::Ref<engine::ITextView> hintLabel;
  engine::Ref<QuestStartBoostersController> boosters;
  engine::Ref<ui::PressedLook> playButton;
  engine::Ref<engine::SceneObject> loading;
  engine::Ref<engine::Animator> waybill;  // "Punch"
  DESCRIBE(DwQuestStartWindow, (WindowOf), slotTitle, questDescription, rewardLabel, progressValue, hero,
           questIcon, reward, progressBar, scrollArea, itemsGrid, itemInstance, hint, hintTip, hintLabel,
           boosters, playButton, loading, waybill, OnPlayButtonPress)

 protected:
  void Fill(const QuestStartWindowInfo& info) override;
  void OnClosed() override { _finds.Drop(); }

 private:
  void SetUpItemsScroll();
  void ShowHint(const QuestStartItem& item, const engine::SceneObject& place);
  engine::Task<> HideHint();
  void ShowWaiting(bool isWaiting);
  engine::Task<> Play();

  std::vector<engine::Ref<QuestStartWindowCollectionItem>> _items;
  bool _isBoosted = false;
  engine::Connection _scroll, _finds;
  engine::TaskHandle _playing, _hint;
};

}  // namespace sibling::canal
