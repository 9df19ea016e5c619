#pragma once

#include "HintView.h"
#include "engine/picture/SpriteRenderer.h"

namespace ui {

// How far the next level is, and what it brings.
class LevelHint : public HintView {
 public:
  std::string key, gainKey;
  std::string receiveLevelKey;                      // the next spin brings it
  engine::Ref<engine::TextMesh> receiveLevelLabel;  // shown alone then
  engine::Ref<engine::TextMesh> gainLabel;
  engine::Ref<engine::TextMesh> packsLabel, wofUpgradesLabel;  // each may be missing
  engine::Ref<engine::SpriteRenderer> card;  // as wide as the texts; gifts stand to their right
  float giftWidth = 0.85f;

  using HintView::Init;
  void Init(Presenter presenter) override;
  DESCRIBE(LevelHint, (HintView), key, gainKey, receiveLevelKey, receiveLevelLabel, gainLabel, packsLabel,
           wofUpgradesLabel, card, giftWidth)

 protected:
  bool CanShow() const override;
  void ShowMessage() override;

 private:
  void PlaceGifts();

  float _textWidth = 0;
};

}  // namespace ui
