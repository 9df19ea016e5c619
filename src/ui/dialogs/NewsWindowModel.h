#pragma once

#include <functional>
#include <vector>

#include "app/features/NewsCommands.h"
#include "engine/Event.h"
#include "engine/Ref.h"

namespace ui {

// A page of the news window.
struct PeaceOfNews {
  app::NewsItem::Link newsItem;
  std::function<void()> onClicked = {};  // its button
};

struct NewsWindowInfo {
  std::vector<PeaceOfNews> items = {};  // one at least
  bool isClosingProhibited = false;
  bool showSocialItem = false;  // the news comes from the game's community
  std::function<void()> onCancel = {};
};

// The server's news as pages. Whoever shows them keeps the model, and opens the store at its event.
class NewsWindowModel : public engine::Object {
 public:
  explicit NewsWindowModel(const app::NewsInfo& newsInfo);
  const NewsWindowInfo& GetNewsWindowInfo() const { return _info; }
  engine::Event<> OnUpdateButtonPressed;

 private:
  NewsWindowInfo _info;
};

}  // namespace ui
