#pragma once

#include "OneVSOneWindows.h"
#include "engine/picture/SpriteRenderer.h"
#include "slot_machine/machine/SlotMachineDriver.h"

namespace events::duel {

// One face or one name on the reels that look for an opponent.
class OneVSOneSearchItem : public engine::Component {
 public:
  void ShowAnybody();
  void ShowOpponent(const OneVSOnePlayer& opponent);

  engine::Ref<ui::WebPicture> avatar;
  engine::Ref<engine::SpriteRenderer> fake;  // somebody's face
  std::vector<engine::Ref<engine::Sprite>> faces;
  engine::Ref<engine::ITextView> nameLabel;
  DESCRIBE(OneVSOneSearchItem, (Component), avatar, fake, faces, nameLabel)
};

// A reel that turns until it stops at the opponent whom the server has found. Its items stand one above the
// other and come again and again.
class OneVSOneSearchReel : public engine::Component {
 public:
  void Spin();
  // At somebody else when there is no opponent.
  engine::Tween Stop(const OneVSOnePlayer* opponent);

  std::vector<engine::Ref<OneVSOneSearchItem>> items;  // three
  float itemHeight = 1, speed = 7;                     // items in a second
  void OnUpdate() override;
  DESCRIBE(OneVSOneSearchReel, (Component), items, itemHeight, speed)

 private:
  void TurnTo(float position);
  OneVSOneSearchItem& ItemAt(int number) const { return *items[size_t(number) % items.size()]; }

  bool _isSpinning = false;
  float _position = 0;  // which item is in the middle
  int _highest = 0;
};

// A board over a slot's reels, which the back key closes, too.
class OneVSOneBoard : public engine::Component {
 public:
  virtual void Cancel() = 0;
  void OnEnable() override;
  void OnDisable() override { _backKey.Drop(); }
  DESCRIBE(OneVSOneBoard, (Component), Cancel)

 private:
  engine::Connection _backKey;
};

// Looks for an opponent, and begins the duel.
class OneVSOneChooseMatchingWindow : public OneVSOneBoard {
 public:
  // Until a duel has begun in the slot, or the player has thought better of it.
  engine::Task<> Search(std::string slotName);
  void TryAgain() { _wantsToTryAgain = true; }
  void Cancel() override { _isCancelled |= closeButton->IsActive(); }

  float minSearchTime = 3, maxSearchTime = 8, waitAfterOponentFound = 2;  // seconds
  engine::Ref<engine::ITextView> rewardLabel;
  engine::Ref<OneVSOnePlayerView> userView;
  engine::Ref<OneVSOneSearchReel> faces, names;
  engine::Ref<ui::WebPicture> chacheOpponentAvatar;  // loads it before the reel stops there
  engine::Ref<engine::SceneObject> searching, found, failed, closeButton, loading;
  DESCRIBE(OneVSOneChooseMatchingWindow, (OneVSOneBoard), minSearchTime, maxSearchTime, waitAfterOponentFound,
           rewardLabel, userView, faces, names, chacheOpponentAvatar, searching, found, failed, closeButton,
           loading, TryAgain)

 private:
  enum class Stage { Searching, Found, Starting, Failed };
  void Show(Stage stage);
  engine::Task<bool> FindAndStart(std::string slotName);

  bool _isCancelled = false, _wantsToTryAgain = false;
};

}  // namespace events::duel
