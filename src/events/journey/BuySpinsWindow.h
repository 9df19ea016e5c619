#pragma once

#include "JourneyEvent.h"
#include "events/kit/EventWindow.h"
#include "events/quests/UIXSlotQuestComponent.h"
#include "ui/StackedParts.h"
#include "ui/windows/WindowOf.h"

namespace events::journey {

// What is offered to whoever has run out of spins in a quest.
struct BuySpinsOffer {
  int spinsCount = 0;
  std::string productId = {};
  std::shared_ptr<const quests::SlotXQuest> quest = {};
  bool showConfirm = false;                                        // whoever refuses is asked once more
  std::shared_ptr<bool> isBought = std::make_shared<bool>(false);  // the answer, once the window has closed
};

// A stop of the journey's road, or the chest at its end.
class BuySpinsWindowLevelView : public engine::Component {
 public:
  void Show(int level, int current, bool isChest);

  engine::Ref<engine::ITextView> levelLabel;
  engine::Ref<engine::SceneObject> completeView, activeView, inactiveView, chestView;
  engine::Ref<engine::SceneObject> dot, dotOn;  // on the way to it; none before the first
  DESCRIBE(BuySpinsWindowLevelView, (Component), levelLabel, completeView, activeView, inactiveView,
           chestView, dot, dotOn)
};

// Sells more spins for a quest that is lost without them.
class BaseBuySpinsWindow : public BaseEventWindow {
 public:
  static constexpr std::string (*Path)() = nullptr;  // it comes with the app
  void Buy() { Run(BuySpins()); }
  void Cancel();
  bool TryClose() override;

  engine::Ref<engine::ITextView> spinsCountLabel, priceLabel;
  engine::Ref<engine::TextMesh> coinsLabel;  // of the coins that come with them
  engine::Ref<quests::SlotXQuestIconDrawer> icon;
  engine::Ref<engine::ITextView> iconsCountLabel;  // how much of the quest is still to do
  engine::Ref<engine::SceneObject> progressView;   // the road, for those who have come far; none is possible
  engine::Ref<BuySpinsWindowLevelView> levelViewPrefab;
  engine::Ref<ui::StackedParts> parts;
  DESCRIBE(BaseBuySpinsWindow, (BaseEventWindow), spinsCountLabel, priceLabel, coinsLabel, icon,
           iconsCountLabel, progressView, levelViewPrefab, parts, Buy, Cancel)

 protected:
  void Offer(BuySpinsOffer offer);
  void OnState() override;
  void OnPrices() override;

 private:
  engine::Task<> BuySpins();
  engine::Task<> Refuse();

  BuySpinsOffer _offer;
  JourneyEvent::State _stateAtOffer;
  engine::Connection _payment;
};

class BuySpinsWindow
    : public ui::WindowOf<ui::WindowType::BuySpinsWindow, BuySpinsOffer, BaseBuySpinsWindow> {
 public:
  DESCRIBE(BuySpinsWindow, (WindowOf))

 protected:
  void Fill(const BuySpinsOffer& offer) override { Offer(offer); }
};

// Asks whoever has refused once more.
class BuySpinsCancelWindow
    : public ui::WindowOf<ui::WindowType::BuySpinsCancelWindow, BuySpinsOffer, BaseBuySpinsWindow> {
 public:
  DESCRIBE(BuySpinsCancelWindow, (WindowOf))

 protected:
  void Fill(const BuySpinsOffer& offer) override { Offer(offer); }
};

}  // namespace events::journey
