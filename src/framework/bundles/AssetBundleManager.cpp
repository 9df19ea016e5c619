/*
 * Reads a manifest from the server and keeps a bundle object for each name in it. Init starts a
 * task that waits for the settings, asks for the manifest until the bundles are made or the policy
 * declines another try, and then configures the cache. From then on a refusal by the cache calls
 * Refresh, which reads the manifest again and updates the bundles in place. All addresses are put
 * together by GetDownloadUrl from the settings.
 */
#include "AssetBundleManager.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdint>

#include "AssetBundleLoad.h"
#include "BundleManifest.h"
#include "engine/platform/BundleCache.h"
#include "engine/platform/Http.h"
#include "framework/backend/PlatformNetwork.h"
#include "framework/log/Log.h"
#include "framework/values/Errors.h"

namespace framework {

engine::Ref<IAssetBundle> AssetBundleManagerExtension::GetBundle(
    const engine::Ref<IAssetBundleManager>& manager, std::string_view name) {
  if (!manager) throw ArgumentNullError("manager");
  const AssetBundles* bundles = manager->AllBundles();
  if (!bundles) throw InvalidOperationError("[ABM] Manager not initialized!");
  if (name.empty()) throw ArgumentError("Value cannot be null or empty.", "name");
  const auto found = bundles->find(name);
  // An unknown name gives null, while a missing manager, a missing manifest and an empty name
  // throw.
  return found == bundles->end() ? nullptr : found->second.get();
}

DefaultCacheConfigurator::DefaultCacheConfigurator(int expirationDelay, int sizeMultiplier)
    : _expirationDelay(expirationDelay), _sizeMultiplier(sizeMultiplier) {}

bool DefaultCacheConfigurator::IsCacheReady() const { return engine::BundleCache::IsReady(); }

void DefaultCacheConfigurator::ConfigureCache(const IAssetBundleManager& manager) {
  if (!manager.AllBundles()) throw InvalidOperationError("manager.allBundles == null");
  int64_t size = 0;
  for (const auto& [name, bundle] : *manager.AllBundles()) size += bundle->Info().size;
  SetupCacheSize(size);
}

void DefaultCacheConfigurator::SetupCacheSize(int64_t allBundlesSize) {
  engine::BundleCache::SetExpiry(_expirationDelay);
  // Bundles of 30 and 70 bytes with a multiplier of 2 give a limit of 200 bytes. Neither factor
  // may be negative, as the casts would make it huge.
  engine::BundleCache::SetLargestSize(uint64_t(allBundlesSize) * uint64_t(_sizeMultiplier));
}

namespace {

class AssetBundleManagerSettingsConstant : public IAssetBundleManagerSettings {
 public:
  AssetBundleManagerSettingsConstant(std::string serverBaseUrl, std::string manifestName)
      : _serverBaseUrl(std::move(serverBaseUrl)), _manifestName(std::move(manifestName)) {}

  std::string ManifestName() const override { return _manifestName; }
  std::string ServerBaseUrl() const override { return _serverBaseUrl; }
  std::string BundleUrlGetParameters() const override { return {}; }
  bool IsReady() override { return true; }

 private:
  const std::string _serverBaseUrl;
  const std::string _manifestName;
};

}  // namespace

AssetBundleManager::AssetBundleManager(engine::Ref<engine::Component> taskHost,
                                       std::shared_ptr<IAssetBundleManagerSettings> settings)
    : _taskHost(std::move(taskHost)), _settings(std::move(settings)) {}

AssetBundleManager::AssetBundleManager(engine::Ref<engine::Component> taskHost, std::string serverBaseUrl,
                                       std::string manifestName)
    : AssetBundleManager(std::move(taskHost), std::make_shared<AssetBundleManagerSettingsConstant>(
                                                  std::move(serverBaseUrl), std::move(manifestName))) {}

void AssetBundleManager::Init(Policy errorHandlingPolicy, std::shared_ptr<ICacheConfigurator> caching) {
  if (!errorHandlingPolicy) throw ArgumentNullError("errorHandlingPolicy");
  if (_isInitialized || InitInProgress()) throw Error("[AssetBundleManager] can't be initialized twice");
  if (!caching)
    caching = std::make_shared<DefaultCacheConfigurator>(CACHING_EXPIRATION_DELAY, CACHE_SIZE_MULTIPLIER);
  _isCacheAvailable = caching->IsCacheAvailable();
  _initialization = _taskHost->Run(Initialize(std::move(errorHandlingPolicy), std::move(caching)));
}

engine::Task<> AssetBundleManager::Initialize(Policy policy, std::shared_ptr<ICacheConfigurator> caching) {
  co_await engine::Until([this] { return _settings->IsReady(); });
  co_await LoadManifest(policy);
  // No bundles means that the policy declined another try; the manager then stays uninitialized
  // and OnInitSuccess isn't called.
  if (!_allBundles) co_return;
  // Where no cache is available none can become ready, so the wait ends at once. ConfigureCache is
  // called in either case.
  co_await engine::Until([caching] { return !caching->IsCacheAvailable() || caching->IsCacheReady(); });
  // Has to come after LoadManifest: the default configurator adds up the bundles' sizes and throws
  // when there are none to ask.
  caching->ConfigureCache(*this);
  _isInitialized = true;
  _policy = policy;
  // Connected after _policy is set, because a refresh hands that policy to LoadManifest.
  _refused = engine::BundleCache::OnRefused().Connect([this] { Refresh(); });
  policy->OnInitSuccess();
}

void AssetBundleManager::Refresh() {
  // Refusals that arrive while the task runs are covered by that one reading.
  if (_isInitialized && !_refresh.IsRunning()) _refresh = _taskHost->Run(ReadNewManifest());
}

// A server that has a bundle wrong for good isn't asked all the time.
engine::Task<> AssetBundleManager::ReadNewManifest() {
  constexpr double pause = 10;
  co_await LoadManifest(_policy);
  // The pause is part of the task, so _refresh still counts as running and Refresh starts nothing
  // until it is over.
  co_await engine::RealSeconds(pause);
}

engine::Task<> AssetBundleManager::LoadManifest(Policy policy) {
  constexpr double longestAnswer = 30;  // seconds; a silent server is a failure, too
  engine::HttpReply reply;
  std::string url;
  do {
    // Checked before each try, as the connection may have gone since the last one.
    if (!Platform::HasInternetConnection()) {
      policy->OnWaitInternetStart();
      co_await Platform::WaitForInternetConnection();
      policy->OnWaitInternetEnd();
    }
    // The address is empty only before the first try, which therefore goes out without delay.
    if (!url.empty()) co_await engine::RealSeconds(policy->GetSecondsToWaitBeforeNextTry());
    // Built again for each try, so a change in the settings takes effect with the next request.
    url = GetDownloadUrl(_settings->ManifestName());
    policy->OnBeginRequest(url);
    reply = co_await engine::Http::Send({.address = url, .timeLimit = longestAnswer});
    policy->OnEndRequest(url, reply.error);
  } while (MustAskAgain(url, reply, policy));
}

// Makes the bundles. After a failure the policy decides.
bool AssetBundleManager::MustAskAgain(const std::string& url, const engine::HttpReply& reply,
                                      const Policy& policy) {
  // Here and below, true from the policy means another request and false ends the loop in
  // LoadManifest.
  if (!reply.IsGood()) return policy->OnManifestDownloadError(url, reply.error);
  if (reply.body.empty()) return policy->OnManifestFileEmpty(url);
  const auto manifest = Json::Parse(reply.body);
  if (!manifest) {
    const auto error = std::make_exception_ptr(FormatError("The manifest is no JSON"));
    Log::WriteException(error);
    return policy->OnManifestParseError(url, reply.body, error);
  }
  // Parsing only proves that the text is JSON. What is wrong with its content, such as a
  // dependency that at() can't find, shows up as an exception here and goes to the policy.
  try {
    DeserializeManifest(*manifest, policy);
    return false;
  } catch (const std::exception&) {
    Log::WriteException();
    return policy->OnManifestDeserializationError(url, reply.body, std::current_exception());
  }
}

// A bundle that the server no longer has stays: somebody may hold it, and it may be in the cache.
void AssetBundleManager::DeserializeManifest(const Json& json, const Policy& policy) {
  const BundleManifest manifest(json.AsObject());
  if (!_allBundles) _allBundles = std::make_unique<AssetBundles>();
  // Dependencies come before the bundles that need them, so at() finds those that this same pass
  // has just made.
  for (IAssetBundleInfo* info : manifest.InOrderOfDependencies()) {
    std::vector<engine::Ref<IAssetBundle>> dependencies;
    for (const auto& name : info->directDependencies) dependencies.push_back(_allBundles->at(name).get());
    const std::string url = GetDownloadUrl(info->relativeUrl);
    std::unique_ptr<IAssetBundle>& bundle = (*_allBundles)[info->name];
    // The object stays the same across manifests, so that references to it and its count of
    // holders remain valid. Only names that are new get a new object.
    if (bundle)
      static_cast<AssetBundleLoad&>(*bundle).Update(*info, url, std::move(dependencies));
    else
      bundle = std::make_unique<AssetBundleLoad>(*info, url, std::move(dependencies), policy, _taskHost);
  }
  if (_isInitialized) policy->OnInitSuccess();  // whatever it has heard of failures is over
}

std::string AssetBundleManager::BuildUrlForBundle(const IAssetBundle& bundle) const {
  return GetDownloadUrl(bundle.Info().relativeUrl);
}

// File names may hold what an address can't.
static std::string EscapePath(std::string_view path) {
  std::string escaped;
  for (const char letter : path)
    if (letter <= ' ' || letter >= 0x7f || std::string_view("\"#<>?\\^`{|}").contains(letter))
      escaped += fmt::format("%{:02X}", uint8_t(letter));
    else
      escaped += letter;
  return escaped;
}

std::string AssetBundleManager::GetDownloadUrl(std::string_view relativeUrl) const {
  std::string url = _settings->ServerBaseUrl();
  // Cuts off a query or fragment of the base, since the path has to go before it; without either,
  // npos makes min keep the full length. Base "host/a?x=1", path "b c" and parameters "uid=7" give
  // "host/a/b%20c?uid=7".
  url.resize(std::min(url.size(), url.find_first_of("?#")));
  if (!url.ends_with('/')) url += '/';
  url += EscapePath(relativeUrl);
  const std::string parameters = _settings->BundleUrlGetParameters();
  return parameters.empty() ? url : url + "?" + parameters;
}

}  // namespace framework
