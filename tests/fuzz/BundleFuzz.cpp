#include <sys/mman.h>
#include <unistd.h>

#include <stdexcept>

#include "engine/platform/Bundle.h"

// A damaged bundle is refused, or each of its files is read or refused.
extern "C" int LLVMFuzzerTestOneInput(const char* data, size_t size) {
  static const int file = memfd_create("bundle", 0);
  static const std::string path = "/proc/self/fd/" + std::to_string(file);
  if (ftruncate(file, 0) != 0 || pwrite(file, data, size, 0) != ssize_t(size)) return 0;
  try {
    const auto bundle = engine::OpenBundle(path);
    for (const std::string& name : bundle->Paths()) try {
        bundle->Read(name);
      } catch (const std::runtime_error&) {
      }
  } catch (const std::runtime_error&) {
  }
  return 0;
}
