/*
 * Keeps one page index, from which ShowPage sets the pages, their toggles and the two buttons; the
 * index is clamped, so Next on the last of 3 pages stays at 2.
 */
#include "Pages.h"

#include <algorithm>

namespace ui {

REGISTER(Pages)

void Pages::Open() {
  _page = 0;
  Reopen();
}

void Pages::Reopen() {
  ShowPage(_page);
  Owner().SetActive(true);
}

void Pages::ShowPage(int page) {
  _page = std::clamp(page, 0, int(pages.size()) - 1);
  for (int i = 0; i < int(pages.size()); ++i) {
    pages[size_t(i)]->SetActive(i == _page);
    toggles[size_t(i)]->SetOn(i == _page);
  }
  prevButton->SetActive(_page > 0);
  nextButton->SetActive(_page + 1 < int(pages.size()));
}

}  // namespace ui
