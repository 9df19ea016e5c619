/*
 * Declares the album window and the two views that it fills: a card's place on the page, and the
 * large view of one card. The window hands card data down to both, and a tap comes back up through
 * the callback that it sets on each place. All that is drawn comes from the presenter's state,
 * while the window itself keeps just the page number, whether a claim is running, and its
 * connection to state changes.
 */
#pragma once

#include "CollectionUnpackView.h"
#include "engine/motion/ClipPlayer.h"
#include "ui/rewards/RewardsRow.h"
#include "ui/widgets/AlignObjects.h"
#include "ui/widgets/ScrollDots.h"
#include "ui/windows/WindowOf.h"

namespace events::collections {

// A card's place on its page.
class CollectionCardView : public engine::Component {
 public:
  void ShowData(const CollectionCard& card, bool isNew);
  void ShowInfo() { engine::Fire(onShowInfo); }
  // Set again each time the page is drawn, so that a reused place opens the card it shows now.
  std::function<void()> onShowInfo;

  // The first two exclude each other: one stands for a missing card, the other holds the picture
  // of a collected one.
  engine::Ref<engine::SceneObject> closedRoot, photo, newMarker;
  engine::Ref<engine::SpriteRenderer> cardIcon;
  engine::Ref<engine::ITextView> nameLabel;
  engine::Ref<engine::ClipPlayer> arrival;  // of a new one
  DESCRIBE(CollectionCardView, (Component), closedRoot, photo, newMarker, cardIcon, nameLabel, arrival,
           ShowInfo)
};

// A card from near, with its story.
class CollectionCardInfoView : public engine::Component {
 public:
  void ShowInfo(const CollectionCard& card);
  void Close() { Owner().SetActive(false); }

  // The first two hold the two lines of the name. The second is empty when the name has no bar in
  // it.
  engine::Ref<engine::ITextView> nameLabel, name2Label, descriptionLabel, yearLabel;
  engine::Ref<engine::SpriteRenderer> icon;  // grey as long as the player hasn't got it
  DESCRIBE(CollectionCardInfoView, (Component), nameLabel, name2Label, descriptionLabel, yearLabel, icon,
           Close)
};

// The album: a page for each collection, with its cards and what they bring once they are complete.
class CollectionsWindow : public ui::WindowOf<ui::WindowType::CollectionsWindow> {
 public:
  static std::string Path() { return "collections:CollectionsWindow"; }

  // May ask for page -1 or one past the last; TurnTo ignores both.
  void MoveLeft() { TurnTo(_page - 1); }
  void MoveRight() { TurnTo(_page + 1); }
  void OpenUnpack();
  void ClaimReward() { Run(Claim()); }
  bool TryClose() override;

  engine::Ref<engine::SceneObject> moveLeftBtn, moveRightBtn;
  engine::Ref<ui::ScrollDots> dots;
  engine::Ref<engine::AudioClip> swipeSound;
  engine::Ref<engine::ITextView> titleLabel, descriptionLabel, progressLabel;
  engine::Ref<engine::SpriteRenderer> titleIcon;
  engine::Ref<engine::SceneObject> cards;
  engine::Ref<CollectionCardView> cardView;  // a model
  engine::Ref<ui::RewardsRow> rewardView;
  engine::Ref<engine::SceneObject> claimView, claimedView;
  engine::Ref<engine::SceneObject> packsButton;
  engine::Ref<ui::AlignObjects> buttons;  // that are there
  engine::Ref<engine::ITextView> packsLabel;
  engine::Ref<CollectionCardInfoView> cardInfo;
  engine::Ref<CollectionUnpackView> unpackView;
  DESCRIBE(CollectionsWindow, (WindowOf), moveLeftBtn, moveRightBtn, dots, swipeSound, titleLabel,
           descriptionLabel, progressLabel, titleIcon, cards, cardView, rewardView, claimView, claimedView,
           packsButton, buttons, packsLabel, cardInfo, unpackView, MoveLeft, MoveRight, OpenUnpack,
           ClaimReward)

 protected:
  void Fill(const ui::Nothing&) override;
  void OnClosed() override;

 private:
  // Needs a state to be there, which Fill makes sure of by closing the window without one. The
  // reference leads into the presenter's state, so fetch it again after waiting instead of keeping
  // it.
  const CollectionConfiguration& Now() const { return *CollectionsPresenter::Current().GetState(); }
  // Answers changes of state and may decide to draw nothing, while ShowPage draws in any case.
  void Update();
  void ShowPage();
  void TurnTo(int page);
  void TurnToMostInteresting();
  engine::Task<> Claim();

  // Counted from 0. It isn't reset when the window opens, so the player comes back to the same
  // page unless a prize or a new card leads elsewhere.
  int _page = 0;
  // True from the press until the answer is there. Meanwhile it blocks a second claim and the
  // redrawing by Update.
  bool _isClaiming = false;
  // Made in Fill and emptied in OnClosed, so it lives as long as the window is shown.
  engine::Connection _change;
};

}  // namespace events::collections
