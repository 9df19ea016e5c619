#pragma once

#include <memory>

#include "engine/Assets.h"

namespace engine {

// Lays own content over common content: a file there takes the place of the whole file of that name. The
// common one can still be read as "common/pictures/kit.json", by atlases for one, which draw what the own one
// hasn't got.
std::unique_ptr<Content> PutOver(std::unique_ptr<Content> common, std::unique_ptr<Content> own);

}  // namespace engine
