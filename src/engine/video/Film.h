#pragma once

#include <condition_variable>
#include <deque>
#include <memory>
#include <mutex>
#include <stop_token>
#include <thread>

#include "VideoFile.h"
#include "engine/picture/Texture.h"
#include "engine/sound/AudioClip.h"

namespace engine {

// A video file that is being shown, once from its beginning to its end. A thread of its own decodes the sound
// and then the pictures, a few ahead.
class Film {
 public:
  explicit Film(std::string file);  // its bytes; an error when they can't be read

  Vector2 Size() const { return {float(_file.width), float(_file.height)}; }
  double Length() const { return _file.pictures.length; }

  // Its beginning is there, or it turned out to have no picture that can be decoded.
  bool IsReady() const;
  void WaitUntilReady() const;
  bool IsBroken() const;                                 // once it is ready
  std::shared_ptr<AudioClip> Sound() { return _sound; }  // once it is ready; none when it is silent

  // Puts the picture of this second into a texture of the film's size, which keeps the last one until that is
  // decoded, or waits for it.
  void Show(double second, Texture& texture, bool waits);

 private:
  struct Picture {
    double time;
    Texture::Pixels pixels;  // none once it has been shown
  };
  void Decode(const std::stop_token& stop);
  void DecodeSound(const std::stop_token& stop);
  void DecodePictures(const std::stop_token& stop);
  void Add(Picture picture, const std::stop_token& stop);

  const VideoFile _file;
  std::shared_ptr<AudioClip> _sound;
  mutable std::mutex _lock;
  mutable std::condition_variable_any _changed;
  std::deque<Picture> _pictures;
  bool _isReady = false, _isDone = false;
  std::jthread _thread;
};

}  // namespace engine
