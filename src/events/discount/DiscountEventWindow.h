/*
 * Declares the discount event's state with its cards, and the window, slots and banner that show
 * it. What a card allows follows from its status text alone, and the views ask the card's own
 * tests instead of comparing texts. Each slot keeps a copy of its last card, so that it can notice
 * when one opens.
 */
#pragma once

#include <algorithm>

#include "engine/motion/Animator.h"
#include "engine/picture/ITextView.h"
#include "engine/sound/AudioClip.h"
#include "events/kit/EventView.h"
#include "events/kit/EventWindow.h"

namespace events::discount {

// Packs of coins, each with a larger discount than the last. The server opens one after the other.
struct DiscountEventConfig : EventState {
  struct Card {
    std::string productId;
    float discount = 0;  // percent
    int64_t money = 0;
    std::string status;

    // These texts have to match what the server sends, letter for letter. A status other than the
    // three named here counts as open and can be bought.
    bool IsClosed() const { return status == "closed"; }
    bool IsBought() const { return status == "bought"; }
    bool IsBuying() const { return status == "buying"; }
    // Wider than CanBeBought: with "buying" the card is still open, so the banner keeps showing
    // it, but it can't be bought a second time.
    bool IsOpen() const { return !IsClosed() && !IsBought(); }
    bool CanBeBought() const { return IsOpen() && !IsBuying(); }
    DESCRIBE(Card, (), productId, discount, money, status)
  };
  std::vector<Card> purchases;
  DESCRIBE(DiscountEventConfig, (EventState), purchases)
};
class DiscountEvent : public EventOf<DiscountEventConfig> {
 public:
  using EventOf::EventOf;
  // The button goes once there is nothing left to buy. An empty list hides it as well, because
  // all_of is true for no cards.
  bool HasButton() const override {
    return Running() && !std::ranges::all_of(Now().purchases, &DiscountEventConfig::Card::IsBought);
  }
};

// The place of one card in the window. It draws what Show gives it, except while an unlock
// animation is running.
class DiscountEventWindowSlot : public engine::Component {
 public:
  void Show(const DiscountEventConfig::Card& card);

  engine::Ref<engine::ITextView> priceLabel, coinsLabel, percLabel;
  engine::Ref<engine::SceneObject> opened, locked, boughtController, purchaseInProgressController;
  engine::Ref<engine::Animator> lockAnimator;
  engine::Ref<engine::AudioClip> unlockSound;
  // How long Unlock waits before it draws the opened card, so it should cover the length of the
  // animation.
  float unlockAnimLength = 1.5f;  // seconds
  void Buy();
  DESCRIBE(DiscountEventWindowSlot, (Component), priceLabel, coinsLabel, percLabel, opened, locked,
           boughtController, purchaseInProgressController, lockAnimator, unlockSound, unlockAnimLength, Buy)

 private:
  void ShowCard();
  engine::Task<> Unlock();

  // The card from the last Show. It is both what ShowCard draws and what the next Show compares
  // with.
  DiscountEventConfig::Card _card;
  // Tells whether an unlock is still running, which keeps Show from drawing over it.
  engine::TaskHandle _unlocking;
};

class DiscountEventWindow : public EventWindow<ui::WindowType::DiscountEventWindow, DiscountEvent> {
 public:
  void BuyCard(const std::string& productId) { Run(BuyOnly(productId, "DiscountEvent")); }

  std::vector<engine::Ref<DiscountEventWindowSlot>> slots;
  engine::Ref<ui::BaseTimer> timer;
  DESCRIBE(DiscountEventWindow, (EventWindow), slots, timer)

 protected:
  void Update(const DiscountEventConfig& now) override;
  // Prices come from the shop and not from the event's state, so the same state is drawn again
  // when they arrive.
  void OnPrices() override { Update(Now()); }
};

// In the bank: what is saved right now.
class DiscountEventBankBanner : public EventViewOf<DiscountEvent> {
 public:
  engine::Ref<engine::ITextView> percLabel;
  // Matched to the cards by position. Pictures beyond the last card stay hidden.
  std::vector<engine::Ref<engine::SceneObject>>
      viewControllers;  // the picture of each card, while it is open
  DESCRIBE(DiscountEventBankBanner, (EventViewOf), percLabel, viewControllers)

 protected:
  void Update(const DiscountEventConfig& now) override;
};

}  // namespace events::discount
