#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <utility>

#include "framework/values/Errors.h"

namespace framework {

// A value that is worked out again only when its hash, which is cheaper to find, has changed. A missing
// object (a null pointer) is asked for again each time.
template <class T, class Hash>
class CachedValue {
 public:
  CachedValue(std::function<T()> calcValue, std::function<Hash()> calcHash)
      : _calcValue(std::move(calcValue)), _calcHash(std::move(calcHash)) {
    if (!_calcHash) throw ArgumentNullError("calcHash");
    if (!_calcValue) throw ArgumentNullError("calcValue");
  }

  const T& Value() {
    Hash hash = _calcHash();
    if (!HasValue() || _hash != hash) {
      _value = _calcValue();
      _hash = std::move(hash);
    }
    return *_value;
  }

 private:
  bool HasValue() const {
    if constexpr (requires { *_value == nullptr; }) return _value && *_value != nullptr;
    return _value.has_value();
  }

  std::optional<T> _value;
  std::optional<Hash> _hash;
  std::function<T()> _calcValue;
  std::function<Hash()> _calcHash;
};

template <class T, class Hash>
using CachedObject = CachedValue<std::shared_ptr<T>, Hash>;

}  // namespace framework
