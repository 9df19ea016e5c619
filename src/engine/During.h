#pragma once

#include <utility>

namespace engine {

// Holds a flag up as long as it lives, whichever way the block ends.
class [[nodiscard]] During {
 public:
  explicit During(bool& flag) : _flag(flag), _before(std::exchange(flag, true)) {}
  During(const During&) = delete;
  During& operator=(const During&) = delete;
  ~During() { _flag = _before; }

 private:
  bool& _flag;
  bool _before;
};

}  // namespace engine
