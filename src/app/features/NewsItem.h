#pragma once

#include <memory>
#include <string>

#include "engine/Describe.h"
#include "framework/json/Json.h"

namespace app {

enum class NewsItemType { Undefined, News, Update, ForceUpdate };
DESCRIBE_ENUM(NewsItemType, Undefined, News, Update, ForceUpdate)

// A page of the news window: what is new in the game, or that there is a newer one.
struct NewsItem {
  using Link = std::shared_ptr<const NewsItem>;

  // No item for a missing object or an unknown action.
  static Link ParseNewsItem(const framework::JsonObject& json);
  static NewsItemType ParseAction(std::string_view action);

  std::string pictureURL;  // may be empty
  std::string text;
  NewsItemType type = NewsItemType::Undefined;
  std::string buttonText;
  bool showButton = false;
  bool closeWindowOnButton = false;
};
using INewsItem = const NewsItem;

}  // namespace app
