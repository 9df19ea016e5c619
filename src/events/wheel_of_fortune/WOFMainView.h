#pragma once

#include "WOFPresenter.h"
#include "engine/motion/Animator.h"
#include "engine/picture/ITextView.h"
#include "engine/picture/SpriteRenderer.h"
#include "ui/widgets/WheelRotation.h"

namespace events::wheel_of_fortune {

// A cabin of the wheel, with coins in it. Its animator knows "Lit", "Dark" and "Open".
class WOFSector : public engine::Component {
 public:
  void UpdateData(int64_t coins);          // counts up to them where it has shown others
  void Lock() { animator->Play("Dark"); }  // it hasn't won
  void Unlock() { animator->Play("Lit"); }
  void Open() { animator->Play("Open"); }

  engine::Ref<engine::ITextView> mainLabel;
  engine::Ref<engine::Animator> animator;
  engine::Ref<engine::SpriteRenderer> roof;
  DESCRIBE(WOFSector, (Component), mainLabel, animator, roof)

 private:
  std::optional<int64_t> _coins;
};

// One of the arms that point to a cabin, and what tells of it beside the wheel. All but the main one must be
// unlocked.
class WOFWinSector : public engine::Component {
 public:
  void UpdateView(bool isLocked, bool canUnlock = true);  // it isn't there where the player can't unlock it
  void PlayWinAnimation();

  std::vector<engine::Ref<engine::SceneObject>> lockedView, unlockedView;
  engine::Ref<engine::SceneObject> winAnimationObj;
  float winAnimLength = 1.5f;  // seconds
  DESCRIBE(WOFWinSector, (Component), lockedView, unlockedView, winAnimationObj, winAnimLength)

 private:
  engine::Task<> ShowWin();

  bool _isLocked = false;
};

// The wheel itself. It turns from the tap on until the server has told where it stops. The cabins hang down
// and sway; those that haven't won switch off their lights, one by one.
class WOFMainView : public engine::Component {
 public:
  struct Cabin {
    int64_t coins = 0;
    int color = 0;  // the place of its roof's among all
  };
  void Show(const std::vector<Cabin>& cabins, const std::vector<int>& activeSectors);
  void UpdateData(const app::IWOFConfiguration& config);
  void StartSpin();
  engine::Task<> StopSpin();  // anywhere
  bool IsTurning() const { return wheelRotator->IsTurning(); }
  // A result that doesn't fit the wheel is an error.
  engine::Task<> SetWinSectors(std::shared_ptr<IWOFMakeSpinResult> result);

  engine::Ref<ui::WheelRotation> wheelRotator;
  engine::Ref<engine::SceneObject> sectorPrefab;  // of a cabin
  float radius = 3;                               // at which they hang
  bool areCabinsFixed = false;                    // they turn with the wheel and don't hang down
  std::vector<engine::Color> roofs;               // their colours
  engine::Ref<WOFWinSector> defaultSector, coinsSector, friendsSector;
  engine::Ref<engine::AudioClip> lightSound, openSound;
  void OnLateUpdate() override;
  DESCRIBE(WOFMainView, (Component), wheelRotator, sectorPrefab, radius, areCabinsFixed, roofs, defaultSector,
           coinsSector, friendsSector, lightSound, openSound)

 private:
  void MakeSectors(size_t count);
  void ShowArms(const std::vector<int>& activeSectors);
  engine::Task<> TurnOffLosers(std::vector<int> winners, int first);

  std::vector<engine::Ref<WOFSector>> _sectors;
  float _lastAngle = 0, _sway = 0, _swaySpeed = 0;  // degrees
};

}  // namespace events::wheel_of_fortune
