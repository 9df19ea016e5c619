#pragma once

#include "BaseSceneLoader.h"
#include "UpdateGameCheck.h"
#include "app/slot_list/GetAvailableSlotsExCommand.h"

namespace lobby {

// Brings the player from the loading scene into the lobby, with the bundles of the first slots. A new player
// comes straight into the first slot. Troubles only take time: the loader tries again until the player is in.
class LobbyLoader : public BaseSceneLoader {
 public:
  static bool IsNewUser();

  engine::Ref<UpdateGameCheck> updateGameCheck;
  void OnCreate() override;
  DESCRIBE(LobbyLoader, (BaseSceneLoader), updateGameCheck)

 protected:
  void OnBeforeInit() override;
  engine::Task<> Initialize() override;
  void OnAfterInit() override;
  std::vector<std::string> GetAdditionalBundlesToPreload() const override { return _additionalBundles; }
  void OnBeginLoadBundles() override;
  void OnDoneLoadBundles() override;
  void OnBeforeLoadScene() override;
  engine::Task<> LoadSceneProgressCo() override;
  void OnFailed() override;

 private:
  void AddStarterSlots(const app::AvailableSlotsData& slots, int levelThresholdForPreload);
  void GoTo(const app::SlotInfo& slot);
  engine::Task<> TryAgain();

  struct Target {
    std::string sceneName, bundleName;
    bool additive;
  };
  Target _lobby;
  bool _hasFailed = false;
  std::vector<std::string> _additionalBundles;
};

}  // namespace lobby
