#pragma once

#include <functional>

namespace sibling::canal {

// Shows what the canal's people ask for.
class DwTasksWindow {
 public:
  // Says "coming soon" where nobody asks for anything. The callback comes once the player is done with it.
  static void Open(std::function<void()> onClosed = nullptr);
};

}  // namespace sibling::canal
