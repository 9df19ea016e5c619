#pragma once

#include <optional>

#include "events/kit/TimedEvent.h"

namespace events::scratch_card {

enum class CardType { silver, gold, royal };
DESCRIBE_ENUM(CardType, silver, gold, royal)

// A card that can be bought.
struct ScratchCardData {
  CardType type = CardType::silver;
  int price = 0;      // crystals
  int64_t money = 0;  // that it can bring at most
  DESCRIBE(ScratchCardData, (), type, price, (money, maxCoins))
};

// What lies under a place: so many coins or chests, or a factor for the coins.
struct CellReward {
  enum class RewardType { coins, box, scale };
  RewardType type = RewardType::coins;
  int64_t ammo = 0;
  DESCRIBE(CellReward, (), type, (ammo, cnt))
};
DESCRIBE_ENUM(CellReward::RewardType, coins, box, scale)

struct MapCell {
  std::optional<CellReward> reward;  // none while it is hidden
  bool chosen = false;               // by the player
  DESCRIBE(MapCell, (), reward, chosen)
};

// The card in play. The player scratches some of its places, and then picks one of its factors.
struct ActiveScratchCard {
  CardType type = CardType::silver;
  std::vector<MapCell> map, multipliers;
  bool canClaim = false;
  int needMultiplier = 0;
  DESCRIBE(ActiveScratchCard, (), type, map, (multipliers, multiplier), canClaim, needMultiplier)

  bool IsGoldMode() const { return needMultiplier == 1; }  // the factor is next
  int64_t Coins() const;                                   // that were found, before the factor
  int64_t Chests() const;
  int64_t Factor() const;
};

// Chests of all cards lead to it.
struct ScratchCardBox {
  int need = 0, has = 0;
  int64_t reward = 0;
  DESCRIBE(ScratchCardBox, (), need, has, reward)
};

// Spins fill a bar that brings crystals.
struct ScratchCardEventInfoHintConfig {
  int64_t hasExp = 0, needExp = 0;
  int crystals = 0;  // that a full one brings
  DESCRIBE(ScratchCardEventInfoHintConfig, (), (hasExp, has), (needExp, need), (crystals, gems))
};

struct ScratchCardEventConfig : EventState {
  int crystalsCount = 0;
  std::vector<ScratchCardData> cards;
  ScratchCardBox box;
  std::optional<ActiveScratchCard> activeScratchCard;
  ScratchCardEventInfoHintConfig hintInfoConfig;
  bool isNew = false;    // the player doesn't know the event yet
  int64_t maxCoins = 0;  // that it can bring at most
  DESCRIBE(ScratchCardEventConfig, (EventState), (crystalsCount, gems), (cards, allMaps), box,
           (activeScratchCard, activeMap), (hintInfoConfig, exp), isNew, maxCoins)

  bool CanBuyCard() const;
};

class ScratchCardEvent : public EventOf<ScratchCardEventConfig> {
 public:
  using EventOf::EventOf;
  bool WantsToOpen() const override { return EventOf::WantsToOpen() || (Running() && Now().isNew); }
  int64_t MaxCoins() const override { return Now().maxCoins; }
  void TrackFirstTimeShow();  // the player knows the event from now on

 protected:
  void TakeNews(const framework::JsonObject& news, uint64_t number) override;
};

inline ScratchCardEvent& TheEvent() { return app::PresenterOf<ScratchCardEvent>(); }

}  // namespace events::scratch_card
