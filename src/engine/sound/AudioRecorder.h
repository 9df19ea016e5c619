#pragma once

#include <string>
#include <vector>

#include "AudioOutput.h"
#include "engine/Event.h"

namespace engine {

// Mixes into a file what would be heard, by the world's clock. At its end it tells how loud that was: above
// 1, speakers cut it off.
class AudioRecorder : public AudioOutput {
 public:
  explicit AudioRecorder(std::string path);  // of a .wav
  ~AudioRecorder() override;

  std::unique_ptr<Sound> Start(const AudioClip& clip, float position, float volume, bool loop) override;
  void Pause(bool) override {}
  bool IsLost() const override { return false; }

 private:
  struct Voice;
  void Mix();

  const std::string _path;
  double _start;
  std::vector<std::shared_ptr<Voice>> _voices;
  std::vector<float> _mixed;
  Connection _frame;
};

}  // namespace engine
