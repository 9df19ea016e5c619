/*
 * Plays a video, a clip and a sound as one animation. Process shows the video's first picture,
 * starts the clip, waits, lets the video run, waits again and stops. The initial state has both
 * stopped and the video's object hidden.
 */
#include "SlotItemVideoAnimation.h"

#include "engine/SceneObject.h"

namespace slot_machine {

REGISTER(SlotItemVideoAnimation)

void SlotItemVideoAnimation::SetToInitialState() {
  if (parrallelAnimation) {
    parrallelAnimation->Stop();
    parrallelAnimation->ShowStart();
  }
  if (movieTexture) {
    movieTexture->Stop();
    movieTexture->Owner().SetActive(false);
  }
}

void SlotItemVideoAnimation::OnDisable() {
  SlotItemAbstractAnimation::OnDisable();
  SetToInitialState();
}

engine::Task<> SlotItemVideoAnimation::Process() {
  if (animationSound) PlaySound();  // louder than those of other icons
  if (movieTexture) {               // the first picture is seen already
    movieTexture->Owner().SetActive(true);
    movieTexture->Play();
    // Play and then Hold keeps the first picture standing until waitBeforeStartVideo is over.
    movieTexture->Hold();
  }
  if (parrallelAnimation) parrallelAnimation->Play();
  co_await engine::Seconds(waitBeforeStartVideo);
  if (movieTexture) {
    movieTexture->Play();
    // With a video only its end counts; a longer clip is not waited for.
    co_await engine::Until([this] { return !movieTexture || !movieTexture->InProgress(); });
  } else if (parrallelAnimation) {
    co_await engine::Until([this] { return !parrallelAnimation || !parrallelAnimation->IsPlaying(); });
  }
  co_await engine::Seconds(waitBeforeDisableVideoAfterEnd);
  Stop();
}

}  // namespace slot_machine
