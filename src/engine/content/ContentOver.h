#pragma once

#include <memory>

#include "engine/Assets.h"

namespace engine {

// Lays own content over common content: a file there takes the place of the whole file of that name. What it
// hides can still be read as "common/pictures/kit.json": an atlas also draws what only the common one has.
std::unique_ptr<Content> PutOver(std::unique_ptr<Content> common, std::unique_ptr<Content> own);

}  // namespace engine
