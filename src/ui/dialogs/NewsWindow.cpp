/*
 * Clones a page and a dot for each news item when the window is filled, and destroys the clones
 * when it has closed. The arrows and the released scroll area both lead to ScrollToPage, which
 * sets the current page and starts a slide; dots and buttons follow when the slide ends.
 * _currentPage is an index into the opened items, so Fill refuses an empty list before anything
 * else.
 */
#include "NewsWindow.h"

#include <algorithm>
#include <cmath>

#include "engine/World.h"
#include "framework/log/Log.h"
#include "framework/texts/Locale.h"
#include "framework/values/Errors.h"

namespace ui {

using namespace engine;

static NewsWindowInfo NewsForTrial() {
  const auto page = [](std::string text) {
    return PeaceOfNews{std::make_shared<app::NewsItem>(app::NewsItem{.pictureURL = "",
                                                                     .text = std::move(text),
                                                                     .type = app::NewsItemType::News,
                                                                     .buttonText = "ok",
                                                                     .showButton = true,
                                                                     .closeWindowOnButton = true}),
                       nullptr};
  };
  return {.items = {page("The fair is open! New slot machines arrive all the time."),
                    page("Whoever comes each day gets more coins each time."), page("Good luck!")}};
}
REGISTER_WINDOW(NewsWindow, NewsWindow::Show(NewsForTrial()))
REGISTER(NewsItemSlot)

void NewsItemSlot::SetData(const app::NewsItem& data) {
  img->SetAddress(data.pictureURL);
  // An empty text leaves the clone with the text of its model; the picture is set before that.
  if (data.text.empty()) return framework::Log::Error("News message is null");
  message->SetText(data.text);
}

void NewsWindow::OnCreate() {
  _released = scrollableArea->Released.Connect([this] { OnScrollRelease(); });
}

void NewsWindow::Fill(const NewsWindowInfo& info) {
  if (info.items.empty()) throw framework::ArgumentError("There is no news", "items");
  if (socialNetIcon) socialNetIcon->SetActive(info.showSocialItem);
  _currentPage = 0;
  _lastScrollValue = 0;
  AddPages();
  // The length counts whole cells: three pages of 600 make 1800. A single page gets 0, so there is
  // nothing to scroll.
  scrollableArea->contentLength = Count() > 1 ? grid->cellWidth * float(Count()) : 0;
  scrollableArea->ScrollTo(0);
  UpdateDotsAndButtons();
}

void NewsWindow::AddPages() {
  // A clone goes under its model's parent. The models are switched off, so each clone has to be
  // switched on.
  const auto add = [this](const SceneObject& model) -> SceneObject& {
    SceneObject& added = model.Clone(*model.Parent());
    added.SetActive(true);
    _newsSlots.push_back(&added);
    return added;
  };
  itemInstance->SetActive(false);
  dotInstance->SetActive(false);
  // OnClosed destroys the dots but leaves the group as it is, so the old toggles are dropped here.
  dots->Clear();
  for (const PeaceOfNews& page : Opened().items) {
    add(*itemInstance).Get<NewsItemSlot>()->SetData(*page.newsItem);
    dots->Add(*add(*dotInstance).Get<Toggle>());
  }
  grid->Reposition();
  dots->Owner().Get<Grid>()->Reposition();
  dots->Owner().SetActive(Count() > 1);
}

void NewsWindow::UpdateDotsAndButtons() {
  const app::NewsItem& item = *Opened().items[size_t(_currentPage)].newsItem;
  dots->Select(_currentPage);
  actionButton->SetActive(item.showButton);
  actionButtonLabel->SetText(framework::Locale::CurrentCulture().ToUpper(item.buttonText));
  closeButton->SetActive(!Opened().isClosingProhibited);
  arrowLeft->SetActive(_currentPage > 0);
  arrowRight->SetActive(_currentPage < Count() - 1);
}

void NewsWindow::ScrollToPage(int page) {
  if (page < 0 || page >= Count()) return;
  _currentPage = page;
  // A page's value is its index over the count, so the last of three lies at 2/3, not at 1.
  _lastScrollValue = float(page) / float(Count());
  // A slide that still runs is stopped, so that only the latest one updates the dots and buttons.
  _slide.Stop();
  _slide = Run(Slide(_lastScrollValue));
}
Task<> NewsWindow::Slide(float value) {
  scrollableArea->ScrollTo(value, SCROLL_TIME_2_STOP);
  co_await Seconds(SCROLL_TIME_2_STOP);
  UpdateDotsAndButtons();
}

// A short pull towards the next page is enough. Halves go to the even page.
void NewsWindow::OnScrollRelease() {
  if (Count() < 2) return;
  const float value = scrollableArea->Value(), way = value - _lastScrollValue;
  const float pull = way > 0 ? 0.2f : way < 0 ? -0.2f : 0;
  // With three pages, a pull from 0 to 0.12 gives 0.36 + 0.2 = 0.56 and so page 1, where 0.36
  // alone would fall back to 0. At 0.95 the sum is 3.05, and the minimum turns page 3 into 2.
  const int page = int(std::nearbyint(value * float(Count()) + pull));
  ScrollToPage(std::min(page, Count() - 1));
}

void NewsWindow::Cancel() {
  GetWorld().Guard([&] { Fire(Opened().onCancel); });
  Close();
}

bool NewsWindow::TryClose() {
  if (Opened().isClosingProhibited) return false;
  Cancel();
  return true;
}

void NewsWindow::GoToUpdate() {
  // A copy, so that the item and its callback outlive Close, which comes before the callback is
  // fired.
  const PeaceOfNews page = Opened().items[size_t(_currentPage)];
  if (page.newsItem->closeWindowOnButton) Close();
  Fire(page.onClicked);
}

void NewsWindow::OnClosed() {
  for (const auto& slot : _newsSlots)
    if (slot) slot->Destroy();
  _newsSlots.clear();
}

}  // namespace ui
