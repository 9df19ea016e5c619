#include "BundleInGameLoader.h"

#include "engine/World.h"

namespace framework {

void BundleInGameLoader::StartLoad() {
  _retained = true;
  _bundle->LoadAndRetain(IfAlive(this, &BundleInGameLoader::Finish), true);
}

// The bundle stays in the cache, not in memory.
void BundleInGameLoader::Finish(IAssetBundle&) {
  const engine::Ref<BundleInGameLoader> self = this;  // the owner may drop a loader as soon as it is done
  _loadingFinished = true;
  engine::World::Current().Raise(OnLoaded, *this);
  if (self) Release();
}

void BundleInGameLoader::Release() {
  if (std::exchange(_retained, false) && _bundle) _bundle->Unload();
}

float BundleInGameLoader::Progress() const {
  if (_loadingFinished) return 1;
  const int64_t size = _bundle->OverallSize();
  return size > 0 ? float(_bundle->Downloaded()) / float(size) : 0;
}

}  // namespace framework
