#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <utility>

#include "Json.h"

namespace backend {

// Records by key, kept in a file. The program may be killed at any moment: what was saved stays as it was
// saved, and a record half written is forgotten. A file with damaged records is kept beside the new one, as
// "FILE.damaged".
class Journal {
 public:
  using Records = std::map<std::string, Json, std::less<>>;

  // Without a file the records live as long as this object.
  explicit Journal(std::filesystem::path file);

  const Records& All() const { return _records; }
  void Save(const std::string& key, Json record);

 private:
  // Closes itself.
  class File {
   public:
    File() = default;
    File(const std::filesystem::path& path, int flags);
    File(File&& other) noexcept : _number(std::exchange(other._number, -1)) {}
    File& operator=(File&& other) noexcept {
      std::swap(_number, other._number);
      return *this;
    }
    ~File();
    int Number() const { return _number; }
    void Append(std::string_view text) const;

   private:
    int _number = -1;
  };

  void Lock();
  void Load();
  void KeepDamaged() const;
  void GoOn();
  void Rewrite();
  void Shrink();
  void Append(const std::string& line);

  std::filesystem::path _path;
  Records _records;
  File _lock;
  File _file;
  int64_t _size = 0;  // of the whole lines
  int64_t _sizeToRewrite = 0;
};

}  // namespace backend
