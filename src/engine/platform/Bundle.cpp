/*
 * Reads and writes content as a zip archive. Opening one only lists its entries by name, and Read
 * unpacks a single entry when asked. PackBundle sorts the names and gives each entry the same
 * date, so that neither the order of Paths nor the clock changes the bytes.
 */
#include "Bundle.h"

#include <zip.h>

#include <algorithm>
#include <map>
#include <stdexcept>
#include <tuple>

namespace engine {

namespace {

constexpr size_t largestFile = 256 << 20;  // a damaged file must not take all memory

using Zip = std::unique_ptr<zip_t, decltype(&zip_discard)>;

class Bundle : public Content {
 public:
  explicit Bundle(const std::string& path) : _path(path) {
    int error = 0;
    _zip.reset(zip_open(path.c_str(), ZIP_RDONLY, &error));
    if (!_zip) throw std::runtime_error("Not a bundle: " + path);
    // Later reads go by index. Of two entries with the same name the last one counts.
    for (zip_int64_t i = 0, count = zip_get_num_entries(_zip.get(), 0); i < count; ++i)
      if (const char* name = zip_get_name(_zip.get(), zip_uint64_t(i), 0)) _files[name] = zip_uint64_t(i);
  }

  std::optional<std::string> Read(std::string_view path) const override {
    const auto found = _files.find(path);
    if (found == _files.end()) return {};
    const std::unique_ptr<zip_file_t, decltype(&zip_fclose)> file(
        zip_fopen_index(_zip.get(), found->second, 0), zip_fclose);
    std::string content;
    char block[1 << 16];
    zip_int64_t length = file ? 0 : -1;
    // The length ends as 0 only when the entry was read to its end. It is negative when the entry
    // can't be opened or read, and still positive when the content outgrew the limit; both throw
    // below.
    while (file && content.size() <= largestFile && (length = zip_fread(file.get(), block, sizeof block)) > 0)
      content.append(block, size_t(length));
    if (length != 0) throw std::runtime_error("Damaged: " + found->first + " in " + _path);
    return content;
  }
  std::vector<std::string> Paths() const override {
    std::vector<std::string> paths;
    for (const auto& [path, index] : _files) paths.push_back(path);
    return paths;
  }

 private:
  std::string _path;
  Zip _zip{nullptr, zip_discard};
  std::map<std::string, zip_uint64_t, std::less<>> _files;
};

}  // namespace

std::unique_ptr<Content> OpenBundle(const std::string& path) { return std::make_unique<Bundle>(path); }

void PackBundle(const Content& content, const std::string& path) {
  Zip zip(zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr), zip_discard);
  const auto check = [&](bool succeeded, const std::string& what) {
    if (succeeded) return;
    const std::string why = zip ? zip_strerror(zip.get()) : "It can't be opened";
    throw std::runtime_error("Can't pack " + what + " into " + path + ": " + why);
  };
  check(bool(zip), "anything");
  std::vector<std::string> names = content.Paths();
  std::ranges::sort(names);
  std::vector<std::string> files;
  // Without this room the vector would move its strings as it grows, and the sources would point
  // at memory that is gone.
  files.reserve(names.size());  // the library reads the texts only when the bundle is written
  for (const std::string& name : names) {
    const std::string& file = files.emplace_back(content.Read(name).value());
    zip_source_t* source = zip_source_buffer(zip.get(), file.data(), file.size(), 0);
    const zip_int64_t index = zip_file_add(zip.get(), name.c_str(), source, ZIP_FL_ENC_UTF_8);
    check(index >= 0, name);
    constexpr zip_uint16_t firstDay = 1 << 5 | 1;  // the format has no earlier date
    check(zip_file_set_dostime(zip.get(), zip_uint64_t(index), 0, firstDay, 0) == 0, name);
  }
  check(zip_close(zip.get()) == 0, "the files");
  // A successful close has already freed the archive, so the pointer must be given up. After any
  // error zip_discard frees it instead and writes nothing.
  std::ignore = zip.release();
}

}  // namespace engine
