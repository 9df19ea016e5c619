#include "AudioListener.h"

#include <algorithm>

#include "engine/World.h"

namespace engine {

namespace {

struct Listener {
  float volume = 1;
  std::unique_ptr<AudioOutput> output;
  Connection pauses = World::Current().Paused.Connect([this](bool paused) {
    if (output) output->Pause(paused);
  });
};
const PerWorld<Listener> listener;

}  // namespace

float AudioListener::Volume() { return listener->volume; }
void AudioListener::SetVolume(float volume) { listener->volume = std::clamp(volume, 0.f, 1.f); }

void AudioListener::SetOutput(std::unique_ptr<AudioOutput> output) { listener->output = std::move(output); }
AudioOutput* AudioListener::Output() { return listener->output.get(); }

}  // namespace engine
