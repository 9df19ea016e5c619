#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "AssetBundleInfo.h"
#include "engine/Assets.h"
#include "engine/Ref.h"
#include "engine/Task.h"

namespace framework {

class IAssetBundle;

// How far the loading of a bundle is. Where nothing else is said, what it depends on counts as well.
class ILoadProgress {
 public:
  virtual ~ILoadProgress() = default;
  virtual bool InProgress() const = 0;
  virtual bool IsCompleted() const = 0;     // loaded or failed
  virtual std::string Error() const = 0;    // the first error; empty when there was none
  virtual int64_t OverallSize() const = 0;  // bytes
  virtual int64_t Downloaded() const = 0;   // of these
  virtual int64_t BundleSize() const = 0;   // of this bundle alone
  virtual int64_t BundleDownloaded() const = 0;
  virtual const std::vector<engine::Ref<IAssetBundle>>& Dependencies() const = 0;
};

// A part of the game's content that is downloaded when it is needed: a slot machine, a window, an event's
// pictures. It stays in memory as long as somebody holds it, together with all that it needs:
//
//   bundle->LoadAndRetain([](IAssetBundle& bundle) {...});  // loaded, or with an error
//   ...
//   bundle->Unload();
//
// While it is loaded, its assets are found by their names, as in "slots/pirates:ship".
class IAssetBundle : public virtual ILoadProgress {
 public:
  virtual bool IsThisBundleCached() const = 0;             // the bundle can be loaded without the network
  virtual bool IsBundleCached() const = 0;                 // and so can all that it needs
  virtual const engine::Content* AssetBundle() const = 0;  // none unless the bundle is loaded
  virtual IAssetBundleInfo& Info() const = 0;
  virtual const std::string& BundleName() const = 0;
  virtual int RefCount() const = 0;

  // LoadAndRetain and Retain need one Unload each. Bundles that aren't cached are downloaded one after
  // another, unless they may load in parallel.
  virtual void LoadAndRetain(std::function<void(IAssetBundle&)> onComplete, bool loadParallel) = 0;
  virtual void Retain() = 0;  // a bundle that somebody holds already
  virtual void Unload() = 0;
};

namespace BundleContinuousOperationExtension {

// Shows a bundle each frame until it is loaded or failed.
engine::Task<> WaitForCompletion(engine::Ref<IAssetBundle> operation,
                                 std::function<void(IAssetBundle&)> onUpdate);

}  // namespace BundleContinuousOperationExtension

}  // namespace framework
