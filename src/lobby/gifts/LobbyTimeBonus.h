#pragma once

#include "TimeBonusPresenter.h"
#include "engine/picture/TextMesh.h"
#include "ui/texts/BaseTimer.h"
#include "ui/widgets/AlignObjects.h"

namespace lobby {

// The gift in the lobby, which has new coins for the player each hour. Until then it shows how long that is.
class LobbyTimeBonus : public engine::Component {
 public:
  void Collect();

  engine::Ref<engine::TextMesh> coins;
  engine::Ref<ui::AlignObjects> coinsAligner;                       // sets the coin beside the amount
  engine::Ref<engine::SceneObject> collectButton, notActiveButton;  // one of them shows
  engine::Ref<engine::SceneObject> x2BonusObject;  // shows while there are twice as many coins
  engine::Ref<ui::BaseTimer> timer;
  void OnStart() override;
  DESCRIBE(LobbyTimeBonus, (Component), coins, coinsAligner, collectButton, notActiveButton, x2BonusObject,
           timer, Collect)

 private:
  using Info = TimeBonusPresenter::State;

  void GetInfo();
  void OnInfo(const Info& info);
  bool IsReady() const;
  void ShowWhetherItIsReady();

  engine::Ref<TimeBonusPresenter> _slotHourlyBonus;
  Info _info;  // none where it isn't known
  engine::Connections _connections;
};

}  // namespace lobby
