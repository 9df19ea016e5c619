/*
 * Keeps a page's bar in step with a collection and lets newly won items rise as a label. Show
 * takes the first numbers, and OnNews compares each later state with them to choose between
 * setting the bar, growing it, or filling it and starting over.
 */
#include "CollectingHintPage.h"

#include "engine/motion/Tween.h"
#include "ui/sound/AudioPlayer.h"

namespace events {

using namespace engine;

void CollectingHintPage::Show(TimedEvent& event) {
  // Set before the page listens, because OnNews needs both to compare.
  _event = &event;
  _shown = Collected();
  _news = event.OnChange.Connect([this] { OnNews(); });
  EventHintPage::Show(event);
  progress->Init(_shown.has, _shown.need);
}

// What was bought doesn't come from the bar.
void CollectingHintPage::OnNews() {
  if (!_event || !_event->Running()) return;
  const SpinCollection now = Collected(), before = std::exchange(_shown, now);
  // From 90 of 100 with 2 items to 15 with 3, the bar was filled and "+1" rises. If only the count
  // grows, nothing does.
  const bool isFull = now.count > before.count && now.has != before.has;
  if (isFull) {
    ShowItemReward(now.count - before.count);
    if (progressFullSound) ui::AudioPlayer::PlayOneShot(progressFullSound, ui::Channels::Fx);
  }
  if (!IsActiveAndEnabled() || before.need != now.need) return progress->Init(now.has, now.need);
  const auto grow = [this] { progress->UpdateValue(_shown.has); };
  if (!isFull) return grow();
  // Fills up, drops to 0 and grows to the rest. The later steps read _shown, which may have
  // changed again by then.
  progress->UpdateValue(now.need, IfAlive(this, [this, grow] {
                          progress->Init(0, _shown.need);
                          grow();
                        }));
}

// The tab is at the upper edge of the screen: the label comes up to it from below.
void CollectingHintPage::ShowItemReward(int64_t amount) {
  SceneObject& label = flyUpItem->Owner();
  // An earlier flight would otherwise go on moving the label.
  Tween::KillAll(label);
  flyUpItem->SetText("+" + std::to_string(amount));
  label.transform.SetPosition(Vector2{0, -1.3f});
  label.SetActive(true);
  Tween::MoveY(label, -0.6f, 1.2).SetEase(Ease::OutQuad).OnEnd([label = Ref<SceneObject>(&label)] {
    if (label) label->SetActive(false);
  });
}

}  // namespace events
