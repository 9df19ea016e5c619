/*
 * Collects breadcrumbs and the user id for each world separately, until a reader takes them out
 * through the reference that Breadcrumbs returns.
 */
#include "InitializationFunnel.h"

#include "engine/World.h"

namespace app {

namespace {

struct Funnel {
  std::deque<InitializationFunnel::FunnelItem> breadcrumbs;
  std::string userId;
};
const engine::PerWorld<Funnel> funnel;

}  // namespace

void InitializationFunnel::PostBreadcrumb(std::string_view tag, std::string_view param) {
  constexpr size_t most = 1000;
  // When 1000 entries are waiting, new ones are dropped and the earliest kept.
  if (funnel->breadcrumbs.size() < most)
    funnel->breadcrumbs.emplace_back(std::string(tag), std::string(param));
}
std::deque<InitializationFunnel::FunnelItem>& InitializationFunnel::Breadcrumbs() {
  return funnel->breadcrumbs;
}

void InitializationFunnel::SetUserId(std::string_view uid) { funnel->userId = uid; }
const std::string& InitializationFunnel::UserId() { return funnel->userId; }

}  // namespace app
