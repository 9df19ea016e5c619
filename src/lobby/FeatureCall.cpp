/*
 * Keeps the enabled calls of each world in one list, and deals out the marks anew whenever one
 * comes or goes.
 */
#include "FeatureCall.h"

#include <algorithm>

#include "engine/World.h"
#include "engine/touch/TouchItem.h"

namespace lobby {

REGISTER(FeatureCall)

using Calls = std::vector<engine::Ref<FeatureCall>>;
static const engine::PerWorld<Calls> calling;

// A feature that is new, and has something ready, still calls once.
static void ShowFirst(Calls& calls) {
  constexpr size_t most = 2;
  std::ranges::sort(calls, {}, [](const auto& call) { return call->PlaceInTree(); });
  size_t heard = 0;
  engine::Ref<engine::TouchItem> last;
  for (const auto& call : calls) {
    const auto feature = call->Owner().FindAbove<engine::TouchItem>();
    // Compares only with the call before, which suffices because sorting puts those under one
    // TouchItem side by side. A call without one counts by itself.
    const bool isSame = feature && feature == std::exchange(last, feature);
    call->mark->SetActive(!isSame && heard < most);
    heard += !isSame;
  }
}

void FeatureCall::OnEnable() {
  calling->emplace_back(this);
  ShowFirst(*calling);
}

void FeatureCall::OnDisable() {
  std::erase(*calling, this);
  ShowFirst(*calling);
}

}  // namespace lobby
