/*
 * Finds the samples for a clip's name, decoding a sound file with libsndfile or else playing
 * notes. Files are decoded in full while loading. Notes may be played on another thread, and their
 * clip knows its sample count from the start, so its length can be asked without waiting. The
 * first call for the samples waits for them and keeps them.
 */
#include "AudioClip.h"

#include <sndfile.h>

#include <algorithm>
#include <cstring>
#include <stdexcept>

#include "AudioListener.h"
#include "Synthesizer.h"
#include "engine/World.h"
#include "engine/content/Settings.h"

namespace engine {

AudioClip::AudioClip(std::string name, Samples samples, int channels, int rate)
    : name(std::move(name)),
      channels(channels),
      rate(rate),
      _count(samples.size()),
      _samples(std::move(samples)) {}

AudioClip::AudioClip(std::string name, size_t count, std::future<Samples> making, int rate)
    : name(std::move(name)), channels(1), rate(rate), _count(count), _making(std::move(making)) {}

const AudioClip::Samples& AudioClip::GetSamples() const {
  // A future gives its value once and is invalid afterwards, so later calls skip this. Deferred
  // work runs right here, on the caller's thread. Nothing locks these members: two threads mustn't
  // make the first call for one clip together.
  if (_making.valid()) _samples = _making.get();
  return _samples;
}

namespace {

// A file in memory, as the decoder reads it.
struct MemoryFile {
  std::string_view data;
  sf_count_t position = 0;

  static MemoryFile& Of(void* file) { return *static_cast<MemoryFile*>(file); }
  static sf_count_t Size(void* file) { return sf_count_t(Of(file).data.size()); }
  static sf_count_t Tell(void* file) { return Of(file).position; }
  static sf_count_t Seek(sf_count_t offset, int whence, void* file) {
    const sf_count_t from = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? Tell(file) : Size(file);
    // Staying within the data keeps the count in Read from falling below 0. In 100 bytes, a seek
    // to 120 lands on 100, and the next Read returns 0.
    return Of(file).position = std::clamp<sf_count_t>(from + offset, 0, Size(file));
  }
  static sf_count_t Read(void* to, sf_count_t count, void* file) {
    count = std::min(count, Size(file) - Tell(file));
    std::memcpy(to, Of(file).data.data() + Tell(file), size_t(count));
    Of(file).position += count;
    return count;
  }
};

std::shared_ptr<AudioClip> Decode(const std::string& name, std::string_view data) {
  // Declared before the decoder, which holds a pointer to it until it is closed.
  MemoryFile file{data};
  SF_VIRTUAL_IO io{MemoryFile::Size, MemoryFile::Seek, MemoryFile::Read, nullptr, MemoryFile::Tell};
  SF_INFO info{};
  const std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> sound(sf_open_virtual(&io, SFM_READ, &info, &file),
                                                          sf_close);
  if (!sound) throw std::invalid_argument("Sound " + name + ": " + sf_strerror(nullptr));
  if (info.channels > 2) throw std::invalid_argument("Sound " + name + " has more than two channels");

  // What a file tells of its length needn't be true.
  AudioClip::Samples samples;
  // A frame has one sample for each channel, so a stereo block holds 8192. A last read of 100
  // stereo frames appends 200 samples, and a read of 0 ends the loop.
  AudioClip::Samples block(size_t(info.channels) * 4096);
  while (const auto frames = sf_readf_short(sound.get(), block.data(), 4096))
    samples.insert(samples.end(), block.begin(), block.begin() + frames * info.channels);
  return std::make_shared<AudioClip>(name, std::move(samples), info.channels, info.samplerate);
}

// Notes are played beside the game, which goes on meanwhile. What nobody can hear isn't played at all.
std::shared_ptr<AudioClip> PlayNotes(World& world, const std::string& name) {
  const auto notes =
      std::dynamic_pointer_cast<const Synthesizer>(ReadSettings(world, typeid(Synthesizer), name, "sounds/"));
  if (!notes) return nullptr;
  // Deferred notes are played at the first GetSamples, if one ever comes. This is settled at
  // loading: an output opened later doesn't start them. With async, dropping the clip early waits
  // until the notes are done.
  const auto when = AudioListener::Output() ? std::launch::async : std::launch::deferred;
  return std::make_shared<AudioClip>(name, notes->CountSamples(),
                                     std::async(when, [notes] { return notes->Play(); }), Synthesizer::rate);
}

std::shared_ptr<Object> LoadClip(World& world, const std::string& name) {
  // Without a colon, npos + 1 wraps to 0 and the whole name is the path. "a:reels/stop" splits
  // after the colon and is looked for as "a:sounds/reels/stop.ogg" first.
  const size_t path = name.find(':') + 1;
  for (const auto* kind : {".ogg", ".wav", ".flac", ".mp3"})
    if (const auto data = world.assets.Read(name.substr(0, path) + "sounds/" + name.substr(path) + kind))
      return Decode(name, *data);
  return PlayNotes(world, name);
}

}  // namespace

REGISTER_ASSET(AudioClip, LoadClip)

}  // namespace engine
