/*
 * Draws a booster as a picture with its time, and lets the hint panel of a slot start the one it
 * shows. Refresh takes the first booster that waits and remembers its multiplier, ActivateBuster
 * claims it, and the view launches its flight once it runs.
 */
#include "ExpBusterViews.h"

#include "engine/World.h"
#include "framework/texts/StringUtils.h"
#include "ui/flights/ResourcesAnimationManager.h"
#include "ui/sound/AudioPlayer.h"

namespace events::exp_booster {

REGISTER(ExpBusterView)
REGISTER(ExpBusterEventButton)
REGISTER(X2InfoHintContentView)

void ExpBusterView::Show(const ExpBusterConfig& config) {
  // A multiplier of 5 finds "exp_booster:rockets/x5".
  icon->sprite =
      GetWorld().assets.Find<engine::Sprite>("exp_booster:rockets/x" + std::to_string(config.multiplier));
  timeLabel->SetText(framework::StringUtils::TimeToString(config.time, true));
}

void ExpBusterView::Launch() {
  if (launchSound) ui::AudioPlayer::PlayOneShot(launchSound, ui::Channels::Fx);
  ui::ResourcesAnimationManager::PlayAnimationWithCustomPrefab(*flight, ui::ESlotResources::X2,
                                                               icon->Owner());
}

void X2InfoHintContentView::Refresh() {
  constexpr double timeToRead = 1;
  EventHintPage::Refresh();
  if (!_event || !_event->Running()) return;
  const ExpBusterConfig& first = Presenter().Now().waiting.front();
  view->Show(first);
  const int before = std::exchange(_multiplier, first.multiplier);
  // A multiplier of 0 means that none was shown yet, so the first booster takes taps at once. When
  // x8 gives way to x5, taps are ignored for one second.
  if (before != 0 && before != _multiplier) _takesTapsFrom = GetWorld().Now().real + timeToRead;
}

// The panel can still be tapped while it leaves. A second tap isn't meant for the booster that comes next.
void X2InfoHintContentView::ActivateBuster() {
  if (!Presenter().Running() || GetWorld().Now().real < _takesTapsFrom) return;
  const auto onEnd = [this](bool isRunning) {
    if (isRunning) view->Launch();
  };
  // The answer may come after the panel has gone, hence IfAlive.
  Presenter().Claim(_multiplier, engine::IfAlive(this, onEnd));
}

}  // namespace events::exp_booster
