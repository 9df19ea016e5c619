#pragma once

#include "TokenViews.h"
#include "engine/motion/Animator.h"
#include "engine/sound/AudioClip.h"
#include "events/kit/EventWindow.h"

namespace sibling::canal {

// A flag for each prediction, with the coins that it brings.
class BlockPredictionView : public engine::Component {
 public:
  enum class Look { Ready, Collected, Lock };
  void Set(const FortuneTellerPrediction& prediction, Look look);
  void AnimateFlagToCollect();
  void OnPress();  // tells why it is closed

  engine::Ref<engine::ITextView> rewardCoins;
  engine::Ref<engine::Animator> animator;  // "Ready", "Collected", "Lock"; "Collect" is the way there
  engine::Ref<engine::SceneObject> hint;
  DESCRIBE(BlockPredictionView, (Component), rewardCoins, animator, hint, OnPress)

 private:
  Look _look = Look::Lock;
};

// The ticket on which a prediction is written. It stays until the player puts it away.
class PredictionTicketHint : public engine::Component {
 public:
  engine::Task<> ShowPrediction(FortuneTellerPrediction prediction);
  void HidePrediction() { _isShown = false; }

  engine::Ref<engine::ITextView> predictionText, rewardCoins;
  engine::Ref<engine::Animator> animator;  // "Show", "Hide"
  DESCRIBE(PredictionTicketHint, (Component), predictionText, rewardCoins, animator, HidePrediction)

 private:
  bool _isShown = false;
};

// The booth of Madam Bubble, a goldfish who tells fortunes for tokens.
class DwPredictionsWindow
    : public ui::WindowOf<ui::WindowType::DWPredictionsWindow, ui::Nothing, events::BaseEventWindow> {
 public:
  void BuyPrediction();

  engine::Ref<engine::SceneObject> content, loading;  // one of them is shown
  std::vector<engine::Ref<BlockPredictionView>> flagues;
  engine::Ref<BlockTokensInventory> inventory;
  engine::Ref<PredictionCostBlock> predictionCostBlock;
  engine::Ref<engine::SceneObject> allTold;  // in the place of the cost
  engine::Ref<PredictionTicketHint> predictionTicket;
  engine::Ref<engine::ITextView> timer;
  engine::Ref<engine::Animator> zoltan;  // "Idle", "Active", and "NewPredictions" for a new period
  engine::Ref<engine::AudioClip> zoltanWorking, tokensFly, ticketAppear, ticketDisappear;
  void OnUpdate() override;
  DESCRIBE(DwPredictionsWindow, (WindowOf), content, loading, flagues, inventory, predictionCostBlock,
           allTold, predictionTicket, timer, zoltan, zoltanWorking, tokensFly, ticketAppear, ticketDisappear,
           BuyPrediction)

 protected:
  void Fill(const ui::Nothing&) override;
  void OnState() override;
  void OnEventOver() override;

 private:
  void TryShowNewPredictions(bool isFirst);
  engine::Task<> Ask();
  engine::Task<> ShowFortune(std::shared_ptr<const ToldFortune> fortune);

  int64_t _lastSecondsOnTimer = -1;
};

}  // namespace sibling::canal
