#pragma once

#include "PigBonusLook.h"
#include "engine/motion/Animator.h"
#include "engine/picture/TextMesh.h"
#include "ui/texts/BaseTimer.h"
#include "ui/windows/WindowOf.h"

namespace commerce {

// What the window of the piggy bank shows; each of the pig's looks has one.
class PigBonusWindowContent : public engine::Component {
 public:
  void ShowData(const IPigBonusConfigResult& config);
  int64_t GetReward() const { return _reward; }  // for who breaks the pig

  void OpenPig() { engine::Fire(openPig); }
  void Close() { engine::Fire(close); }
  std::function<void()> openPig, close;

  engine::Ref<engine::TextMesh> moneyLabel, aditionalMoneyLabel;  // in the pig; with the sale
  engine::Ref<engine::SceneObject> buyBtn;
  engine::Ref<engine::TextMesh> priceLabel;
  engine::Ref<engine::SceneObject> dolarSign;  // shows what the pig is worth, where it costs less
  engine::Ref<engine::TextMesh> dolarSignLabel, hintLabel;
  engine::Ref<engine::SceneObject> lockObject;     // takes the touches from the tap on the price on
  engine::Ref<engine::SceneObject> loadingObject;  // while the player pays
  engine::Ref<engine::Animator> pigAnimator;       // "hit" breaks the pig
  float breakAnimationLength = 0.67f;              // seconds
  engine::Ref<ui::BaseTimer> timer;                // of the sale
  DESCRIBE(PigBonusWindowContent, (Component), moneyLabel, aditionalMoneyLabel, buyBtn, priceLabel, dolarSign,
           dolarSignLabel, hintLabel, lockObject, loadingObject, pigAnimator, breakAnimationLength, timer,
           OpenPig, Close)

 private:
  int64_t _reward = 0;
};

// Sells what is in the piggy bank, which the player sees break.
class PigBonusWindow : public ui::WindowOf<ui::WindowType::PigBonusWindow> {
 public:
  engine::Ref<engine::SceneObject> loading, place;  // of the content
  void OnCreate() override { _look.emplace(*place, PigBonusLook::Piece::WindowContent); }
  DESCRIBE(PigBonusWindow, (WindowOf), loading, place)

 protected:
  void Fill(const ui::Nothing&) override;
  void OnClosed() override;

 private:
  void Update();
  void ShowContent(PigBonusWindowContent& content);
  engine::Task<bool> IsStillThere(std::string product, int64_t coins);
  engine::Task<> Break();

  std::optional<PigBonusLook> _look;
  engine::Ref<PigBonusWindowContent> _content;
  bool _isBreaking = false;       // the player pays for it, or sees it break
  std::function<void()> _arrive;  // shows the coins in the balance
  engine::Connections _changes;
};

}  // namespace commerce
