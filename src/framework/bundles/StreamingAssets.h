#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/Assets.h"

// The bundles that come with the app, in a folder beside its other content.
namespace framework::StreamingAssets {

void Initialize(const std::string& folder);
bool FileExists(std::string_view path);
// None when the bundle can't be read.
std::unique_ptr<engine::Content> LoadAssetBundle(std::string_view path);

}  // namespace framework::StreamingAssets
