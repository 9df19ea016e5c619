#pragma once

#include <optional>

#include "PlantsBoxes.h"
#include "PlantsConfig.h"

namespace events::garden {

// The garden: its plants bear coins into a store while the player is away, and the server says what boxes and
// merges bring.
class PlantsPresenter : public EventOf<PlantsConfig> {
 public:
  explicit PlantsPresenter(EventNames names);

  int64_t CurrentReward() const;                   // coins in the store by now
  int64_t CoinsSpeed() const;                      // that all plants in cells bear in a minute
  double CalcCoinsReadyTime() const;               // seconds until the store is full; 0 when it is, or never
  bool CanCollect() const;                         // there is enough in the store
  const PlantInfo* GetPlantInfo(int level) const;  // or none yet
  const std::vector<int>* GetBoxInfo(
      int type) const;  // the levels that such a box can hold, the lowest first

  // The plant stands in its new place at once; back in its old one if the server refuses.
  void MovePlant(int level, int from, int to);
  // Makes one plant of three. It grows where one of them stands; nothing when it doesn't.
  engine::Task<std::optional<MergePlantsConfig>> UpgradePlant(int level, int place);
  engine::Task<std::optional<OpenChestConfig>> OpenChest(int type);
  void CollectReward(const engine::SceneObject& button);  // from which the coins fly

  // For whoever shows the garden: what has changed elsewhere is seen within a minute.
  engine::Task<> KeepUpToDate();

 protected:
  void OnStateReceived(const State& state) override;

 private:
  void AskForTables();
  void UpdateReminders() const;

  std::map<int, PlantInfo> _plantsInfo;
  std::map<int, std::vector<int>> _boxesInfo;
  PlantsFlyingItemProvider _flyingBoxes;
};

inline PlantsPresenter& TheEvent() { return app::PresenterOf<PlantsPresenter>(); }

}  // namespace events::garden
