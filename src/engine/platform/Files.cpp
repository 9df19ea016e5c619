/*
 * Keeps the app's files under names relative to the world's folder, or in a map that belongs to
 * the world when it has no folder. PathOf turns each name into a path and refuses those that lead
 * outside, for both kinds alike. On the disk, content is first written to a file beside the target
 * and then renamed over it, so a reader finds the old or the new content but no half of it. The
 * functions at the end take real paths and know nothing of the memory.
 */
#include "Files.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <map>
#include <sstream>
#include <stdexcept>
#include <system_error>

#include "engine/World.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

struct MemoryFile {
  std::string content;
  double changedAt;
};
const PerWorld<std::map<std::string, MemoryFile>> memory;

bool IsInMemory() { return World::Current().folder.empty(); }

// Names are normalized first, so "a/../b" and "b" are the same file. "../b", the folder itself and
// an absolute path elsewhere throw. So does a zero byte, at which the system would end the path.
std::string PathOf(std::string_view name) {
  const fs::path folder = fs::path(IsInMemory() ? "/memory" : World::Current().folder).lexically_normal();
  const fs::path path = (folder / name).lexically_normal();
  const fs::path inside = path.lexically_relative(folder);
  if (inside.empty() || inside == "." || *inside.begin() == ".." || name.contains('\0'))
    throw std::invalid_argument("Not a file of the app: " + std::string(name));
  return path;
}

// Reads errno, so it must come right after the call that failed.
[[noreturn]] void ThrowDiskError(const std::string& path) {
  throw std::system_error(errno, std::generic_category(), path);
}

void Synchronize(const std::string& path) {
  const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) ThrowDiskError(path);
  const int result = fsync(file);
  close(file);
  if (result != 0) ThrowDiskError(path);
}

}  // namespace

bool Files::Exists(std::string_view name) {
  const std::string path = PathOf(name);
  return IsInMemory() ? memory->contains(path) : fs::is_regular_file(path);
}

std::optional<std::string> Files::Read(std::string_view name) {
  if (!Exists(name)) return {};
  return IsInMemory() ? memory->at(PathOf(name)).content : ReadFile(PathOf(name));
}

using Move = void (*)(const std::string& finished, const std::string& path);

static void WriteFile(std::string_view name, std::string_view content, Move moveIntoPlace) {
  const std::string path = PathOf(name);
  // Whole seconds, as SetTimeOfFile keeps no fraction: memory and disk then tell the same time.
  const double now = std::floor(World::Current().Now().utc);
  if (IsInMemory()) {
    (*memory)[path] = {std::string(content), now};
    return;
  }
  fs::create_directories(fs::path(path).parent_path());
  const std::string unfinished = path + ".new";
  try {
    std::ofstream file(unfinished, std::ios::binary);
    if (!file) ThrowDiskError(unfinished);
    // Set while the file is still empty, so nobody but its owner can open the content.
    fs::permissions(unfinished, fs::perms::owner_read | fs::perms::owner_write);
    // Without the flush, a full disk might show only when the stream closes, where the error would
    // be lost.
    if (!(file << content << std::flush)) ThrowDiskError(unfinished);
    SetTimeOfFile(unfinished, now);
    moveIntoPlace(unfinished, path);
  } catch (...) {
    // Taking the error code keeps a failed removal from throwing in place of the first error.
    std::error_code missing;
    fs::remove(unfinished, missing);  // a full disk needs its room
    throw;
  }
}

void Files::Write(std::string_view name, std::string_view content) {
  WriteFile(name, content, MoveIntoPlace);
}
// Spares the wait for the disk. Readers still never see half a file, but after a power failure the
// new content may be lost.
void Files::WriteQuickly(std::string_view name, std::string_view content) {
  WriteFile(name, content,
            [](const std::string& finished, const std::string& path) { fs::rename(finished, path); });
}

bool Files::Delete(std::string_view name) {
  if (!Exists(name)) return false;
  return IsInMemory() ? memory->erase(PathOf(name)) > 0 : fs::remove(PathOf(name));
}

std::optional<double> Files::ChangedAt(std::string_view name) {
  if (!Exists(name)) return {};
  return IsInMemory() ? memory->at(PathOf(name)).changedAt : TimeOfFile(PathOf(name));
}

std::string ReadFile(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  std::ostringstream content;
  // Inserting an empty buffer would set the fail bit of content, and an empty file would pass for
  // an error.
  if (file.peek() != EOF) content << file.rdbuf();
  if (!file.is_open() || file.bad() || !content) ThrowDiskError(path);
  return std::move(content).str();
}

void MoveIntoPlace(const std::string& finished, const std::string& path) {
  // The content must be on the disk before the name leads to it. The folder comes last, as it
  // holds the rename itself.
  Synchronize(finished);
  fs::rename(finished, path);
  Synchronize(fs::path(path).parent_path().string());
}

double TimeOfFile(const std::string& path) {
  const auto time = std::chrono::file_clock::to_sys(fs::last_write_time(path));
  return std::chrono::duration<double>(time.time_since_epoch()).count();
}

void SetTimeOfFile(const std::string& path, double utc) {
  const std::chrono::sys_seconds time{std::chrono::seconds(int64_t(utc))};
  fs::last_write_time(path, std::chrono::file_clock::from_sys(time));
}

}  // namespace engine
