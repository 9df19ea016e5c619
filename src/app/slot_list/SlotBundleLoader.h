#pragma once

#include <functional>
#include <string>

#include "engine/Event.h"
#include "framework/backend/RequestStateListener.h"
#include "framework/bundles/AbstractProgressBar.h"
#include "framework/bundles/IAssetBundleManager.h"

namespace app {

// The download of a slot machine, for the tile or window that shows how far it is.
class ISlotBundleLoader {
 public:
  virtual ~ISlotBundleLoader() = default;
  virtual bool InProgress() const = 0;
  virtual bool IsLoaded() const = 0;            // the slot can be opened without the network
  virtual bool IsThisBundleLoaded() const = 0;  // its own bundle is there, whatever else the slot needs
  virtual engine::Ref<framework::IProgressBar> ProgressBar() const = 0;
  virtual void SetProgressBar(engine::Ref<framework::IProgressBar> progressBar) = 0;
  virtual void StartPreload() = 0;
  virtual void StartQuietly() = 0;  // nobody has asked for it: its troubles are no news to the player
};

// Of a slot machine that comes with the app.
class ZeroLoader : public ISlotBundleLoader {
 public:
  bool InProgress() const override { return false; }
  bool IsLoaded() const override { return true; }
  bool IsThisBundleLoaded() const override { return true; }
  engine::Ref<framework::IProgressBar> ProgressBar() const override { return nullptr; }
  void SetProgressBar(engine::Ref<framework::IProgressBar>) override {}
  void StartPreload() override {}
  void StartQuietly() override {}
};

// All loaders of the game stand in one line: each begins when the loader before has ended.
class SlotBundleLoader : public engine::Object, public framework::IProgressBar, public ISlotBundleLoader {
 public:
  SlotBundleLoader(engine::Ref<framework::IAssetBundleManager> assetBundleManager, std::string bundleName,
                   engine::Ref<framework::IRequestStateListener> requestStateListener);

  engine::Event<> OnLoadStart;
  engine::Event<> OnLoadComplete;

  bool InProgress() const override;  // or another loader of the same bundle is
  bool IsLoaded() const override;
  bool IsThisBundleLoaded() const override;
  engine::Ref<framework::IProgressBar> ProgressBar() const override { return _progressBar; }
  void SetProgressBar(engine::Ref<framework::IProgressBar> progressBar) override {
    _progressBar = std::move(progressBar);
  }
  void StartPreload() override { Start(_requestStateListener); }
  void StartQuietly() override { Start(nullptr); }

  // Lets all that wait begin.
  static void ClearQueue();

 private:
  bool IsOperationCancelled() const override;
  void SetProgress(float progress, int64_t count, int64_t amount, std::string_view operationName) override;
  engine::Ref<framework::IAssetBundle> Bundle() const;  // none when the manifest doesn't list the bundle
  void Start(engine::Ref<framework::IRequestStateListener> listener);
  engine::Task<> Download(engine::Ref<framework::IRequestStateListener> listener);
  engine::Task<bool> Load(engine::Ref<framework::IRequestStateListener> listener);

  engine::Ref<framework::IAssetBundleManager> _assetBundleManager;
  const std::string _bundleName;
  engine::Ref<framework::IRequestStateListener> _requestStateListener;
  engine::Ref<framework::IProgressBar> _progressBar;
  engine::TaskHandle _download;
  engine::Tasks _tasks;
};

}  // namespace app
