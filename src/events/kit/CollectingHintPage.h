#pragma once

#include "EventView.h"
#include "engine/picture/TextMesh.h"
#include "engine/sound/AudioClip.h"

namespace events {

// How far spins have filled the bar that brings the next things for an event, and how many the player has.
struct SpinCollection {
  int64_t has = 0, need = 0, count = 0;
};

// A page of the panel for such an event. What a full bar has brought rises to the panel's tab, which is
// seen while the page isn't.
class CollectingHintPage : public EventHintPage {
 public:
  void Show(TimedEvent& event) override;

  engine::Ref<engine::TextMesh> flyUpItem;
  engine::Ref<ui::ProgressWithEffects> progress;
  engine::Ref<engine::AudioClip> progressFullSound;
  DESCRIBE(CollectingHintPage, (EventHintPage), flyUpItem, progress, progressFullSound)

 protected:
  virtual SpinCollection Collected() const = 0;  // while the event runs

 private:
  void OnNews();
  void ShowItemReward(int64_t amount);

  SpinCollection _shown;
  engine::Connection _news;
};

}  // namespace events
