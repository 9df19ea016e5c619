/*
 * Decodes a film on its own thread: first the whole sound, then the pictures, which reach the
 * caller of Show through a short queue. _lock guards the queue and the flags. _changed wakes both
 * sides: Add waits for room, Show for a picture later than the one due. _isReady comes with the
 * first picture or at the end, so the sound is complete by then; _isDone means that no more
 * pictures come.
 */
#include "Film.h"

#include <neaacdec.h>
#include <wels/codec_api.h>

#include <algorithm>
#include <new>

namespace engine {

namespace {

using PictureDecoder = std::unique_ptr<ISVCDecoder, decltype(&WelsDestroyDecoder)>;
using SoundDecoder = std::unique_ptr<void, decltype(&NeAACDecClose)>;

PictureDecoder OpenPictureDecoder() {
  ISVCDecoder* made = nullptr;
  WelsCreateDecoder(&made);
  // Holds null if the creation failed, which the checks below and the caller rely on.
  PictureDecoder decoder(made, WelsDestroyDecoder);
  int silence = WELS_LOG_QUIET;
  SDecodingParam habits{};
  habits.sVideoProperty.eVideoBsType = VIDEO_BITSTREAM_AVC;
  if (decoder) decoder->SetOption(DECODER_OPTION_TRACE_LEVEL, &silence);
  if (decoder && decoder->Initialize(&habits) != 0) decoder = nullptr;
  return decoder;
}

// How much of the three planes each colour has, in 1/256; large videos mix them in another way.
struct Mix {
  int redOfV, greenOfU, greenOfV, blueOfU;
};
constexpr Mix usual{409, -100, -208, 516}, ofLargeOnes{459, -55, -136, 541};

Texture::Pixels ToPixels(const unsigned char* const planes[3], const SSysMEMBuffer& sizes, int width,
                         int height) {
  constexpr int largeFrom = 720;
  const Mix mix = height < largeFrom ? usual : ofLargeOnes;
  Texture::Pixels pixels(size_t(width) * size_t(height));
  // Takes the sum from 1/256 back to whole steps and keeps it within a byte, as mixes of strong
  // colours go beyond it.
  const auto part = [](int value) { return uint32_t(std::clamp(value >> 8, 0, 255)); };
  for (int y = 0; y < height; ++y) {
    const unsigned char* const light = planes[0] + ptrdiff_t(y) * sizes.iStride[0];
    // The colour planes have half the width and height, so four pixels share one value of each;
    // both use the same stride.
    const unsigned char* const u = planes[1] + ptrdiff_t(y / 2) * sizes.iStride[1];
    const unsigned char* const v = planes[2] + ptrdiff_t(y / 2) * sizes.iStride[1];
    uint32_t* const row = &pixels[size_t(y) * size_t(width)];
    for (int x = 0; x < width; ++x) {
      // Light runs from 16 to 235. With no colour, 16 gives 128 >> 8 = 0 and 235 gives 65390 >> 8
      // = 255. The 128 rounds to the nearest.
      const int base = (light[x] - 16) * 298 + 128, blue = u[x / 2] - 128, red = v[x / 2] - 128;
      row[x] = part(base + mix.redOfV * red) | part(base + mix.greenOfU * blue + mix.greenOfV * red) << 8 |
               part(base + mix.blueOfU * blue) << 16 | 0xFF000000;
    }
  }
  return pixels;
}

}  // namespace

// The thread starts at once, so each member that Decode uses must be declared before _thread.
Film::Film(std::string file)
    : _file(std::move(file)), _thread([this](const std::stop_token& stop) { Decode(stop); }) {}

bool Film::IsReady() const {
  const std::lock_guard lock(_lock);
  return _isReady;
}

void Film::WaitUntilReady() const {
  std::unique_lock lock(_lock);
  _changed.wait(lock, [this] { return _isReady; });
}

bool Film::IsBroken() const {
  const std::lock_guard lock(_lock);
  // Show leaves at least one picture in the queue, so an empty queue at the end means that none
  // was ever decoded.
  return _isDone && _pictures.empty();
}

void Film::Show(double second, Texture& texture, bool waits) {
  std::unique_lock lock(_lock);
  // Drops a picture once its successor is due: with times 0, 0.04 and 0.08 and second 0.05, the
  // one at 0.04 stays. It is surely the right one only when a later one is known or no more come.
  // The notification tells Add of the room.
  const auto isDecoded = [&] {
    while (_pictures.size() > 1 && _pictures[1].time <= second) _pictures.pop_front();
    _changed.notify_all();
    return _isDone || _pictures.size() > 1;
  };
  if (!isDecoded() && waits) _changed.wait(lock, isDecoded);
  if (_pictures.empty()) return;
  // The emptied picture stays in the queue, so a second Show within its time finds no pixels and
  // leaves the texture as it is.
  const Texture::Pixels pixels = std::exchange(_pictures.front().pixels, {});
  // Filling the texture needs no lock, and the decoder can go on meanwhile.
  lock.unlock();
  if (!pixels.empty()) texture.Put(0, 0, texture.Width(), texture.Height(), pixels.data());
}

void Film::Decode(const std::stop_token& stop) {
  try {
    // Must come first, because the first picture sets _isReady.
    DecodeSound(stop);
    DecodePictures(stop);
  } catch (const std::bad_alloc&) {  // it ends here
  }
  const std::lock_guard lock(_lock);
  // Set also after a stop or a failure; otherwise WaitUntilReady and a waiting Show would never
  // return.
  _isReady = _isDone = true;
  _changed.notify_all();
}

// Whole, for it is small and the speakers want it so. What can't be decoded is silent.
void Film::DecodeSound(const std::stop_token& stop) {
  const SoundDecoder decoder(NeAACDecOpen(), NeAACDecClose);
  const auto bytes = [](std::string_view text) {
    return reinterpret_cast<unsigned char*>(const_cast<char*>(text.data()));
  };
  unsigned long rate = 0;
  unsigned char channels = 0;
  if (_file.sound.samples.empty() || !decoder) return;
  NeAACDecConfiguration* const habits = NeAACDecGetCurrentConfiguration(decoder.get());
  habits->outputFormat = FAAD_FMT_16BIT;
  habits->downMatrix = 1;
  NeAACDecSetConfiguration(decoder.get(), habits);
  if (NeAACDecInit2(decoder.get(), bytes(_file.sound.setup), _file.sound.setup.size(), &rate, &channels) < 0)
    return;
  AudioClip::Samples samples;
  for (const auto& sample : _file.sound.samples) {
    if (stop.stop_requested()) return;
    NeAACDecFrameInfo info{};
    const auto* const decoded = static_cast<const int16_t*>(
        NeAACDecDecode(decoder.get(), &info, bytes(_file.Bytes(sample)), sample.size));
    if (!decoded || info.error || info.channels < 1 || info.channels > 2) continue;
    // What the decoded frames say replaces what the setup announced, as the two can differ.
    channels = info.channels;
    rate = info.samplerate;
    samples.insert(samples.end(), decoded, decoded + info.samples);
  }
  if (!samples.empty())
    _sound = std::make_shared<AudioClip>("video", std::move(samples), int(channels), int(rate));
}

void Film::DecodePictures(const std::stop_token& stop) {
  const PictureDecoder decoder = OpenPictureDecoder();
  if (!decoder) return;
  std::vector<double> times;  // they come in the order in which they are shown
  for (const auto& sample : _file.pictures.samples) times.push_back(sample.time);
  // Samples come in decoding order, pictures in order of display. Sorted downwards, the earliest
  // time is at the back: samples at 0, 0.12, 0.04 hand out 0, 0.04, 0.12.
  std::ranges::sort(times, std::greater());
  const auto take = [&](const unsigned char* const planes[3], const SBufferInfo& info) {
    const SSysMEMBuffer& sizes = info.UsrData.sSystemBuffer;
    // Either no picture came out yet or it has another size, and ToPixels reads exactly width by
    // height.
    if (info.iBufferStatus != 1 || sizes.iWidth != _file.width || sizes.iHeight != _file.height) return;
    if (times.empty()) return;
    const double time = times.back();
    times.pop_back();
    Add({time, ToPixels(planes, sizes, _file.width, _file.height)}, stop);
  };
  std::string before = _file.pictures.setup;
  for (const auto& sample : _file.pictures.samples) {
    if (stop.stop_requested()) return;
    // The setup goes ahead of the first sample only; after that before is empty.
    const std::string stream = std::exchange(before, "") + _file.Picture(sample);
    unsigned char* planes[3]{};
    SBufferInfo info{};
    decoder->DecodeFrameNoDelay(reinterpret_cast<const unsigned char*>(stream.data()), int(stream.size()),
                                planes, &info);
    take(planes, info);
  }
  // Those that waited for later ones.
  int isEnd = 1, left = 0;
  decoder->SetOption(DECODER_OPTION_END_OF_STREAM, &isEnd);
  decoder->GetOption(DECODER_OPTION_NUM_OF_FRAMES_REMAINING_IN_BUFFER, &left);
  for (; left > 0 && !stop.stop_requested(); --left) {
    unsigned char* planes[3]{};
    SBufferInfo info{};
    decoder->FlushFrame(planes, &info);
    take(planes, info);
  }
}

void Film::Add(Picture picture, const std::stop_token& stop) {
  // Bounds the memory: at 1280 by 720 a picture takes 3.7 MB, so four take about 15.
  constexpr size_t most = 4;
  std::unique_lock lock(_lock);
  // False if a stop is requested while the queue is full, so the thread can end though nobody
  // calls Show any more.
  if (!_changed.wait(lock, stop, [this] { return _pictures.size() < most; })) return;
  _pictures.push_back(std::move(picture));
  _isReady = true;
  _changed.notify_all();
}

}  // namespace engine
