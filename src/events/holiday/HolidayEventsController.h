#pragma once

#include "HolidayEventsMap.h"
#include "HolidayEventsMiniSlot.h"
#include "events/kit/EventScene.h"
#include "ui/texts/BaseTimer.h"

namespace events::holiday {

// A free spin that comes every few hours.
class HolidayEventsGetFreeSpinView : public engine::Component {
 public:
  void ShowData();
  void CollectFreeSpin();

  engine::Ref<ui::BaseTimer> timer;
  engine::Ref<engine::SceneObject> button;
  DESCRIBE(HolidayEventsGetFreeSpinView, (Component), timer, button, CollectFreeSpin)
};

// Sells spins for a tab.
class HolidayEventsBuySpinsCardView : public engine::Component {
 public:
  void ShowData(const HolidayEventMultiply& tab);
  void Buy();

  engine::Ref<engine::ITextView> multiplierLabel, spinsCountLabel, priceLabel;
  engine::Ref<engine::TextMesh> coinsLabel;  // of the coins that come with them
  DESCRIBE(HolidayEventsBuySpinsCardView, (Component), multiplierLabel, spinsCountLabel, priceLabel,
           coinsLabel, Buy)

 private:
  std::string _productId;
};

// The scene of the holiday event: the board, the small slot, and what belongs to them. One thing happens at a
// time.
class HolidayEventsController : public EventSceneController {
 public:
  void BuySpins(const std::string& productId);

  engine::Ref<HolidayEventsMap> map;
  engine::Ref<HolidayEventsMiniSlotController> miniSlotController;
  engine::Ref<HolidayEventsGetFreeSpinView> getFreeSpinView;
  std::vector<engine::Ref<HolidayEventsBuySpinsCardView>> cardViews;
  engine::Ref<ui::BaseTimer> timer;
  engine::Ref<engine::SceneObject> purchaseInProgressIndicator;  // takes the touches meanwhile
  void OnStart() override;
  void OnDestroy() override;
  DESCRIBE(HolidayEventsController, (EventSceneController), map, miniSlotController, getFreeSpinView,
           cardViews, timer, purchaseInProgressIndicator)

 private:
  engine::Task<> Open();
  void UpdateData();
  engine::Task<> Buy(std::string productId);
  bool OnBack();

  engine::Connections _connections;
  bool _isBuying = false;
};

}  // namespace events::holiday
