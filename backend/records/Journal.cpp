#include "Journal.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <fstream>
#include <iostream>
#include <system_error>
#include <thread>

namespace backend {

namespace {

// One line a save; the last line of a key holds.
std::string LineOf(const std::string& key, const Json& record) {
  return Json(Json::Object{{key, record}}).Write() + "\n";
}

void Require(bool done, const std::string& what) {
  if (!done) throw std::system_error(errno, std::generic_category(), what);
}

}  // namespace

Journal::File::File(const std::filesystem::path& path, int flags)
    : _number(open(path.c_str(), flags | O_CREAT | O_CLOEXEC, 0600)) {
  Require(_number >= 0, path);
}

Journal::File::~File() {
  if (_number >= 0) close(_number);
}

void Journal::File::Append(std::string_view text) const {
  while (!text.empty()) {
    const ssize_t written = write(_number, text.data(), text.size());
    if (written < 0 && errno == EINTR) continue;
    Require(written >= 0, "Saving a record");
    text.remove_prefix(written);
  }
}

Journal::Journal(std::filesystem::path file) : _path(std::move(file)) {
  if (_path.empty()) return;
  if (_path.has_parent_path()) create_directories(_path.parent_path());
  Lock();
  Load();
  GoOn();
  Shrink();
}

// Two programs on one file would undo each other's saves. One that was just told to end gets a moment.
void Journal::Lock() {
  _lock = File(_path.string() + ".lock", O_RDWR);
  for (int attempt = 0; flock(_lock.Number(), LOCK_EX | LOCK_NB) != 0; ++attempt) {
    if (attempt == 20) throw std::runtime_error(_path.string() + " is in use by another backend");
    std::this_thread::sleep_for(std::chrono::milliseconds(100));
  }
}

void Journal::Load() {
  constexpr size_t anyDepth = 1000;  // what was saved can be read again
  std::ifstream file(_path);
  bool isDamaged = false;
  for (std::string line; std::getline(file, line);) {
    if (file.eof()) {  // the line's end was never written
      isDamaged |= _size == 0;
      break;
    }
    _size += int64_t(line.size()) + 1;
    try {
      for (const auto& [key, record] : Json::Parse(line, anyDepth).Members()) _records[key] = record;
    } catch (const std::invalid_argument& error) {
      std::cerr << _path << ": left out a damaged record. " << error.what() << "\n";
      isDamaged = true;
    }
  }
  if (isDamaged) KeepDamaged();
}

// Somebody may still save what is in it.
void Journal::KeepDamaged() const {
  std::error_code error;
  copy_file(_path, _path.string() + ".damaged", std::filesystem::copy_options::overwrite_existing, error);
  if (error) std::cerr << _path << " can't be kept. " << error.message() << "\n";
}

// Behind the last whole line.
void Journal::GoOn() {
  _file = File(_path, O_WRONLY | O_APPEND);
  Require(ftruncate(_file.Number(), _size) == 0, _path);
}

void Journal::Rewrite() {
  std::string text;
  for (const auto& [key, record] : _records) text += LineOf(key, record);

  const std::string name = _path.string() + ".new";
  try {
    File file(name, O_WRONLY | O_APPEND | O_TRUNC);
    file.Append(text);
    Require(fsync(file.Number()) == 0, name);
    rename(name, _path);
    _file = std::move(file);
  } catch (const std::system_error&) {
    unlink(name.c_str());  // half a file would take the last room on the disk
    throw;
  }

  constexpr int64_t leastSize = 8 << 20;
  _size = int64_t(text.size());
  _sizeToRewrite = std::max(leastSize, 4 * _size);
}

void Journal::Save(const std::string& key, Json record) {
  if (!_path.empty()) Append(LineOf(key, record));
  _records[key] = std::move(record);
  if (_size > _sizeToRewrite) Shrink();
}

// All is saved already: where there is no room for a second file, the first one goes on.
void Journal::Shrink() {
  try {
    Rewrite();
  } catch (const std::system_error& error) {
    std::cerr << _path << " stays as long as it is. " << error.what() << "\n";
    _sizeToRewrite = 2 * _size;
  }
}

void Journal::Append(const std::string& line) {
  try {
    _file.Append(line);
  } catch (const std::system_error&) {
    // The next line must not join half of this one.
    if (ftruncate(_file.Number(), _size) != 0) std::cerr << _path << " may hold a damaged record\n";
    throw;
  }
  _size += int64_t(line.size());
}

}  // namespace backend
