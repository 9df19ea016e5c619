#pragma once

#include "CashbackPresenter.h"
#include "engine/sound/AudioClip.h"
#include "events/kit/EventWindow.h"
#include "ui/dialogs/ThanksWindow.h"
#include "ui/widgets/Pages.h"

namespace events::cashback {

// How it works.
class CashbackInfoWindow : public ui::WindowOf<ui::WindowType::CashbackInfoWindow> {
 public:
  static std::string Path() { return "cashback:InfoWindow"; }
  static void Open();  // over the shop, from which it is opened

  engine::Ref<ui::Pages> pages;
  DESCRIBE(CashbackInfoWindow, (WindowOf), pages)

 protected:
  void Fill(const ui::Nothing&) override { pages->Reopen(); }
};

struct CashbackStamp {
  int stampsCount = 0;  // with the new one
};

// Puts a new stamp on the card, and closes by itself. A tap is enough, too, but not the back key.
class CashbackStampWindow : public ui::WindowOf<ui::WindowType::CashbackStampWindow, CashbackStamp> {
 public:
  static std::string Path() { return "cashback:StampWindow"; }
  bool TryClose() override { return true; }

  engine::Ref<engine::Animator> animator;  // with a trigger "Stamp_1" for each
  float animationTime = 4;                 // seconds
  engine::Ref<engine::AudioClip> stampSound;
  DESCRIBE(CashbackStampWindow, (WindowOf), animator, animationTime, stampSound)

 protected:
  void Fill(const CashbackStamp& stamp) override { Run(ShowStamp(stamp.stampsCount)); }

 private:
  engine::Task<> ShowStamp(int number);
};

// Hands over the coins that were put aside.
class CashbackRewardWindow : public EventWindow<ui::WindowType::CashbackRewardWindow, CashbackPresenter> {
 public:
  static std::string Path() { return "cashback:RewardWindow"; }
  void Collect() { Run(Claim()); }
  bool TryClose() override;

  engine::Ref<engine::ITextView> rewardLabel;
  engine::Ref<engine::SceneObject> collectButton;  // from which they fly
  DESCRIBE(CashbackRewardWindow, (EventWindow), rewardLabel, collectButton, Collect)

 protected:
  void Update(const CashbackConfig& now) override;

 private:
  engine::Task<> Claim();

  bool _canCollect = false;
};

// Shows with a purchase that it has brought a stamp.
class ThanksWindowCashbackIconsProvider : public ui::ThanksWindowDonateAdditionalIconsProvider {
 public:
  engine::Task<engine::Ref<engine::SceneObject>> AddIcon(std::shared_ptr<const app::BankCard> card,
                                                         engine::Ref<engine::SceneObject> row) override;
  DESCRIBE(ThanksWindowCashbackIconsProvider, (ThanksWindowDonateAdditionalIconsProvider))
};

}  // namespace events::cashback
