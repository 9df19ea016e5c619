#include <sys/mman.h>
#include <unistd.h>

#include <cstdint>
#include <stdexcept>

#include "engine/content/TestContent.h"
#include "engine/platform/Bundle.h"
#include "engine/platform/Files.h"

using namespace engine;

static std::string MakeBundle() {
  const std::string path = "/tmp/BundleFuzz." + std::to_string(getpid());
  PackBundle(TestContent({{"pictures/a.png", std::string(300, 'a')}, {"scenes/b.json", R"({"name": "b"})"}}),
             path);
  const std::string bundle = ReadFile(path);
  unlink(path.c_str());
  return bundle;
}

// A damaged bundle is refused, or each of its files is read or refused. The input tells the damage: a place
// in a good bundle, in two bytes, and what is there instead.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  static const std::string good = MakeBundle();
  static const int file = memfd_create("bundle", 0);
  static const std::string path = "/proc/self/fd/" + std::to_string(file);
  std::string text = good;
  for (size_t i = 0; i + 2 < size; i += 3)
    text[(data[i] << 8 | data[i + 1]) % text.size()] = char(data[i + 2]);
  if (pwrite(file, text.data(), text.size(), 0) != ssize_t(text.size())) return 0;
  try {
    const auto bundle = OpenBundle(path);
    for (const std::string& name : bundle->Paths()) try {
        bundle->Read(name);
      } catch (const std::runtime_error&) {
      }
  } catch (const std::runtime_error&) {
  }
  return 0;
}
