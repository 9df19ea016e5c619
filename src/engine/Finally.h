#pragma once

#include <utility>

#include "World.h"

namespace engine {

// Runs a step at the end of its block, also when an error ends it, or when the task around it is cut short:
//
//   const Finally show([icon] { if (icon) icon->SetActive(true); });
template <class Step>
class [[nodiscard]] Finally {
 public:
  explicit Finally(Step step) : _step(std::move(step)) {}
  Finally(const Finally&) = delete;
  Finally& operator=(const Finally&) = delete;
  ~Finally() { World::Current().Guard(_step); }

 private:
  Step _step;
};

}  // namespace engine
