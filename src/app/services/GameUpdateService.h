#pragma once

#include "ServiceProvider.h"
#include "app/features/NewsItem.h"

namespace app {

// Knows whether there is a newer game than this one.
class GameUpdateService : public engine::Object {
 public:
  explicit GameUpdateService(NewsItem::Link peaceOfNews) : peaceOfNews(std::move(peaceOfNews)) {}

  const NewsItem::Link peaceOfNews;  // what to tell the player; none when there is nothing new
};
using IGameUpdateInformation = GameUpdateService;

namespace ServiceProvider {
inline constexpr Service<GameUpdateService> gameUpdate{"gameUpdate"};
}

}  // namespace app
