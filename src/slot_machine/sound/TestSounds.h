/*
 * Lets a test read which sounds began. NoteSounds creates the audio player and then makes a
 * SoundsRecorder the listener's output; from there each started clip adds its name to a string
 * shared by recorder and test.
 */
#pragma once

#include "engine/sound/AudioListener.h"
#include "ui/sound/AudioPlayer.h"

namespace slot_machine {

class SoundsRecorder : public engine::AudioOutput {
 public:
  explicit SoundsRecorder(std::shared_ptr<std::string> notes) : _notes(std::move(notes)) {}
  // A space follows each name, so clips "a" and "b" leave "a b ".
  std::unique_ptr<Sound> Start(const engine::AudioClip& clip, float, float, bool) override {
    struct Silence : Sound {
      void SetVolume(float) override {}
      void SetLoop(bool) override {}
      void Stop() override {}
    };
    *_notes += clip.name + " ";
    return std::make_unique<Silence>();
  }
  bool IsLost() const override { return false; }
  void Pause(bool) override {}

 private:
  const std::shared_ptr<std::string> _notes;
};

// The names of all sounds that begin from now on.
inline std::shared_ptr<std::string> NoteSounds() {
  const auto notes = std::make_shared<std::string>();
  ui::AudioPlayer::Create({});
  engine::AudioListener::SetOutput(std::make_unique<SoundsRecorder>(notes));
  return notes;
}

}  // namespace slot_machine
