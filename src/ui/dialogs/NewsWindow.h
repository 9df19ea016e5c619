/*
 * Keeps the news that the window was opened with as a row of cloned pages and a matching row of
 * dots. Arrows, dragging and the action button all work on _currentPage, so they need the window
 * to be filled first. ScrollToPage ignores an index out of range, which is why the arrows' methods
 * needn't check for the ends.
 */
#pragma once

#include "NewsWindowModel.h"
#include "engine/picture/TextMesh.h"
#include "engine/touch/Grid.h"
#include "engine/touch/ScrollArea.h"
#include "engine/touch/ToggleGroup.h"
#include "ui/WebPicture.h"
#include "ui/windows/WindowOf.h"

namespace ui {

// What a page shows.
class NewsItemSlot : public engine::Component {
 public:
  void SetData(const app::NewsItem& data);

  engine::Ref<WebPicture> img;
  engine::Ref<engine::TextMesh> message;
  DESCRIBE(NewsItemSlot, (Component), img, message)
};

// Pages of news, one beside the other.
class NewsWindow : public WindowOf<WindowType::News, NewsWindowInfo> {
 public:
  // In seconds. The scroll takes this long, and Slide waits as long before it updates the dots and
  // buttons.
  static constexpr double SCROLL_TIME_2_STOP = 0.25;

  void Cancel();
  void GoToUpdate();
  void ScrollLeft() { ScrollToPage(_currentPage - 1); }
  void ScrollRight() { ScrollToPage(_currentPage + 1); }
  bool TryClose() override;

  engine::Ref<engine::SceneObject> itemInstance;  // the model of a page
  engine::Ref<engine::Grid> grid;                 // the pages' place
  engine::Ref<engine::ScrollArea> scrollableArea;
  engine::Ref<engine::SceneObject> dotInstance;  // the model of a dot
  engine::Ref<engine::ToggleGroup> dots;
  engine::Ref<engine::SceneObject> actionButton;
  engine::Ref<engine::TextMesh> actionButtonLabel;
  // The social icon may be none; the others in this line have to be set.
  engine::Ref<engine::SceneObject> closeButton, socialNetIcon, arrowLeft, arrowRight;
  void OnCreate() override;
  DESCRIBE(NewsWindow, (WindowOf), itemInstance, grid, scrollableArea, dotInstance, dots, actionButton,
           actionButtonLabel, closeButton, socialNetIcon, arrowLeft, arrowRight, Cancel, GoToUpdate,
           ScrollLeft, ScrollRight)

 protected:
  void Fill(const NewsWindowInfo& info) override;
  void OnClosed() override;

 private:
  int Count() const { return int(Opened().items.size()); }
  void AddPages();
  void UpdateDotsAndButtons();
  void OnScrollRelease();
  void ScrollToPage(int page);
  engine::Task<> Slide(float value);

  std::vector<engine::Ref<engine::SceneObject>> _newsSlots;  // pages and their dots
  int _currentPage = 0;
  // Where the current page begins, as a share of the scroll length: 1/3 for the second of three. A
  // release is compared with it to tell the direction of the pull.
  float _lastScrollValue = 0;
  engine::TaskHandle _slide;
  engine::Connection _released;
};

}  // namespace ui
