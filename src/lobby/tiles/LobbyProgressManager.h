#pragma once

#include "app/slot_list/SlotPreloader.h"
#include "framework/bundles/AbstractProgressBar.h"

namespace lobby {

// How far the download of a slot is. It outlives the tiles that show it.
class LobbyProgress : public engine::Object, public framework::IProgressBar {
 public:
  bool IsOperationCancelled() const override { return false; }
  void SetProgress(float progress, int64_t, int64_t, std::string_view) override;

  engine::Event<float> OnUpdate;
  float currentProgress = 0;
};

// Lets a new tile find the download that another one has begun. Each lobby has its own.
class LobbyProgressManager : public engine::Object, public app::ISlotPreloader {
 public:
  // Of the game's preloader.
  LobbyProgressManager() : LobbyProgressManager(*app::ServiceProvider::slotPreloader) {}
  explicit LobbyProgressManager(app::ISlotPreloader& slotPreloaderImplementation);

  void AddProgress(const std::string& name, std::shared_ptr<LobbyProgress> progress);
  void RemoveProgress(const std::string& name) { _progresses.erase(name); }
  std::shared_ptr<LobbyProgress> GetProgress(const std::string& name) const;  // none when there is none

  app::ISlotBundleLoader& GetLoader(const std::string& sceneName, const std::string& bundleName) override;
  void PreloadNextSlot(bool updateSlotsInfo) override;
  void ReplaceNameProvider(std::shared_ptr<app::INextSlotNameProvider> nextSlotNameProvider) override;

 private:
  app::ISlotPreloader& _slotPreloaderImplementation;
  std::map<std::string, std::shared_ptr<LobbyProgress>> _progresses;  // by slot
  engine::Connections _connections;
};

}  // namespace lobby
