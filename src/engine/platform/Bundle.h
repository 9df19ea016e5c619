#pragma once

#include <memory>
#include <string>

#include "engine/Assets.h"

namespace engine {

// A bundle is a folder of content in one file, which the game downloads when it needs it. The same content
// always gives the same bytes.
void PackBundle(const Content& content, const std::string& path);

// An error when the file isn't a bundle. A damaged file inside is an error when it is read.
std::unique_ptr<Content> OpenBundle(const std::string& path);

}  // namespace engine
