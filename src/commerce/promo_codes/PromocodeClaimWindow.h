#pragma once

#include "PromocodePresenter.h"
#include "engine/picture/TextMesh.h"
#include "ui/widgets/AlignObjects.h"
#include "ui/windows/WindowOf.h"

namespace commerce {

// One reward of a code: a picture with what it is worth.
class PromocodeClaimReward : public engine::Component {
 public:
  void Show(const PromocodeReward& reward);

  engine::Ref<engine::SceneObject> coinsIcon, boosterIcon;
  engine::Ref<engine::TextMesh> multiplierLabel;  // of a booster
  engine::Ref<engine::TextMesh> label;            // how many coins, or how long
  DESCRIBE(PromocodeClaimReward, (Component), coinsIcon, boosterIcon, multiplierLabel, label)
};

// What codes have given the player, who leaves by taking it.
class PromocodeClaimWindow : public ui::WindowOf<ui::WindowType::PromocodeClaimWindow, PromocodeRewards> {
 public:
  engine::Ref<PromocodeClaimReward> rewardPrefab;
  engine::Ref<ui::AlignObjects> rewardsGrid;
  engine::Ref<engine::SceneObject> claimButton;

  void Claim();
  bool TryClose() override;
  DESCRIBE(PromocodeClaimWindow, (WindowOf), rewardPrefab, rewardsGrid, claimButton, Claim)

 protected:
  void Fill(const PromocodeRewards& rewards) override;

 private:
  bool _isBusy = false;
};

// Shows the player in the lobby what the server has to say about codes.
class PromocodeLobbyController : public engine::Component {
 public:
  void OnStart() override;
  DESCRIBE(PromocodeLobbyController, (Component))

 private:
  engine::Connection _stateChange;
};

}  // namespace commerce
