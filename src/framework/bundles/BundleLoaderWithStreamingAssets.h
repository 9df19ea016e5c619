#pragma once

#include <string>
#include <string_view>

#include "BundleLoader.h"

namespace framework {

// Looks among the bundles that come with the app first.
class BundleLoaderWithStreamingAssets : public BundleLoader {
 public:
  BundleLoaderWithStreamingAssets(engine::BundleSource source, std::string bundleName,
                                  std::shared_ptr<IErrorHandlingPolicy> errorHandlingPolicy);

  void SetSource(engine::BundleSource source) override;
  bool IsBundleCached() const override {
    return _isFileExistsInStreamingAssets || BundleLoader::IsBundleCached();
  }

  // "slots/pirates" at "http://host/pirates_ab12?uid=7" is "slots/pirates_ab12" in the app.
  static std::string GetFileName(std::string_view url, std::string_view bundleName);

 protected:
  engine::Task<> CoreLoad() override;

 private:
  std::string _filename;
  bool _isFileExistsInStreamingAssets;
};

}  // namespace framework
