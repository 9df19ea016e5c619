/*
 * Tries the copy of a bundle that comes with the app before it turns to the base class and the
 * server. The file name and whether the file exists are worked out together, in the constructor
 * and again in SetSource, and must stay in step.
 */
#include "BundleLoaderWithStreamingAssets.h"

#include "StreamingAssets.h"
#include "framework/log/Log.h"

namespace framework {

BundleLoaderWithStreamingAssets::BundleLoaderWithStreamingAssets(
    engine::BundleSource source, std::string bundleName,
    std::shared_ptr<IErrorHandlingPolicy> errorHandlingPolicy)
    : BundleLoader(source, bundleName, std::move(errorHandlingPolicy)),
      _filename(GetFileName(source.address, bundleName)),
      _isFileExistsInStreamingAssets(StreamingAssets::FileExists(_filename)) {}

void BundleLoaderWithStreamingAssets::SetSource(engine::BundleSource source) {
  // Reads the address before the source is moved to the base class.
  _filename = GetFileName(source.address, BundleName());
  _isFileExistsInStreamingAssets = StreamingAssets::FileExists(_filename);
  BundleLoader::SetSource(std::move(source));
}

std::string BundleLoaderWithStreamingAssets::GetFileName(std::string_view url, std::string_view bundleName) {
  // The query goes first, as it may contain a slash that would upset the search for the last one.
  url = url.substr(0, url.find('?'));
  // Keeps the slash: "a/b/c" gives "a/b/". Without a slash rfind gives npos, which plus 1 is 0, so
  // the folder is empty.
  const auto folder = bundleName.substr(0, bundleName.rfind('/') + 1);
  return std::string(folder) + std::string(url.substr(url.rfind('/') + 1));
}

engine::Task<> BundleLoaderWithStreamingAssets::CoreLoad() {
  if (_isFileExistsInStreamingAssets) {
    if (auto content = StreamingAssets::LoadAssetBundle(_filename)) {
      // Ends the load without a word to the error policy, since no request was made.
      Finish(std::move(content));
      co_return;
    }
    Log::Error("Failed to load AssetBundle from streamingAssets '{0}'. Loading from server", _filename);
  }
  co_await BundleLoader::CoreLoad();
}

}  // namespace framework
