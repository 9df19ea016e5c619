#pragma once

#include <utility>

#include "engine/Event.h"

// Raises an event, or calls a callback that may be absent.
namespace framework::ActionExtension {

using engine::Fire;

template <class... Parameters, class... Args>
void Fire(const engine::Event<Parameters...>& event, Args&&... args) {
  event.Fire(std::forward<Args>(args)...);
}

}  // namespace framework::ActionExtension
