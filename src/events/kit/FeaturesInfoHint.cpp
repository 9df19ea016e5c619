/*
 * Keeps the pages of a sliding panel sorted by priority and decides which one is seen and which
 * picture the tab bears. Adding or removing a page marks the view as old, and OnUpdate rebuilds it
 * only when the panel isn't in progress, so pages don't change places while they are seen.
 * ForceShow waits for a turn from the hints manager with the id in _next, or closes an open panel
 * first; SwitchHint asks to be shown at once. Both ways end in Play.
 */
#include "FeaturesInfoHint.h"

#include <algorithm>

#include "framework/values/Errors.h"
#include "ui/hints/HintsManager.h"

namespace events {

using namespace engine;

REGISTER(FeaturesInfoHintArrowController)
REGISTER(FeaturesInfoHintController)

void FeaturesInfoHintArrowController::AddArrow(const Ref<SceneObject>& arrow) {
  if (!arrow) return;
  arrow->SetActive(_arrows.empty());  // the others once their page is in front
  // The former parent is kept so that RemoveArrow can put the picture back there before its page
  // is destroyed.
  _arrows.push_back({arrow, arrow->Parent()});
  arrow->SetParent(Owner(), SceneObject::Keep::Local);
}

void FeaturesInfoHintArrowController::RemoveArrow(const Ref<SceneObject>& arrow) {
  const auto taken = std::ranges::find(_arrows, arrow, &Taken::arrow);
  if (!arrow || taken == _arrows.end()) return;
  if (taken->home) arrow->SetParent(*taken->home, SceneObject::Keep::Local);
  _arrows.erase(taken);
}

void FeaturesInfoHintArrowController::EnableArrow(const Ref<SceneObject>& arrow) {
  for (const Taken& taken : _arrows)
    if (taken.arrow) taken.arrow->SetActive(taken.arrow == arrow);
  if (defaultArrow) defaultArrow->SetActive(!arrow);
}

void FeaturesInfoHintController::OnCreate() {
  BasePopup::OnCreate();
  Init();
  arrow->Init([this] { SwitchHint(); });
  UpdateView();
}

FeaturesInfoHintController::Page FeaturesInfoHintController::FindPage(const std::string& id) const {
  const auto found = std::ranges::find(_contents, id, &Content::id);
  return found == _contents.end() ? nullptr : found->page;
}

void FeaturesInfoHintController::UpdateView() {
  _isViewOld = false;
  arrow->Owner().SetActive(!_contents.empty());
  for (const Content& content : _contents) content.page->Owner().SetActive(&content == &_contents.front());
  _current = _contents.empty() ? nullptr : _contents.front().page;
  arrow->EnableArrow(_current ? _current->arrow : nullptr);
}

void FeaturesInfoHintController::OnUpdate() {
  BasePopup::OnUpdate();
  if (_isViewOld && !InProgress()) UpdateView();
}

void FeaturesInfoHintController::AddHintContent(const std::string& id, AbstractFeaturesInfoHintView& page) {
  // Hidden until UpdateView or ShowNow puts it in front.
  page.Owner().SetActive(false);
  const auto earlier = std::ranges::find(_contents, id, &Content::id);
  if (earlier != _contents.end() && earlier->isLeaving) Remove(earlier->page);
  if (FindPage(id))
    throw framework::ArgumentError("[FeaturesInfoHintController]Content with id:" + id + " already exist",
                                   id);
  _contents.push_back({id, &page});
  page.Owner().SetParent(*contentRoot, SceneObject::Keep::Local);
  page.Owner().transform.Reset();
  // Equal priorities keep the order in which they came: pages of 1, 3 and 1 stand as 3, the
  // earlier 1, the later 1.
  std::ranges::stable_sort(_contents, std::greater(),
                           [](const Content& each) { return each.page->priority; });
  arrow->AddArrow(page.arrow);
  _isViewOld = true;
}

void FeaturesInfoHintController::RemoveHintContent(const std::string& id, std::function<void()> onComplete) {
  const auto content = std::ranges::find(_contents, id, &Content::id);
  if (content == _contents.end()) return;
  content->isLeaving = true;
  const Page page = content->page;
  // This holds the page, not the id: until the panel has closed, a new page may have taken the id,
  // and that one must stay.
  const std::function<void()> remove = IfAlive(this, [this, page, onComplete = std::move(onComplete)] {
    Remove(page);
    Fire(onComplete);
  });
  if (InProgress() && page == _current)
    StopWithCallback(remove);
  else
    remove();
}

void FeaturesInfoHintController::Remove(const Page& leaving) {
  const Page page = leaving;  // the caller's may stand in the list
  if (!page) return;
  // Read before RemoveArrow takes the picture off: only one that was seen on the tab needs another
  // in its place.
  const bool wasOnTab = page->arrow && page->arrow->IsActive();
  arrow->RemoveArrow(page->arrow);
  std::erase_if(_contents, [&](const Content& content) { return content.page == page; });
  if (wasOnTab) arrow->EnableArrow(_contents.empty() ? nullptr : _contents.front().page->arrow);
  page->Owner().Destroy();
  _isViewOld = true;
}

void FeaturesInfoHintController::ForceShow(const std::string& id, bool usePriorities) {
  const Page page = FindPage(id);
  if (!page || (InProgress() && _current == page)) return;
  if (!InProgress()) {
    const Page next = FindPage(_next);
    // With priorities, a page of 2 is dropped, not queued, while one of 3 waits; a page of 3 or
    // more takes its place.
    if (usePriorities && next && page->priority < next->priority) return;
    _next = id;
    // The id is read from _next when the turn comes, so a later request replaces this one.
    return ui::HintsManager::Current().ShowHint(this,
                                                IfAlive(this, [this] { ShowNow(std::exchange(_next, "")); }));
  }
  if (usePriorities && _current && page->priority < _current->priority) return;
  StopWithCallback(IfAlive(this, [this, id] { ShowNow(id); }));
}

// Once it has closed, the most important page is in front again.
void FeaturesInfoHintController::ShowNow(const std::string& id) {
  // The page may have gone while the request waited; then the panel doesn't open.
  _current = FindPage(id);
  if (!_current) return;
  for (const Content& content : _contents) content.page->Owner().SetActive(content.page == _current);
  _isViewOld = true;
  Play();
}

void FeaturesInfoHintController::SwitchHint() {
  if (InProgress()) return Stop();
  // A page that waited for its turn is given up: the tap opens the panel at the one in front.
  _next.clear();
  ui::HintsManager::Current().ShowAtOnce(this, IfAlive(this, [this] { Play(); }));
}

// The tab stays when the panel has gone.
void FeaturesInfoHintController::OnShow(bool show) {
  transformToAnimate->SetActive(true);
  contentRoot->SetActive(show);
}

}  // namespace events
