#pragma once

#include "ILobbyItemsController.h"
#include "LobbyPromoController.h"
#include "slot_machine/display/SlotMachineUIAggregator.h"
#include "ui/TroubleNotice.h"

namespace lobby {

// Opens the lobby: behind the loading scene it shows the slots that are known, loads the display and asks for
// the latest slots. Then it takes that scene's place, and the player may touch it.
class LobbyController : public engine::Component {
 public:
  bool IsShowed() const { return _showed; }
  bool ItemsTapEnabled() const { return itemsController->IsTapsEnabled(); }
  void EnableSlots(bool enable);  // off while a slot loads
  bool AreSlotsEnabled() const { return _areSlotsEnabled; }
  void RefreshSlots();  // once it is open: others may have come, or be open to the player

  std::string additiveSceneNameToUnload = "Loading";
  std::string funnelName = "lobby";  // begins the names of its steps in the statistics
  std::vector<engine::Ref<engine::SceneObject>> disableWhileLoading;
  engine::Ref<ILobbyItemsController> itemsController;
  engine::Ref<slot_machine::SlotMachineUIAggregator> uIAggregator;  // there may be none
  engine::Ref<LobbyPromoController> promoController;
  engine::Ref<ui::TroubleNotice> emptyNotice;  // is on while the server doesn't tell which slots there are
  bool preloadsSlots = false;                  // those that the player may want next, once the lobby is open
  double patience = 4;                         // seconds to wait for the latest slots where others are known
  void OnStart() override { Run(Open()); }
  DESCRIBE(LobbyController, (Component), additiveSceneNameToUnload, funnelName, disableWhileLoading,
           itemsController, uIAggregator, promoController, emptyNotice, preloadsSlots, patience)

 private:
  engine::Task<> Open();
  engine::Task<> AskForLatest();
  engine::Task<> AskForSlots();
  engine::Task<> ShowLatestSlots();
  void ShowSceneContent();
  void UncoverScene();
  void LetPlayerIn();
  void ShowNewSlots();
  engine::Task<> AllowWindows();

  bool _showed = false;
  bool _isAnswered = false, _areSlotsLatest = false;  // the server may also refuse
  bool _areSlotsEnabled = true;
  engine::Connection _accountsChanged;
  engine::TaskHandle _asking;
};

}  // namespace lobby
