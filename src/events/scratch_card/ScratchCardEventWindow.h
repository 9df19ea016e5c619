#pragma once

#include "ScratchCardEventCards.h"
#include "events/kit/EventWindow.h"
#include "ui/texts/BaseTimer.h"
#include "ui/widgets/Pages.h"

namespace events::scratch_card {

// Where crystals buy cards, and where the one in play is scratched. Chests lead to a box of coins.
class ScratchCardEventWindow : public EventWindow<ui::WindowType::ScratchCardEventWindow, ScratchCardEvent> {
 public:
  static void OpenWhatIsNext(std::function<void()> onClose);  // this one, or first the welcome
  static void OpenWithInfo();                                 // the rules lie on top
  void Buy(CardType type);
  void Choose(const ScratchCardScratchPlace& place);
  void ClaimScratches();
  void ClaimChests();
  void OpenBank();
  void ShowInfoView() { infoView->Reopen(); }
  bool TryClose() override;

  engine::Ref<engine::ITextView> crystalsLabel;
  engine::Ref<ui::BaseTimer> timer;
  engine::Ref<engine::SceneObject> cardsView;  // all that are for sale
  std::vector<engine::Ref<ScratchCardEventWindowCardView>> cards;
  engine::Ref<ScratchCardEventWindowActiveCardView> activeCard;
  engine::Ref<ScratchCardEventWindowRewardView> rewardView;
  engine::Ref<ui::Pages> infoView;
  engine::Ref<engine::SceneObject> closeBtn;
  engine::Ref<engine::SceneObject> crystalSource, flyingCrystal;  // the price on its way to a card
  engine::Ref<engine::AudioClip> buySound;
  float crystalFlyLength = 0.4f;  // seconds
  void OnEnable() override;
  void OnDisable() override;
  DESCRIBE(ScratchCardEventWindow, (EventWindow), crystalsLabel, timer, cardsView, cards, activeCard,
           rewardView, infoView, closeBtn, crystalSource, flyingCrystal, buySound, crystalFlyLength,
           ClaimChests, OpenBank, ShowInfoView)

 protected:
  void OnOpen() override;
  void Update(const ScratchCardEventConfig& now) override;
  void OnEventOver() override;

 private:
  engine::Task<> PointToFirstCard();
  engine::Task<> PayFor(CardType type);
  void Play(const std::string& deed, const framework::JsonObject& arguments);
  engine::Task<> Collect(engine::Ref<engine::SceneObject> button, int64_t coins, std::string deed);

  bool _hasCard = false;    // in play
  bool _hasFailed = false;  // the last thing that the player did
};

// Tells players of the event whom it is new to.
class ScratchCardEventWelcomeWindow
    : public EventWindow<ui::WindowType::ScratchCardEventWelcomeWindow, ScratchCardEvent> {
 public:
  static std::string Path() { return TheEvent().PathOf("WelcomeWindow"); }
  void OpenCards();

  engine::Ref<engine::ITextView> crystalsLabel;
  engine::Ref<ui::BaseTimer> timer;
  DESCRIBE(ScratchCardEventWelcomeWindow, (EventWindow), crystalsLabel, timer, OpenCards)

 protected:
  void Update(const ScratchCardEventConfig& now) override;
  void OnClosed() override;
};

}  // namespace events::scratch_card
