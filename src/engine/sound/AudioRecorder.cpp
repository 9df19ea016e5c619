/*
 * Mixes all started sounds into one track of a single channel and writes it as a WAV file when the
 * recorder is destroyed. On each Render event the track grows to the world's present time, and the
 * voices add their samples to the new stretch. A handle and the recorder share a voice: the handle
 * changes it, and the next mix follows. The whole track stays in memory until the end.
 */
#include "AudioRecorder.h"

#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "AudioClip.h"
#include "engine/World.h"

namespace engine {

static constexpr int rate = 44100;

struct AudioRecorder::Voice {
  void AddTo(std::vector<float>& mixed, size_t from) {
    if (!clip) return;
    const auto& samples = clip->GetSamples();
    const size_t channels = size_t(clip->channels), length = samples.size() / channels;
    for (size_t i = from; i < mixed.size() && size_t(position) < length; ++i) {
      // Channels are averaged and 16 bits scaled to the range from -1 to 1: 16384 on the left and
      // 0 on the right add 0.25 at full volume.
      for (size_t channel = 0; channel < channels; ++channel)
        mixed[i] += volume * samples[size_t(position) * channels + channel] / 32768 / float(channels);
      // A clip of 22050 samples a second moves on by 0.5, so each of its samples is used twice.
      position += double(clip->rate) / rate;
      // Subtracting the length, rather than starting at 0, keeps the fraction, so a loop doesn't
      // drift.
      if (loop && size_t(position) >= length) position -= double(length);
    }
    if (size_t(position) >= length) clip = nullptr;
  }

  Ref<const AudioClip> clip;  // none once it is over
  double position = 0;        // in samples
  float volume = 1;
  bool loop = false;
};

AudioRecorder::AudioRecorder(std::string path) : _path(std::move(path)), _start(World::Current().Now().real) {
  _frame = World::Current().Render.Connect([this] { Mix(); });
}

AudioRecorder::~AudioRecorder() {
  SF_INFO info{};
  info.samplerate = rate;
  info.channels = 1;
  // Floats keep sums above 1, which whole numbers would cut off.
  info.format = SF_FORMAT_WAV | SF_FORMAT_FLOAT;
  SNDFILE* const file = sf_open(_path.c_str(), SFM_WRITE, &info);
  const bool isWritten =
      file && sf_writef_float(file, _mixed.data(), sf_count_t(_mixed.size())) == sf_count_t(_mixed.size());
  if (file) sf_close(file);
  float loudest = 0;
  for (const float sample : _mixed) loudest = std::max(loudest, std::abs(sample));
  std::printf("%s: %s%.2f at its loudest\n", _path.c_str(), isWritten ? "" : "can't be written; ", loudest);
}

std::unique_ptr<AudioOutput::Sound> AudioRecorder::Start(const AudioClip& clip, float position, float volume,
                                                         bool loop) {
  // What was dropped plays on to its end.
  struct Handle : Sound {
    explicit Handle(std::shared_ptr<Voice> voice) : voice(std::move(voice)) {}
    ~Handle() override { voice->loop = false; }
    void SetVolume(float value) override { voice->volume = value; }
    void SetLoop(bool value) override { voice->loop = value; }
    // AddTo passes over a voice without a clip, and the next Mix removes it.
    void Stop() override { voice->clip = nullptr; }
    const std::shared_ptr<Voice> voice;
  };
  const auto voice = std::make_shared<Voice>(&clip, double(position) * clip.rate, volume, loop);
  _voices.push_back(voice);
  return std::make_unique<Handle>(voice);
}

void AudioRecorder::Mix() {
  const size_t from = _mixed.size();
  // Measured from the start, so rounding doesn't add up: at 144 frames a second, each worth 306.25
  // samples, four frames give 1225, not 1224. The new samples are 0, ready to be added to.
  _mixed.resize(size_t(std::lround((World::Current().Now().real - _start) * rate)));
  for (const auto& voice : _voices) voice->AddTo(_mixed, from);
  std::erase_if(_voices, [](const auto& voice) { return !voice->clip; });
}

}  // namespace engine
