#pragma once

#include <map>
#include <vector>

#include "ui/popups/BasePopup.h"

namespace events {

// A page of the panel that events share in a slot.
class AbstractFeaturesInfoHintView : public engine::Component {
 public:
  int priority = 1;                        // the highest one is in front
  engine::Ref<engine::SceneObject> arrow;  // the page's own picture for the panel's tab; none is possible
  DESCRIBE(AbstractFeaturesInfoHintView, (Component), priority, arrow)
};

// The panel's tab, by which the player opens and closes it.
class FeaturesInfoHintArrowController : public engine::Component {
 public:
  void Init(std::function<void()> switchHint) { _switchHint = std::move(switchHint); }
  // The pages' pictures. None is ignored.
  void AddArrow(const engine::Ref<engine::SceneObject>& arrow);
  void RemoveArrow(const engine::Ref<engine::SceneObject>& arrow);
  void EnableArrow(const engine::Ref<engine::SceneObject>& arrow);  // none shows the tab's own
  void CallSwitchHint() { engine::Fire(_switchHint); }

  engine::Ref<engine::SceneObject> defaultArrow;
  DESCRIBE(FeaturesInfoHintArrowController, (Component), defaultArrow, CallSwitchHint)

 private:
  struct Taken {
    engine::Ref<engine::SceneObject> arrow, home;
  };
  std::function<void()> _switchHint;
  std::vector<Taken> _arrows;
};

// Tells in a slot how the events stand: each has a page, and one of them is in front. The panel slides in
// when there is news, or when the player taps its tab; that stays, as long as there is a page.
class FeaturesInfoHintController : public ui::BasePopup {
 public:
  using Page = engine::Ref<AbstractFeaturesInfoHintView>;

  // The panel owns its pages. An error where the id is taken, unless by a page that is leaving.
  void AddHintContent(const std::string& id, AbstractFeaturesInfoHintView& page);
  // A page that is seen slides out first. Calls back unless there is no such page.
  void RemoveHintContent(const std::string& id, std::function<void()> onComplete = nullptr);
  // Opens the panel at a page when its turn comes. With priorities one that is more important stays.
  void ForceShow(const std::string& id, bool usePriorities = false);
  void SwitchHint();
  Page FindPage(const std::string& id) const;

  engine::Ref<FeaturesInfoHintArrowController> arrow;
  engine::Ref<engine::SceneObject> contentRoot;
  void OnCreate() override;
  void OnUpdate() override;
  DESCRIBE(FeaturesInfoHintController, (BasePopup), arrow, contentRoot, SwitchHint)

 protected:
  void OnShow(bool show) override;

 private:
  struct Content {
    std::string id;
    Page page;
    bool isLeaving = false;
  };
  void UpdateView();
  void Remove(const Page& page);
  void ShowNow(const std::string& id);

  std::vector<Content> _contents;  // the most important first
  Page _current;
  std::string _next;  // the id of the page that waits for the panel's turn
  bool _isViewOld = false;
};

}  // namespace events
