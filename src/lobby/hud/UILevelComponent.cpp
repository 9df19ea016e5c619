/*
 * Shows the level as a counted number and the experience within it as a bar. Both are refreshed by
 * UpdateData on each presenter update; the bar grows smoothly upwards but drops at once.
 */
#include "UILevelComponent.h"

#include "framework/scene/TransformUtils.h"

namespace lobby {

REGISTER(UILevelComponent)

void UILevelComponent::Init(Presenter presenter) {
  BaseUIComponent::Init(std::move(presenter));
  // Zero stands for a level not shown yet, so UpdateData puts the first real one there without
  // counting.
  _number.Show(label, 0);
  _connections += _presenter->OnUpdate.Connect([this] { UpdateData(); });
  progressBar->Owner().SetActive(false);
  UpdateData();
  if (hint) hint->Init(_presenter);
}

// None while the numbers don't fit each other yet.
float UILevelComponent::Progress() const {
  const int64_t begin = _presenter->CurrentLevelExp(), end = _presenter->NextLevelExp();
  const int64_t gained = _presenter->Exp() - begin;
  // With a level from 1000 to 3000, 1500 points give 500 / 2000 = 0.25.
  return gained >= 0 && begin < end ? float(double(gained) / double(end - begin)) : 0;
}

void UILevelComponent::UpdateData() {
  if (_number.Value() == 0)
    _number.Show(label, _presenter->Level());
  else if (_number.Value() != _presenter->Level())
    _number.CountTo(_presenter->Level());
  // _shown holds the goal and not the bar's present value, so repeated updates don't restart a
  // growth under way.
  const float progress = Progress(), before = std::exchange(_shown, progress);
  if (progress == before) return;
  progressBar->Owner().SetActive(progress > 0);
  // An older growth would go on writing over the new value.
  _growth.Kill();
  if (progress > before)
    Grow(progress);
  else
    progressBar->SetValue(progress);
}

void UILevelComponent::Grow(float progress) {
  const auto set = [this](float value) {
    progressBar->SetValue(value);
    if (effect) framework::TransformUtils::SetGlobalPosX(effect->transform, progressBar->FillBounds().max.x);
  };
  if (effect) {
    effect->SetActive(false);
    effect->SetActive(true);
  }
  // Starts from where the bar stands now, even if the last growth was cut short.
  _growth = engine::Tween::Value<float>(
      *this, [this] { return progressBar->Value(); }, set, progress, 0.3);
}

}  // namespace lobby
