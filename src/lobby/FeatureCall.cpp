#include "FeatureCall.h"

#include <algorithm>

#include "engine/World.h"

namespace lobby {

REGISTER(FeatureCall)

using Calls = std::vector<engine::Ref<FeatureCall>>;
static const engine::PerWorld<Calls> calling;

static void ShowFirst(Calls& calls) {
  constexpr size_t most = 2;
  std::ranges::sort(calls, {}, [](const auto& call) { return call->PlaceInTree(); });
  for (size_t i = 0; i < calls.size(); ++i) calls[i]->mark->SetActive(i < most);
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
