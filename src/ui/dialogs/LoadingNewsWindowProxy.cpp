/*
 * Downloads the news window's bundle and then lets the base class load the asset from it. A failed
 * download closes the proxy, unless the news prohibits closing: then it waits and tries again
 * until the bundle is there.
 */
#include "LoadingNewsWindowProxy.h"

#include "NewsWindow.h"
#include "framework/bundles/AssetBundleRef.h"
#include "framework/bundles/AssetBundleSceneManager.h"
#include "framework/log/Log.h"

namespace ui {

using namespace engine;
using framework::AssetBundleSceneManager;

REGISTER(LoadingNewsWindowProxy)

// A player who has to update the game can't be let in without the window that says so.
bool LoadingNewsWindowProxy::HasToShow() const {
  // Info of another type gives null here, and the window then counts as one that may be closed.
  const auto* news = dynamic_cast<const NewsWindow::Info*>(GetInfo().get());
  return news && news->record.isClosingProhibited;
}

Task<> LoadingNewsWindowProxy::LoadBundle() {
  constexpr double secondsToNextTry = 5;
  co_await AssetBundleSceneManager::WaitForInitialization();
  for (;;) {
    // Each try needs an answer of its own, as the last one has already been given.
    const Answer answer;
    AssetBundleSceneManager::LoadAndRetainBundles({framework::AssetBundleRefName(GetAssetRef()).BundleName()},
                                                  bundleDownloadProgressBar, answer.Success(),
                                                  answer.Failure(), false);
    if (co_await answer) co_return WindowInBundleProxy::PendLoadAsset();
    framework::Log::ErrorWitoutStack("News window bundle not loaded.");
    if (!HasToShow()) co_return CloseAtOnce();
    co_await RealSeconds(secondsToNextTry);
  }
}

}  // namespace ui
