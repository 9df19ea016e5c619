#pragma once

#include "GatchaWindowViews.h"
#include "events/kit/EventWindow.h"

namespace events::gatcha {

// The toymaker's bench. What comes of a purchase happens by itself, one thing after the other: the wheel
// turns, a toy gets its part, and who has all parts of one, or all toys, takes what it brings.
class GatchaWindow : public EventWindow<ui::WindowType::GatchaWindow, GatchaEvent> {
 public:
  void BuyItem(const std::string& productId);
  bool TryClose() override;

  engine::Ref<ui::BaseTimer> timer;
  std::vector<engine::Ref<GatchaWindowBuyView>> offers;
  std::vector<engine::Ref<GatchaWindowPuzzleView>> puzzles;
  engine::Ref<GatchaWindowChestView> chest;
  engine::Ref<GatchaWindowWheel> wheel;
  engine::Ref<GatchaWindowPuzzleCompleteView> complete;
  engine::Ref<engine::SceneObject> paymentsDescription, titleController;  // until the end, and then
  DESCRIBE(GatchaWindow, (EventWindow), timer, offers, puzzles, chest, wheel, complete, paymentsDescription,
           titleController)

 protected:
  void OnOpen() override;
  void Update(const GatchaConfig& now) override;
  void OnPrices() override;

 private:
  using State = GatchaEvent::State;

  void ShowData(const GatchaConfig& now);
  engine::Task<> Play();
  engine::Task<> PlayAll();
  engine::Task<bool> PlayNext(State now);
  engine::Task<bool> MakeSpin(State now);
  engine::Task<bool> Claim(size_t picture, std::string title, int64_t coins, int puzzleId);

  bool _isFresh = true;     // nothing has been shown yet
  bool _isPlaying = false;  // the player is seeing what has come
};

}  // namespace events::gatcha
