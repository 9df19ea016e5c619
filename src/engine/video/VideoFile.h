#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// What an .mp4 file holds: one track of H.264 pictures, and one of AAC sound if it isn't silent. Reading one
// that is broken, cut off or of another kind is an error.
class VideoFile {
 public:
  struct Sample {
    size_t offset, size;  // in the file
    double time;          // when it is shown, in seconds
  };
  struct Track {
    std::vector<Sample> samples;  // in the order in which they are decoded
    std::string setup;            // what the decoder has to know before the first of them
    double length = 0;            // seconds
  };

  explicit VideoFile(std::string bytes);

  Track pictures, sound;
  int width = 0, height = 0;

  std::string_view Bytes(const Sample& sample) const {
    return std::string_view(_bytes).substr(sample.offset, sample.size);
  }
  // A picture as a stream has it, where marks part its pieces.
  std::string Picture(const Sample& sample) const;

 private:
  void ReadTrack(std::string_view track);
  void ReadPictureSetup(std::string_view entry);
  void ReadSoundSetup(std::string_view entry);

  std::string _bytes;
  size_t _lengthSize = 4;  // of the number before each piece of a picture
};

}  // namespace engine
