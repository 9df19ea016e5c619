#pragma once

#include <signal.h>
#include <sys/resource.h>

namespace backend {

// For tests: a disk on which no file can be longer, as long as this lives.
struct FullDisk {
  explicit FullDisk(size_t fileSize) {
    getrlimit(RLIMIT_FSIZE, &before);
    const rlimit full{.rlim_cur = fileSize, .rlim_max = before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
  }
  FullDisk(const FullDisk&) = delete;
  ~FullDisk() {
    setrlimit(RLIMIT_FSIZE, &before);
    signal(SIGXFSZ, handler);
  }
  rlimit before;
  const sighandler_t handler = signal(SIGXFSZ, SIG_IGN);
};

}  // namespace backend
