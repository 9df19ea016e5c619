#pragma once

#include "HintView.h"

namespace ui {

// How far the next level is, and what it brings.
class LevelHint : public HintView {
 public:
  std::string key;
  std::string receiveLevelKey;                      // the next spin brings it
  engine::Ref<engine::TextMesh> receiveLevelLabel;  // shown alone then
  engine::Ref<engine::TextMesh> expLabel;
  engine::Ref<engine::TextMesh> betLabel;
  engine::Ref<engine::TextMesh> moneyLabel, packsLabel, wofUpgradesLabel;  // each may be missing

  using HintView::Init;
  void Init(Presenter presenter) override;
  DESCRIBE(LevelHint, (HintView), key, receiveLevelKey, receiveLevelLabel, expLabel, betLabel, moneyLabel,
           packsLabel, wofUpgradesLabel)

 protected:
  bool CanShow() const override;
  void ShowMessage() override;
};

}  // namespace ui
