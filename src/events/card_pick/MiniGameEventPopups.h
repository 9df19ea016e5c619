#pragma once

#include "MiniGameEvent.h"
#include "engine/sound/AudioClip.h"
#include "events/kit/EventWindow.h"
#include "ui/StackedParts.h"
#include "ui/rewards/RewardsRow.h"

namespace events::card_pick {

// Rewards in rows of three, on a board that is as high as they need.
class MiniGameEventRewardsLayout : public engine::Component {
 public:
  void Show(const ui::Rewards& rewards);

  std::vector<engine::Ref<ui::RewardsRow>> layouts;
  engine::Ref<ui::StackedParts> parts;
  DESCRIBE(MiniGameEventRewardsLayout, (Component), layouts, parts)
};

// Hands over what a game has brought.
class MiniGameEventRewardsPopup : public BaseEventWindow {
 public:
  void Take();
  bool TryClose() override;

  engine::Ref<MiniGameEventRewardsLayout> rewards;
  engine::Ref<engine::SceneObject> rewardSource;  // from which they fly
  engine::Ref<engine::AudioClip> appearSound;
  DESCRIBE(MiniGameEventRewardsPopup, (BaseEventWindow), rewards, rewardSource, appearSound, Take)

 protected:
  void Offer(const ui::GivenRewards& given);
  void OnState() override {}

 private:
  std::function<void()> _take;
};

class MiniGameEventWinWindow : public ui::WindowOf<ui::WindowType::MiniGameEventWinWindow, ui::GivenRewards,
                                                   MiniGameEventRewardsPopup> {
 public:
  static std::string Path() { return TheEvent().PathOf("WinWindow"); }
  DESCRIBE(MiniGameEventWinWindow, (WindowOf))

 protected:
  void Fill(const ui::GivenRewards& given) override;
};

// The event is over, and this was left.
class MiniGameEventEndedWindow : public ui::WindowOf<ui::WindowType::MiniGameEventEndedWindow,
                                                     ui::GivenRewards, MiniGameEventRewardsPopup> {
 public:
  static std::string Path() { return TheEvent().PathOf("EndedWindow"); }
  DESCRIBE(MiniGameEventEndedWindow, (WindowOf))

 protected:
  void Fill(const ui::GivenRewards& given) override { Offer(given); }
};

// The end was found. The player buys a continuation, or loses what the game has brought.
class MiniGameEventLoseWindow : public EventWindow<ui::WindowType::MiniGameEventLoseWindow, MiniGameEvent> {
 public:
  static std::string Path() { return TheEvent().PathOf("LoseWindow"); }
  void Purchase() { Run(BuyOnly(Now().continueProductId, "MiniGameEventWindowView", "MiniGameEventWindow")); }
  void GiveUp() { Run(Lose()); }
  // Only its buttons lead out, unless the server is in trouble.
  bool TryClose() override { return !HasFailed() || EventWindow::TryClose(); }

  engine::Ref<engine::ITextView> priceLabel;
  engine::Ref<MiniGameEventRewardsLayout> rewards;
  engine::Ref<engine::AudioClip> disappearSound;
  float disappearAnimDuration = 0.4f;  // seconds
  DESCRIBE(MiniGameEventLoseWindow, (EventWindow), priceLabel, rewards, disappearSound, disappearAnimDuration,
           Purchase, GiveUp)

 protected:
  void OnOpen() override;
  void Update(const MiniGameEventConfig& now) override;
  void OnPrices() override { Update(Now()); }

 private:
  engine::Task<> Lose();

  bool _isLost = false;    // as the last state told
  bool _isLosing = false;  // what the game has brought goes
};

// Asks before something that can't be taken back:
//
//   if (co_await MiniGameEventConfirmLoseWindow::Ask()) ...
template <ui::WindowType type>
class MiniGameEventQuestion : public ui::WindowOf<type, std::shared_ptr<bool>, BaseEventWindow> {
 public:
  static engine::Task<bool> Ask() {
    const auto isConfirmed = std::make_shared<bool>(false);
    co_await MiniGameEventQuestion::ShowAsync(isConfirmed);
    co_return *isConfirmed;
  }
  void Confirm() {
    *this->Opened() = true;
    this->Close();
  }
  using Window = ui::WindowOf<type, std::shared_ptr<bool>, BaseEventWindow>;
  DESCRIBE(MiniGameEventQuestion, (Window), Confirm)

 protected:
  void Fill(const std::shared_ptr<bool>&) override { this->Follow(TheEvent()); }
  void OnState() override {}
};

// Whether to lose everything.
class MiniGameEventConfirmLoseWindow
    : public MiniGameEventQuestion<ui::WindowType::MiniGameEventConfirmLoseWindow> {
 public:
  static std::string Path() { return TheEvent().PathOf("ConfirmLoseWindow"); }
  DESCRIBE(MiniGameEventConfirmLoseWindow, (MiniGameEventQuestion))
};

// Whether to stop here, and to miss what the next levels hold.
class MiniGameEventEndConfirmWindow
    : public MiniGameEventQuestion<ui::WindowType::MiniGameEventEndConfirmWindow> {
 public:
  static std::string Path() { return TheEvent().PathOf("EndConfirmWindow"); }

  engine::Ref<engine::ITextView> nLevelsToGoldLabel;
  DESCRIBE(MiniGameEventEndConfirmWindow, (MiniGameEventQuestion), nLevelsToGoldLabel)

 protected:
  void Fill(const std::shared_ptr<bool>& answer) override;
};

}  // namespace events::card_pick
