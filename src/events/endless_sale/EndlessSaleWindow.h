#pragma once

#include "EndlessSaleCards.h"
#include "engine/touch/Grid.h"
#include "events/kit/EventWindow.h"
#include "ui/texts/BaseTimer.h"

namespace events::endless_sale {

// Shows the chain's first cards in a row. When the player takes one, its rewards fly, the row moves on, and a
// new one comes in at its end.
class EndlessSaleWindow : public EventWindow<ui::WindowType::EndlessSaleWindow, EndlessSale> {
 public:
  void TakeFirst();

  engine::Ref<ui::BaseTimer> timer;
  engine::Ref<engine::SceneObject> cardsView, endView;  // while there are cards, and afterwards
  engine::Ref<engine::SceneObject> cardsRoot;           // which moves with the cards
  engine::Ref<engine::Grid> cardsParent;
  engine::Ref<EndlessSaleWindowCard> cardPrefab;
  engine::Ref<EndlessSaleWindowGoldProgress> goldProgress;
  engine::Ref<engine::SceneObject> goldIcon, goldFlyObject;  // where the gold flies to, and a model of it
  engine::Ref<engine::AudioClip> cardsMoveAnimSound, eventCompleteSound;
  float cardsMoveAnimLength = 0.6f, goldFlyAnimLength = 0.6f;  // seconds
  DESCRIBE(EndlessSaleWindow, (EventWindow), timer, cardsView, endView, cardsRoot, cardsParent, cardPrefab,
           goldProgress, goldIcon, goldFlyObject, cardsMoveAnimSound, eventCompleteSound, cardsMoveAnimLength,
           goldFlyAnimLength)

 protected:
  void OnOpen() override;
  void Update(const EndlessSaleConfig& now) override;
  void OnPrices() override;
  void OnClosed() override;

 private:
  using Chain = std::vector<EndlessSaleCardData>;

  void ShowCards(const Chain& chain, size_t count);
  engine::Task<> Take();
  engine::Task<bool> BuyCard(EndlessSaleCardData card);
  engine::Task<> FlyGold();
  engine::Task<> ChangeCards(Chain before);

  std::vector<engine::Ref<EndlessSaleWindowCard>> _cards;
  size_t _cardsLeft = 0;    // as the player has seen last
};

}  // namespace events::endless_sale
