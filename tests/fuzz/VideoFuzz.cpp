#include <cstdint>
#include <stdexcept>

#include "engine/video/VideoFile.h"

using namespace engine;

// A video is refused, or all that it tells of its pictures can be read.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  try {
    const VideoFile file(std::string(reinterpret_cast<const char*>(data), size));
    for (const auto& sample : file.pictures.samples) file.Picture(sample);
    for (const auto& sample : file.sound.samples) file.Bytes(sample);
  } catch (const std::invalid_argument&) {
  }
  return 0;
}
