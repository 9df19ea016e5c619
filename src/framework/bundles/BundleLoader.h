#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "IErrorHandlingPolicy.h"
#include "engine/Assets.h"
#include "engine/Task.h"
#include "engine/platform/BundleCache.h"

namespace framework {

// Brings one bundle into memory, from the cache or the assets server, and takes it out again.
class BundleLoader : public engine::Object {
 public:
  enum class LoadState { NotLoaded, Loading, Loaded, Error };

  BundleLoader(engine::BundleSource source, std::string bundleName,
               std::shared_ptr<IErrorHandlingPolicy> errorHandlingPolicy);
  ~BundleLoader() override;

  virtual void SetSource(engine::BundleSource source) { _source = std::move(source); }  // for the next load
  // Ends when the bundle is loaded or failed, or when this was reset.
  engine::Task<> Load(bool loadParallel);
  // Stops and forgets everything.
  void Reset();

  bool InProgress() const { return _loadState == LoadState::Loading; }
  bool IsCompleted() const { return _loadState == LoadState::Loaded || _loadState == LoadState::Error; }
  virtual bool IsBundleCached() const;
  const engine::Content* AssetBundle() const;  // none unless the bundle is loaded
  const std::string& Error() const { return _error; }
  const std::string& BundleName() const { return _bundleName; }
  int64_t OverallSize() const { return int64_t(_source.size); }
  int64_t Downloaded() const;  // tells the policy as well

  static void WriteWWWError(const std::string& wwwError);

 protected:
  virtual engine::Task<> CoreLoad();
  void Finish(std::unique_ptr<engine::Content> content);  // its assets can be found from now on

  LoadState _loadState = LoadState::NotLoaded;

 private:
  engine::Task<std::string> LoadFromServer();
  engine::Task<> Download(engine::BundleSource source, std::shared_ptr<engine::HttpReply> reply);
  engine::Task<> WaitForInternet();
  void Fail(const std::string& error);

  engine::BundleSource _source;
  const std::string _bundleName;
  const std::shared_ptr<IErrorHandlingPolicy> _errorHandlingPolicy;
  std::string _error;
  unsigned _cycle = 0;  // counts the resets: tasks from before the last one have nothing more to do
  bool _loadingStarted = false;
  float _progress = 0;
  engine::TaskHandle _www;
  engine::Tasks _tasks;
};

}  // namespace framework
