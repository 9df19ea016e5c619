/*
 * Declares the windows that announce, explain and conclude a duel, and the player view that shows
 * one side of it. The start window follows the event's state, while the result window works from
 * the OneVsOneResult it was opened with and ignores later states. Its buttons and its closing
 * share one task, so a result is being taken only once at a time.
 */
#pragma once

#include "OneVsOnePresenter.h"
#include "engine/motion/Animator.h"
#include "events/kit/EventView.h"
#include "events/kit/EventWindow.h"
#include "ui/WebPicture.h"
#include "ui/texts/BaseTimer.h"
#include "ui/widgets/Pages.h"

namespace events::duel {

// One side of a duel, wherever it is shown.
class OneVSOnePlayerView : public engine::Component {
 public:
  // The caller decides who is ahead; the view doesn't compare scores.
  void Show(const OneVSOnePlayer& player, bool isAhead);

  engine::Ref<ui::WebPicture> avatar;
  engine::Ref<engine::ITextView> name, score;  // no score is possible
  // May be unset, like the score; Show checks both, but not the avatar or the name.
  engine::Ref<engine::SceneObject> winnerSign;
  DESCRIBE(OneVSOnePlayerView, (Component), avatar, name, score, winnerSign)
};

// Announces the event.
class OneVSOneStartWindow : public EventWindow<ui::WindowType::OneVSOneStartWindow, OneVsOnePresenter> {
 public:
  void OpenTutorial();

  engine::Ref<ui::BaseTimer> timer;
  DESCRIBE(OneVSOneStartWindow, (EventWindow), timer, OpenTutorial)

 protected:
  void Update(const OneVSOneConfig& now) override;
};

// What the result window is opened with. In the lobby it offers no replay, and onRematch is called
// only after the server has taken the result.
struct OneVsOneResult {
  OneVSOneTourney tourney;
  bool isLobby = false;
  std::function<void()> onRematch = {};
};

// Who has won a duel. Closing it takes the result, whichever way.
class OneVsOneResultWindow
    : public ui::WindowOf<ui::WindowType::OneVsOneResultWindow, OneVsOneResult, BaseEventWindow> {
 public:
  static std::string Path() { return "events/onevsone:OneVsOneResultWindow"; }

  void TryCollect();
  void Rematch();
  bool TryClose() override;

  engine::Ref<engine::Animator> animator;
  engine::Ref<OneVSOnePlayerView> userView, oponentView;
  engine::Ref<engine::ITextView> rewardLabel;
  engine::Ref<engine::SceneObject> claimButton, closeButton, replayButton, winRoot, loseRoot;
  DESCRIBE(OneVsOneResultWindow, (WindowOf), animator, userView, oponentView, rewardLabel, claimButton,
           closeButton, replayButton, winRoot, loseRoot, TryCollect, Rematch)

 protected:
  void Fill(const OneVsOneResult& result) override;
  void OnState() override {}  // the scores are final

 private:
  engine::Task<> Collect(bool wantsRematch);

  // While this runs, TryCollect and Rematch do nothing, so the first of them decides whether a
  // rematch follows.
  engine::TaskHandle _collecting;
};

// Explains the duel, page by page.
class OneVsOneTutorialWindow : public ui::WindowOf<ui::WindowType::OneVsOneTutorialWindow> {
 public:
  static std::string Path() { return "events/onevsone:OneVsOneTutorialWindow"; }

  engine::Ref<ui::Pages> pages;
  DESCRIBE(OneVsOneTutorialWindow, (WindowOf), pages)

 protected:
  void Fill(const ui::Nothing&) override { pages->Open(); }
};

}  // namespace events::duel
