/*
 * Shows how many bytes of the asset bundles have come, next to their total size. At the start the
 * scene makes a manager of its own, waits for it, adds up the sizes and hands all bundles to a
 * preloader. Two other methods start one task for each bundle of the game's manager instead. All
 * ways stand behind IDownloader, and whichever was put into _downloader last is asked in each
 * frame.
 */
#include "app/services/SettingsPrefab.h"
#include "debug/TestScenes.h"
#include "engine/World.h"
#include "engine/picture/TextMesh.h"
#include "engine/platform/Files.h"
#include "framework/bundles/AssetBundleManager.h"
#include "framework/bundles/AssetBundleSceneManager.h"
#include "framework/bundles/AssetBundlesPreloadBuilder.h"
#include "framework/bundles/EngineBundleDownloadRequest.h"
#include "framework/bundles/IErrorHandlingPolicy.h"
#include "framework/log/Log.h"

namespace debug {

using namespace engine;
using namespace framework;
namespace Log = framework::Log;

namespace {

// Notes when each request begins and ends, in "AbmLoad.log" in the player's folder.
class AbmEventLogger : public IErrorHandlingPolicy {
 public:
  void OnBeginRequest(const std::string& url) override { Write("+", url); }
  void OnEndRequest(const std::string& url, const std::string& error) override {
    // An error follows the address after " #"; without one the line holds the address alone.
    Write("-", error.empty() ? url : url + " #" + error);
  }
  void OnRequestProgress(const std::string&, float) override {}
  float GetSecondsToWaitBeforeNextTry() override { return 1; }
  bool OnBundleDownloadError(const std::string&, const std::string&) override { return false; }
  bool OnManifestDownloadError(const std::string&, const std::string&) override { return false; }
  bool OnManifestFileEmpty(const std::string&) override { return false; }
  bool OnManifestParseError(const std::string&, const std::string&, const std::exception_ptr&) override {
    return false;
  }
  bool OnManifestDeserializationError(const std::string&, const std::string&,
                                      const std::exception_ptr&) override {
    return false;
  }
  void OnInitSuccess() override {}
  void OnWaitInternetStart() override {}
  void OnWaitInternetEnd() override {}

 private:
  void Write(const std::string& sign, const std::string& what) {
    // The time is in real seconds since the logger was made: begun at 100 and written at 102.5, a
    // line starts with "+[2.500000] ".
    _text += sign + "[" + std::to_string(World::Current().Now().real - _begin) + "] " + what + "\n";
    // The whole text so far is handed over each time, not just the new line.
    Files::WriteQuickly("AbmLoad.log", _text);
  }

  const double _begin = World::Current().Now().real;
  std::string _text;
};

// One bundle on its way.
class IDataDownloaded {
 public:
  // The tasks are owned and deleted through this base, so its destructor must be virtual.
  virtual ~IDataDownloaded() = default;
  virtual int64_t Downloaded() const = 0;
};

class BundleDownloaded : public IDataDownloaded {
 public:
  // Loading starts as soon as the task is made. The loaded bundle is unloaded at once, since only
  // its bytes are counted here.
  explicit BundleDownloaded(const Ref<IAssetBundle>& bundle) : _bundle(bundle) {
    bundle->LoadAndRetain([](IAssetBundle& loaded) { loaded.Unload(); }, /*loadParallel*/ true);
  }
  int64_t Downloaded() const override {
    // A bundle that is cached or completed counts in full, one on its way by what has come, and
    // one that still waits as 0. Three bundles of 100 bytes, one cached, one at 40 and one
    // waiting, add up to 140 in TaskHolder.
    if (_bundle->IsThisBundleCached() || _bundle->IsCompleted()) return _bundle->BundleSize();
    return _bundle->InProgress() ? _bundle->BundleDownloaded() : 0;
  }

 private:
  Ref<IAssetBundle> _bundle;
};

// Only into the cache.
class DownloadDataEngineWebRequest : public IDataDownloaded {
 public:
  explicit DownloadDataEngineWebRequest(const BundleSource& source)
      : _request(EngineBundleDownloadRequest::StartLoad(source)) {}
  int64_t Downloaded() const override { return int64_t(_request->DownloadedBytes()); }

 private:
  // Owned by the task, so it goes when TaskHolder drops the task.
  std::unique_ptr<EngineBundleDownloadRequest> _request;
};

// What brings the bundles.
class IDownloader {
 public:
  virtual ~IDownloader() = default;
  virtual int64_t BytesDownloaded() = 0;  // asked in each frame
};

class Preloader : public IDownloader {
 public:
  explicit Preloader(std::shared_ptr<IAssetBundlePreloader> preloader) : _preloader(std::move(preloader)) {
    _preloader->StartLoad();
  }
  int64_t BytesDownloaded() override {
    // Asking for the bytes also drives the preloader: Update is called nowhere else here, so the
    // question has to come in each frame.
    const AssetBundlePreloaderState state = _preloader->Update();
    // The exchange stores the new state and returns the old one, so a state is logged when it
    // changes and not in each frame.
    if (std::exchange(_lastState, state) != state) Log::Trace("Preloader new state: {0}", int(state));
    return _preloader->BytesDownloaded();
  }

 private:
  std::shared_ptr<IAssetBundlePreloader> _preloader;
  AssetBundlePreloaderState _lastState = AssetBundlePreloaderState::None;
};

class TaskHolder : public IDownloader {
 public:
  void AddTask(std::unique_ptr<IDataDownloaded> task) { _tasks.push_back(std::move(task)); }
  int64_t BytesDownloaded() override {
    int64_t sum = 0;
    for (const auto& task : _tasks) sum += task->Downloaded();
    return sum;
  }

 private:
  std::vector<std::unique_ptr<IDataDownloaded>> _tasks;
};

// How quickly all bundles come that the device hasn't got yet: by the preloader, or all at once.
class ABMSpeedTestView : public Component {
 public:
  Ref<TextMesh> downloadedSize, totalSize;

  void OnStart() override { Run(Load()); }
  void OnUpdate() override {
    // Until there is a downloader, the label keeps the text it had.
    if (_downloader) downloadedSize->SetText(std::to_string(_downloader->BytesDownloaded()));
  }
  void LoadAllAtOnce() {
    BringEach([](const auto&, IAssetBundle& bundle) { return std::make_unique<BundleDownloaded>(&bundle); });
  }
  void RequestAllAtOnce() {
    BringEach([](const auto& manager, IAssetBundle& bundle) {
      // This way doesn't ask the bundle to load itself: its info, with the address that the
      // manager builds, goes straight to a request.
      return std::make_unique<DownloadDataEngineWebRequest>(
          bundle.Info().At(manager.BuildUrlForBundle(bundle)));
    });
  }
  DESCRIBE(ABMSpeedTestView, (Component), downloadedSize, totalSize, LoadAllAtOnce, RequestAllAtOnce)

 private:
  // By the game's own manager: another one would take away what the game has loaded.
  template <class Bring>
  void BringEach(const Bring& bring) {
    const auto manager = AssetBundleSceneManager::AssetBundleManager();
    // The tasks begin while the holder is being filled. The former downloader is replaced only
    // after that, so it is still there while they are made.
    auto all = std::make_unique<TaskHolder>();
    for (const auto& [name, bundle] : *manager->AllBundles()) all->AddTask(bring(*manager, *bundle));
    _downloader = std::move(all);
  }

  Task<> Load() {
    const auto& settings = *app::ServiceProvider::settings->assetBundleManagerSettings;
    _manager = std::make_unique<AssetBundleManager>(this, settings.ServerBaseUrl(), settings.ManifestName());
    _manager->Init(std::make_shared<AbmEventLogger>());
    // The bundles are listed only after the manager is initialized, so the sum and the builder
    // must wait for this.
    co_await Until([this] { return _manager->IsInitialized(); });
    int64_t total = 0;
    AssetBundlesPreloadBuilder builder(_manager.get());
    for (const auto& [name, bundle] : *_manager->AllBundles()) {
      // Each bundle adds its full size, whether or not it is cached already.
      total += bundle->BundleSize();
      builder.AddBundleToDownload(name);
    }
    totalSize->SetText(std::to_string(total));
    _downloader = std::make_unique<Preloader>(builder.Build());
  }

  // Declared before _downloader and so destroyed after it: the builder that makes the preloader
  // gets a bare pointer to this manager.
  std::unique_ptr<AssetBundleManager> _manager;
  std::unique_ptr<IDownloader> _downloader;
};
REGISTER_TEST_SCENE(ABMSpeedTestView)

}  // namespace

}  // namespace debug
