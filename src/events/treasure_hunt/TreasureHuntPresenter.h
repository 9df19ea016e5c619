#pragma once

#include <deque>

#include "TreasureHuntEventConfig.h"

namespace events::treasure_hunt {

// The hunt: a meadow is dug up cell by cell. Each step shows at once what it brings; the server hears of it
// meanwhile, one step after the other, and all else that is asked waits until it has.
class TreasureHuntPresenter : public EventOf<TreasureHuntEventConfig> {
 public:
  explicit TreasureHuntPresenter(EventNames names);

  void OpenTile(Cell cell);  // takes one of the main items; an open one stays as it is
  // Opens several cells. False when nothing was opened; the player knows why.
  engine::Task<bool> OpenChest();
  // Hands over the reward of a level that is won, and begins the next while it flies. False when it didn't.
  engine::Task<bool> CollectLevelReward(engine::Ref<engine::SceneObject> button);
  engine::Until UntilSent();  // the server knows of all steps
  void UpdateUser();          // asks how many coins the player has by then

  bool HasHint() const override { return Running() && Now().level; }
  bool HasBankBanner() const override { return HasHint(); }
  int64_t MaxCoins() const override { return Now().bankBannerCoins; }
  void OnPlayerChanged() override;

 protected:
  framework::JsonObject RecordIn(const framework::JsonObject& reply) const override;
  void TakeNews(const framework::JsonObject& news, uint64_t number) override;
  void OnStateReceived(const State& state) override;
  void GetConfigApi(OnConfig onSuccess, OnFailure onError) override;

 private:
  struct Step {
    Cell cell;
    uint64_t number;  // of the state to which it led
  };
  engine::Task<> Send();
  engine::Task<framework::JsonObject> Send(Cell cell);
  engine::Task<> UpdateUserWhenSent();
  engine::Task<> AskWhenSent(OnConfig onSuccess, OnFailure onError);

  bool _hasBegun = false;
  std::deque<Step> _steps;  // of which the server hasn't heard yet
  engine::TaskHandle _sending;
  engine::Tasks _tasks;
};

inline TreasureHuntPresenter& TheEvent() { return app::PresenterOf<TreasureHuntPresenter>(); }

}  // namespace events::treasure_hunt
