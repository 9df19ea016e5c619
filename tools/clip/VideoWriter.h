#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/picture/Texture.h"
#include "engine/sound/AudioClip.h"

class ISVCEncoder;

// Makes an .mp4 file: pictures of one size by H.264, and a sound of one channel by AAC.
class VideoWriter {
 public:
  VideoWriter(int width, int height, int picturesPerSecond, int bitsPerSecond);
  ~VideoWriter();

  void Add(const engine::Texture::Pixels& picture);
  std::string Finish(const engine::AudioClip& sound);

 private:
  struct Track {
    std::string samples;  // one after the other
    std::vector<size_t> sizes;
  };
  static Track Encode(const engine::AudioClip& sound);

  const int _width, _height, _rate;
  ISVCEncoder* _encoder = nullptr;
  Track _pictures;
  std::vector<size_t> _whole;  // the numbers of those that need no other
  std::string _setup[2];       // for the whole film, and for its pictures
};
