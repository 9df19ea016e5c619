/*
 * Plays clips on the device's speakers through OpenAL. Each start makes a source, ties it to a
 * buffer shared by all sounds of the same clip, and returns a handle to it. A dropped handle
 * passes its source to a list where it plays on, and later starts clear the list of those that
 * have ended. The output and its handles share the device, which is closed when the last of them
 * goes.
 */
#include "AudioOutput.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "AudioClip.h"

namespace engine {

namespace {

struct Buffer {
  explicit Buffer(const AudioClip& clip) {
    alGenBuffers(1, &id);
    // Waits here for a clip still in the making. OpenAL copies the samples and wants their size in
    // bytes: 1000 samples are 2000.
    const auto& samples = clip.GetSamples();
    alBufferData(id, clip.channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
                 ALsizei(samples.size() * sizeof(int16_t)), clip.rate);
  }
  Buffer(const Buffer&) = delete;
  Buffer& operator=(const Buffer&) = delete;
  ~Buffer() { alDeleteBuffers(1, &id); }
  ALuint id = 0;
};

struct Source {
  // The id stays 0 when no more sources are to be had; Start relies on that.
  Source() { alGenSources(1, &id); }
  Source(const Source&) = delete;
  Source& operator=(const Source&) = delete;
  // This body runs before the members go, so the source is deleted ahead of its buffer. OpenAL
  // refuses to delete a buffer that is still attached to a source.
  ~Source() {
    if (id) alDeleteSources(1, &id);
  }
  bool IsPlaying() const {
    ALint state = AL_STOPPED;
    alGetSourcei(id, AL_SOURCE_STATE, &state);
    return state == AL_PLAYING || state == AL_PAUSED;
  }
  std::shared_ptr<Buffer> buffer;  // goes after the source that plays it
  ALuint id = 0;
};

// Stands for as long as anything sounds on it.
struct Speakers {
  explicit Speakers(ALCdevice* device) : device(device), context(alcCreateContext(device, nullptr)) {
    alcMakeContextCurrent(context);
  }
  Speakers(const Speakers&) = delete;
  Speakers& operator=(const Speakers&) = delete;
  ~Speakers() {
    // Sources go before buffers, and both while the context is current, as their deletion acts on
    // the current context. The context in turn must be released before it is destroyed, and
    // destroyed before its device is closed.
    finishing.clear();
    buffers.clear();
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(context);
    alcCloseDevice(device);
  }

  std::shared_ptr<Buffer> Upload(const AudioClip& clip) {
    // Drops entries whose reference to the clip is empty. A source still playing such a buffer
    // shares it and keeps it alive.
    std::erase_if(buffers, [](const auto& uploaded) { return !uploaded.first; });
    for (const auto& [uploaded, buffer] : buffers)
      if (uploaded == &clip) return buffer;
    return buffers.emplace_back(&clip, std::make_shared<Buffer>(clip)).second;
  }

  ALCdevice* const device;
  ALCcontext* const context;
  std::vector<std::pair<Ref<const AudioClip>, std::shared_ptr<Buffer>>> buffers;
  std::vector<std::unique_ptr<Source>> finishing;
};

class SpeakerSound : public AudioOutput::Sound {
 public:
  SpeakerSound(std::shared_ptr<Speakers> speakers, std::unique_ptr<Source> source)
      : _speakers(std::move(speakers)), _source(std::move(source)) {}
  ~SpeakerSound() override {
    // A looping source would never stop, and so never leave the list. If this handle is the last
    // to hold the speakers, they close right after, and what was still playing out is cut off.
    SetLoop(false);
    _speakers->finishing.push_back(std::move(_source));
  }
  void SetVolume(float volume) override { alSourcef(_source->id, AL_GAIN, volume); }
  void SetLoop(bool loop) override { alSourcei(_source->id, AL_LOOPING, loop); }
  void Stop() override { alSourceStop(_source->id); }

 private:
  std::shared_ptr<Speakers> _speakers;
  std::unique_ptr<Source> _source;
};

class SpeakerOutput : public AudioOutput {
 public:
  explicit SpeakerOutput(ALCdevice* device) : _speakers(std::make_shared<Speakers>(device)) {}

  std::unique_ptr<Sound> Start(const AudioClip& clip, float position, float volume, bool loop) override {
    // Comes before the new source is made, because the number of sources is limited and those that
    // have ended give theirs back here.
    std::erase_if(_speakers->finishing, [](const auto& source) { return !source->IsPlaying(); });
    auto source = std::make_unique<Source>();
    if (!source->id) return nullptr;
    const ALuint id = source->id;
    // The buffer and the id are taken now, since the next line moves the source away and leaves
    // the pointer empty.
    const auto buffer = source->buffer = _speakers->Upload(clip);
    auto sound = std::make_unique<SpeakerSound>(_speakers, std::move(source));
    sound->SetVolume(volume);
    sound->SetLoop(loop);
    alSourcei(id, AL_BUFFER, ALint(buffer->id));
    alSourcef(id, AL_SEC_OFFSET, position);
    // Played last, so that the volume, the loop and the position hold from the first sample heard.
    alSourcePlay(id);
    return sound;
  }

  void Pause(bool paused) override {
    // Halts the device, not its sources: they still count as playing, so a start during the pause
    // doesn't clear away the finishing ones.
    if (paused)
      alcDevicePauseSOFT(_speakers->device);
    else
      alcDeviceResumeSOFT(_speakers->device);
  }

  bool IsLost() const override {
    // Stays true if the device can't answer, which then counts as connected.
    ALCint isConnected = ALC_TRUE;
    alcGetIntegerv(_speakers->device, ALC_CONNECTED, 1, &isConnected);
    return !isConnected;
  }

 private:
  std::shared_ptr<Speakers> _speakers;
};

// The library chooses its way out when it is first asked, and keeps to it. Before the device has a sound card
// or a sound server it would choose silence for good, though a server may start later.
bool HasWayOut() {
  const auto setting = [](const char* name) {
    const char* const value = std::getenv(name);
    return std::string(value ? value : "");
  };
  const std::string running = setting("XDG_RUNTIME_DIR");
  const bool isTold = std::ranges::any_of(std::vector{"ALSOFT_DRIVERS", "ALSOFT_CONF", "PULSE_SERVER"},
                                          [&](const char* name) { return !setting(name).empty(); });
  if (isTold) return true;
  std::error_code error;
  // With an error code, exists answers false for a path it can't look at, where it would otherwise
  // throw.
  return std::ranges::any_of(
      std::vector<std::string>{"/dev/snd", "/dev/dsp", "/run/pulse/native", running + "/pulse/native"},
      [&](const auto& path) { return std::filesystem::exists(path, error); });
}

}  // namespace

std::unique_ptr<AudioOutput> OpenSpeakers() {
  if (!HasWayOut()) return nullptr;
  ALCdevice* const device = alcOpenDevice(nullptr);
  if (!device) return nullptr;
  // The library's stand-in for a missing device never ends once the system's clock was set back.
  if (alcGetString(device, ALC_ALL_DEVICES_SPECIFIER) == std::string_view("No Output")) {
    // No Speakers own the device yet, so nothing else would close it.
    alcCloseDevice(device);
    return nullptr;
  }
  return std::make_unique<SpeakerOutput>(device);
}

}  // namespace engine
