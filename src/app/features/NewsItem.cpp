/*
 * Turns a JSON object into a page of the news window. The action alone decides the type, and the
 * type decides the button's text and whether it closes the window.
 */
#include "NewsItem.h"

#include "framework/texts/Locale.h"

namespace app {

// The match is exact, with case: "News" is as undefined as an empty text.
NewsItemType NewsItem::ParseAction(std::string_view action) {
  if (action == "news") return NewsItemType::News;
  if (action == "update") return NewsItemType::Update;
  if (action == "force_update") return NewsItemType::ForceUpdate;
  return NewsItemType::Undefined;
}

NewsItem::Link NewsItem::ParseNewsItem(const framework::JsonObject& json) {
  if (!json) return nullptr;
  const NewsItemType type = ParseAction(json.GetString("action"));
  if (type == NewsItemType::Undefined) return nullptr;
  // News gets "ok" and closes the window; both kinds of update get "update_now" and leave it open.
  const bool isNews = type == NewsItemType::News;
  return std::make_shared<INewsItem>(
      NewsItem{.pictureURL = json.GetString("image"),
               .text = json.GetString("text"),
               .type = type,
               .buttonText = framework::Locale::GetText(isNews ? "ok" : "update_now"),
               .showButton = true,
               .closeWindowOnButton = isNews});
}

}  // namespace app
