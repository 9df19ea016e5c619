#include "WindowAudioController.h"

#include "engine/SceneObject.h"
#include "engine/sound/AudioSource.h"

namespace ui {

REGISTER(WindowAudioController)

void WindowAudioController::Play(const engine::Ref<engine::AudioClip>& clip) const {
  const auto source = Owner().Get<engine::AudioSource>();
  if (source && clip) source->PlayOneShot(*clip);
}

}  // namespace ui
