#pragma once

#include "app/slot/ISlotMachine.h"
#include "engine/picture/TextMesh.h"
#include "lobby/tiles/LobbyItem.h"
#include "ui/windows/WindowOf.h"

namespace commerce {

// Leads to the slot of the VIP room. It opens with the jackpot that can be won there.
template <ui::WindowType type>
class VipRoomWindow : public ui::WindowOf<type, int64_t> {
 public:
  engine::Ref<lobby::LobbyItem> slotItem;
  engine::Ref<engine::TextMesh> moneyLabel;

  void PlayVipSlot();  // or begins to download it
  DESCRIBE(VipRoomWindow, (ui::WindowOf<type, int64_t>), slotItem, moneyLabel, PlayVipSlot)

 protected:
  void Fill(const int64_t& jackpot) override;
  void OnClosed() override { _connections.Clear(); }

 private:
  engine::Connections _connections;
};

// The room has opened.
class VipRoomAvailableWindow : public VipRoomWindow<ui::WindowType::VipRoomAvailableWindow> {
 public:
  DESCRIBE(VipRoomAvailableWindow, (VipRoomWindow))
};

// Invites somebody who plays elsewhere.
class VipRoomPlayWindow : public VipRoomWindow<ui::WindowType::VipRoomPlayWindow> {
 public:
  engine::Ref<lobby::SceneLoader> sceneLoader;  // of the VIP lobby
  void OpenVipLobby();
  DESCRIBE(VipRoomPlayWindow, (VipRoomWindow), sceneLoader, OpenVipLobby)
};

struct VipRoomOffer {
  std::string payment;  // the product with the coins
  engine::Ref<app::ISlotMachine> slotMachine;
};

// The player's coins don't pay for a bet that can win the jackpot: they may buy some, or bet less.
class VipRoomNotEnoughForJackpotWindow
    : public ui::WindowOf<ui::WindowType::VipRoomNotEnoughForJackpotWindow, VipRoomOffer> {
 public:
  engine::Ref<engine::TextMesh> moneyLabel, priceLabel;
  engine::Ref<engine::SceneObject> offer;  // where the product is sold
  engine::Ref<engine::SceneObject> loading;

  void Buy() { Run(BuyCoins()); }
  void LowerBet();
  DESCRIBE(VipRoomNotEnoughForJackpotWindow, (WindowOf), moneyLabel, priceLabel, offer, loading, Buy,
           LowerBet)

 protected:
  void Fill(const VipRoomOffer& opened) override;
  void OnClosed() override { _cards.Drop(); }

 private:
  void ShowOffer();
  engine::Task<> BuyCoins();

  engine::Connection _cards;
};

}  // namespace commerce
