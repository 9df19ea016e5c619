#pragma once

#include "HintView.h"

namespace ui {

// How far the next level is, and what it brings.
class LevelHint : public HintView {
 public:
  std::string key, gainKey;
  std::string receiveLevelKey;                      // the next spin brings it
  engine::Ref<engine::TextMesh> receiveLevelLabel;  // shown alone then
  engine::Ref<engine::TextMesh> gainLabel;
  engine::Ref<engine::TextMesh> packsLabel, wofUpgradesLabel;  // each may be missing

  using HintView::Init;
  void Init(Presenter presenter) override;
  DESCRIBE(LevelHint, (HintView), key, gainKey, receiveLevelKey, receiveLevelLabel, gainLabel, packsLabel,
           wofUpgradesLabel)

 protected:
  bool CanShow() const override;
  void ShowMessage() override;
};

}  // namespace ui
