#include "AudioListener.h"

#include <algorithm>

#include "engine/World.h"

namespace engine {

namespace {

struct Listener {
  float volume = 1;
  std::unique_ptr<AudioOutput> output;
  bool isPaused = false;
  Connection pauses = World::Current().Paused.Connect([this](bool paused) {
    isPaused = paused;
    if (output) output->Pause(paused);
  });
  Tasks tasks;

  Task<> KeepOutput(std::function<std::unique_ptr<AudioOutput>()> open);
};
const PerWorld<Listener> listener;

// What sounds on a lost output still holds on to the device; the frames between give it time to let go.
Task<> Listener::KeepOutput(std::function<std::unique_ptr<AudioOutput>()> open) {
  constexpr double interval = 3, longestPause = 60;  // seconds
  for (double pause = interval;;
       pause = std::min(pause * 2, longestPause)) {  // each failure prints its lines
    output = open();
    if (output) pause = interval;
    while (output && !output->IsLost()) co_await RealSeconds(interval);
    output = nullptr;
    co_await RealSeconds(pause);
  }
}

}  // namespace

float AudioListener::Volume() { return listener->volume; }
void AudioListener::SetVolume(float volume) { listener->volume = std::clamp(volume, 0.f, 1.f); }

void AudioListener::SetOutput(std::unique_ptr<AudioOutput> output) {
  listener->tasks.StopAll();
  listener->output = std::move(output);
}
void AudioListener::UseOutputs(std::function<std::unique_ptr<AudioOutput>()> open) {
  listener->tasks.StopAll();
  listener->tasks.Run(listener->KeepOutput(std::move(open)));
}
AudioOutput* AudioListener::Output() { return listener->output.get(); }
bool AudioListener::IsPaused() { return listener->isPaused; }

}  // namespace engine
