/*
 * Counts the label to each new win, restarts the effect and loops a sound until the count ends or
 * the component is disabled. A win of zero hides the object.
 */
#include "UIWinComponent.h"

#include "ui/sound/AudioPlayer.h"

namespace lobby {

REGISTER(UIWinComponent)

using ui::AudioPlayer;
using ui::Channels;

void UIWinComponent::Init(Presenter presenter) {
  BaseUIComponent::Init(std::move(presenter));
  _number.Show(label, 0);
  _connections += _presenter->OnWinUpdate.Connect([this] { UpdateData(); });
  UpdateData();
}

void UIWinComponent::UpdateData() {
  const int64_t win = _presenter->Win(), before = _number.Value();
  Owner().SetActive(win > 0);
  // Back to 0, so that the next win counts from there.
  if (win <= 0) return _number.Show(label, 0);
  if (win == before) return;
  if (winFX) {
    winFX->SetActive(false);
    winFX->SetActive(true);
  }
  // A win that falls, as from 500 to 200, is counted silently.
  if (win > before && updateSound && IsActiveAndEnabled()) {
    AudioPlayer::PlayLooped(updateSound, Channels::UI);
    _isSounding = true;
  }
  _number.CountTo(win, engine::IfAlive(this, &UIWinComponent::StopSound));
}

void UIWinComponent::StopSound() {
  // The flag keeps it from stopping a UI channel that it didn't start.
  if (std::exchange(_isSounding, false)) AudioPlayer::FadeOutAndStop(Channels::UI);
}

}  // namespace lobby
