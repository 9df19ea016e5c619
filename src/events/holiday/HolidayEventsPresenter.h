#pragma once

#include <optional>

#include "app/shop/Product.h"
#include "events/kit/TimedEvent.h"

namespace events::holiday {

// What the small slot's reels stop on, by its number: coins, card packs, dice, double experience and upgrades
// of a wheel, each in three sizes. A game has those for which its pay table has an amount.
constexpr int iconCount = 15;
app::ResourceType ResourceOf(int icon);
int FindIcon(std::string_view name);  // one more than the last for an unknown one

struct EventMapCell {
  std::string type;  // "dice", "coins", or nothing that can be won
  int64_t amount = 0;
  DESCRIBE(EventMapCell, (), type, amount)
};

// A board with a chest on its last cell.
struct EventMap {
  std::vector<EventMapCell> map;
  int level = 0;  // by which the chest's coins are multiplied
  int position = 0;
  int dices = 0;
  int64_t chestReward = 0;
  DESCRIBE(EventMap, (), map, level, position, dices, (chestReward, rewardInChest))
};

struct HolidayEventPurchase : app::Product {
  int spins = 0;
  DESCRIBE(HolidayEventPurchase, (Product), spins)
};

// Spins whose rewards are multiplied alike.
struct HolidayEventMultiply {
  int multiplier = 0;
  int spins = 0;
  HolidayEventPurchase purchase;
  DESCRIBE(HolidayEventMultiply, (), multiplier, spins, purchase)
};

struct HolidayEventsConfig : EventState {
  static constexpr size_t tabs = 3;

  EventMap map;
  std::vector<int64_t> paytable;  // by icons; seconds of experience
  app::Countdown timeToFreeSpin;
  std::vector<HolidayEventMultiply> multipliers;
  void OnRead(const framework::JsonObject& reply);
  void ReadAround(const framework::JsonObject& record, const framework::JsonObject& reply);
  DESCRIBE(HolidayEventsConfig, (EventState), map, timeToFreeSpin, multipliers)

  int CountSpins() const;
  int FindBestTab() const;  // the highest with spins, else the first
};

struct IconInfo {
  int id = 0;
  int64_t reward = 0;
};
ui::Rewards Merge(const std::vector<IconInfo>& icons);  // one of each kind

// What a spin has brought.
struct HolidayEventSpinResult {
  std::vector<IconInfo> icons;  // on the reels, from left to right
  int multiplier = 1;           // by which the rewards are multiplied already
  ui::SureRewards rewards = nullptr;
};

struct HolidayEventRollDieResult {
  int steps = 0;
  int position = 0;  // of the cell on which the hero lands
  int64_t money = 0, dice = 0;
  int64_t chestReward = 0;            // none unless the hero reaches the chest
  ui::SureRewards rewards = nullptr;  // all of that
  DESCRIBE(HolidayEventRollDieResult, (), steps, position, money, dice, chestReward)
};

// The holiday event: a board on which a die leads from prize to prize, and a small slot that brings dice and
// more. What the player wins changes the state only when it is asked for anew, so that they see it come.
class HolidayEventsPresenter : public EventOf<HolidayEventsConfig> {
 public:
  using EventOf::EventOf;

  // The spins that the player wants to use. A tab that runs out gives way to the best one.
  int CurrentTab() const { return _currentTab; }
  int CurrentTabSpins() const { return Running() ? Now().multipliers[size_t(_currentTab)].spins : 0; }
  void SelectTab(int tab);

  // Of a failure the player has been told by the time they hear of it here.
  using OnSpin = std::function<void(const HolidayEventSpinResult& result)>;
  void Spin(OnSpin onSpin, app::CommandReply::OnError onError);
  engine::Task<std::optional<HolidayEventRollDieResult>> RollDice();
  engine::Task<> CollectFreeSpin();
  engine::Task<> BuySpins(std::string productId);  // and selects the best tab

  bool HasButton() const override;    // for who has played before
  bool WantsToOpen() const override;  // only when the game has just started

 protected:
  void OnStateReceived(const State& state) override;
  framework::JsonObject Arguments() const override;

 private:
  void TakeOver(const framework::JsonObject&, uint64_t) override {}  // no answer but one has the state
  void UseSpin();
  void UpdateReminders() const;

  int _currentTab = 0;
};

inline HolidayEventsPresenter& TheEvent() { return app::PresenterOf<HolidayEventsPresenter>(); }

}  // namespace events::holiday
