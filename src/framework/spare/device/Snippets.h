/*
 * Offers a helper that destroys what a unique_ptr owns and leaves it null.
 */
#pragma once

#include <memory>

namespace framework::Snippets {

template <class T>
void Dispose(std::unique_ptr<T>& disposable) {
  disposable.reset();
}

}  // namespace framework::Snippets
