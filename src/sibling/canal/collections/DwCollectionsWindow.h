#pragma once

#include <optional>

#include "CollectionPack.h"
#include "engine/motion/Animator.h"
#include "engine/picture/ITextView.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/touch/Grid.h"
#include "engine/touch/ScrollArea.h"
#include "engine/touch/ToggleGroup.h"
#include "events/kit/EventWindow.h"
#include "ui/PressedLook.h"
#include "ui/widgets/AlignObjects.h"

namespace sibling::canal {

// An item in its drawer, or the place for it.
class CollectionWindowItem : public engine::Component {
 public:
  void Set(const CollectionItem& item);
  void SetShining(bool isShining) { shinning->SetActive(isShining); }
  void Press() { engine::Fire(onPress); }
  std::function<void()> onPress;

  engine::Ref<engine::SpriteRenderer> itemSprite, itemSpriteDisabled;
  engine::Ref<engine::ITextView> itemCountLabel;
  engine::Ref<engine::SceneObject> shinning;
  DESCRIBE(CollectionWindowItem, (Component), itemSprite, itemSpriteDisabled, itemCountLabel, shinning, Press)
};

// What a collection brings.
class CollectionsWindowRewardItem : public engine::Component {
 public:
  void Set(const CollectionReward& reward);

  engine::Ref<engine::SpriteRenderer> item, keyItem;
  engine::Ref<engine::SceneObject> coinsItem;
  engine::Ref<engine::ITextView> coinsCountText;
  engine::Ref<ui::AlignObjects> row;
  DESCRIBE(CollectionsWindowRewardItem, (Component), item, keyItem, coinsItem, coinsCountText, row)
};

// A drawer. The full one can be shut for its reward; the other tells where to look for what is missing.
class CollectionsPackScrollItem : public engine::Component {
 public:
  void Set(const CollectionPack& pack);
  void Collect() { engine::Fire(onCollect); }
  void FindItem() { engine::Fire(onFind); }
  std::function<void()> onCollect, onFind;
  std::function<void(const CollectionItem& item, engine::SceneObject& place)> onItem;

  void ShowRewardAnimation();

  engine::Ref<engine::ITextView> title;
  engine::Ref<engine::SceneObject> items;
  engine::Ref<CollectionWindowItem> itemModel;
  engine::Ref<CollectionsWindowRewardItem> reward;
  engine::Ref<ui::PressedLook> collectButton, findButton;
  engine::Ref<engine::SceneObject> selectionSparkles;  // round a full one
  engine::Ref<engine::Animator> drawer;
  engine::Ref<engine::SpriteRenderer> prize;  // into which the plate turns
  engine::Ref<engine::AudioClip> rewardSound;
  DESCRIBE(CollectionsPackScrollItem, (Component), title, items, itemModel, reward, collectButton, findButton,
           selectionSparkles, drawer, prize, rewardSound, Collect, FindItem)
};

// Tells what an item is, and leads to where it comes from.
class CollectionItemHint : public engine::Component {
 public:
  void Show(const CollectionItem& item, const engine::SceneObject& place);
  void Hide() { Owner().SetActive(false); }
  void Go() { engine::Fire(onGo); }
  std::function<void()> onGo;

  engine::Ref<engine::ITextView> nameLabel, placeLabel;
  engine::Ref<engine::SceneObject> goButton, slotNotAvail, tip;
  DESCRIBE(CollectionItemHint, (Component), nameLabel, placeLabel, goButton, slotNotAvail, tip, Hide, Go)
};

// What the player came for. Once they have it, the window closes after a collect.
struct CollectionsWindowInfo {
  std::optional<DwCollectionType> tab = {};  // that with something to collect, unless one is named
  int relic = 0;
  int64_t silverKeys = 0, goldKeys = 0;

  bool CanCloseWindowWhenCollect() const;
};

// All collections as drawers, those of finds and those of relics.
class DwCollectionsWindow : public ui::WindowOf<ui::WindowType::DWCollectionsWindow, CollectionsWindowInfo,
                                                events::BaseEventWindow> {
 public:
  // DwCollectionsWindow::Open();
  // DwCollectionsWindow::Open({.relic = 51});      // shows the finds; so does .silverKeys
  // DwCollectionsWindow::Open({.goldKeys = 1});    // shows the relics
  static void Open(CollectionsWindowInfo info = {});
  void ShowDrawer(DwCollectionType tab, int collection);
  void CloseAfterCollect() { _closesAfterCollect = true; }
  void OnLateUpdate() override;

  engine::Ref<engine::ToggleGroup> tabs;
  engine::Ref<engine::Toggle> toggleSortControl, toggleActiveControl;
  engine::Ref<engine::SceneObject> activeOption;  // only finds have it
  engine::Ref<engine::ScrollArea> scrollableArea;
  engine::Ref<engine::Grid> itemsScrollGrid;
  engine::Ref<CollectionsPackScrollItem> itemInstance;
  engine::Ref<CollectionItemHint> hint;
  engine::Ref<engine::SceneObject> emptyNotice, loading;
  DESCRIBE(DwCollectionsWindow, (WindowOf), tabs, toggleSortControl, toggleActiveControl, activeOption,
           scrollableArea, itemsScrollGrid, itemInstance, hint, emptyNotice, loading)

 protected:
  void Fill(const CollectionsWindowInfo& info) override;
  void OnState() override { UpdateWindow(); }
  void OnEventOver() override { UpdateWindow(); }  // the server hasn't told yet
  void OnClosed() override;

 private:
  DwCollectionType Tab() const { return DwCollectionType(tabs->Selected()); }
  void UpdateWindow();
  void SetRow(CollectionsPackScrollItem& row, const CollectionPack& pack);
  engine::Task<> OnCollectPack(engine::Ref<CollectionsPackScrollItem> row, CollectionPack pack);
  void OnFindItemPress(const CollectionItem& item);

  std::vector<engine::Ref<CollectionsPackScrollItem>> _rows;
  std::vector<int> _shown;  // the collections of these rows
  bool _isCollecting = false, _closesAfterCollect = false;
  engine::Connections _connections;
};

}  // namespace sibling::canal
