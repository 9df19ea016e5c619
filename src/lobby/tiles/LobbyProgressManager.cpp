/*
 * Keeps the progress of slot downloads by name, so that several tiles can follow the same one, and
 * hands loading itself to the preloader it was given. The preloader is held by reference and has
 * to outlive the manager. Its two load events, like each progress report, are raised again through
 * the current World.
 */
#include "LobbyProgressManager.h"

#include "engine/World.h"
#include "framework/values/Errors.h"

namespace lobby {

using engine::World;

void LobbyProgress::SetProgress(float progress, int64_t, int64_t, std::string_view) {
  // Stored before the event, so that a listener who reads the field finds the new value.
  currentProgress = progress;
  World::Current().Raise(OnUpdate, progress);
}

LobbyProgressManager::LobbyProgressManager(app::ISlotPreloader& slotPreloaderImplementation)
    : _slotPreloaderImplementation(slotPreloaderImplementation) {
  // The handlers capture this, so their connections are kept as a member.
  _connections += slotPreloaderImplementation.BundleLoadStart.Connect(
      [this] { World::Current().Raise(BundleLoadStart); });
  _connections += slotPreloaderImplementation.BundleLoadComplete.Connect(
      [this] { World::Current().Raise(BundleLoadComplete); });
}

void LobbyProgressManager::AddProgress(const std::string& name, std::shared_ptr<LobbyProgress> progress) {
  // A taken name keeps its old progress and throws; RemoveProgress has to come before a slot is
  // added again.
  if (!_progresses.emplace(name, std::move(progress)).second)
    throw framework::ArgumentError("progress already added");
}

std::shared_ptr<LobbyProgress> LobbyProgressManager::GetProgress(const std::string& name) const {
  const auto found = _progresses.find(name);
  return found == _progresses.end() ? nullptr : found->second;
}

app::ISlotBundleLoader& LobbyProgressManager::GetLoader(const std::string& sceneName,
                                                        const std::string& bundleName) {
  return _slotPreloaderImplementation.GetLoader(sceneName, bundleName);
}
void LobbyProgressManager::PreloadNextSlot(bool updateSlotsInfo) {
  _slotPreloaderImplementation.PreloadNextSlot(updateSlotsInfo);
}
void LobbyProgressManager::ReplaceNameProvider(std::shared_ptr<app::INextSlotNameProvider> provider) {
  _slotPreloaderImplementation.ReplaceNameProvider(std::move(provider));
}

}  // namespace lobby
