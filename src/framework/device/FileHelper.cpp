#include "FileHelper.h"

#include <fmt/core.h>
#include <unicode/unistr.h>

#include <cstring>
#include <filesystem>
#include <fstream>

#include "engine/World.h"
#include "engine/platform/Files.h"
#include "framework/log/DebugUtils.h"
#include "framework/values/Errors.h"

namespace framework {

namespace fs = std::filesystem;

std::string FileHelper::Decode(std::string_view bytes) {
  const bool isUtf16 = bytes.starts_with("\xFF\xFE") || bytes.starts_with("\xFE\xFF");
  if (bytes.starts_with("\xEF\xBB\xBF")) bytes.remove_prefix(3);
  const int32_t length = int32_t(bytes.size());
  const icu::UnicodeString decoded(bytes.data(), length, isUtf16 ? "UTF-16" : "UTF-8");
  std::string text;
  return decoded.toUTF8String(text);
}

bool FileHelper::ReadFile(const std::string& filePath, std::string& content, bool throwException) {
  try {
    content = Decode(engine::ReadFile(filePath));
    return true;
  } catch (const std::exception&) {
    if (throwException) throw;
    content.clear();
    return false;
  }
}

int64_t FileHelper::ReadFile(const std::string& filePath, std::vector<uint8_t>& content) {
  try {
    const std::string bytes = engine::ReadFile(filePath);
    if (content.size() < bytes.size()) content.resize(bytes.size());
    std::ranges::copy(bytes, content.begin());
    return int64_t(bytes.size());
  } catch (const std::exception&) {
    return 0;
  }
}

int64_t FileHelper::GetFileSize(const std::string& filePath) {
  std::error_code error;
  const auto size = fs::file_size(filePath, error);
  return error ? 0 : int64_t(size);
}

static void Copy(const fs::path& source, const fs::path& target, std::string_view without) {
  if (EnumUtils::EqualsIgnoringCase(fs::absolute(source).native(), fs::absolute(target).native())) return;
  // Listed before anything is copied, for the target may lie within the source.
  const std::vector<fs::directory_entry> entries(begin(fs::recursive_directory_iterator(source)), {});
  fs::create_directories(target);
  for (const auto& entry : entries) {
    const fs::path copy = target / entry.path().lexically_relative(source);
    if (entry.is_directory())
      fs::create_directories(copy);
    else if (without.empty() || copy.extension() != without)
      fs::copy_file(entry.path(), copy, fs::copy_options::overwrite_existing);
  }
}

void FileHelper::CopyAll(const std::string& sourceDir, const std::string& targetDir) {
  Copy(sourceDir, targetDir, "");
}
void FileHelper::CopyAllExceptMetaFile(const std::string& sourceDir, const std::string& targetDir) {
  Copy(sourceDir, targetDir, ".meta");
}

static void Warn(std::string_view message) {
  engine::World::Current().log.Write(engine::Log::Level::Warning, message);
}

void SaveLoad::SaveFile(const std::string& filePath, const JsonObject& object, bool usePersistentDir) {
  DebugUtils::Log("Writing Stream to Disk. File name: " + filePath);
  try {
    const std::string text = object.ToString();
    if (usePersistentDir) return engine::Files::Write(filePath, text);
    std::ofstream file(filePath, std::ios::binary);
    if (!file.write(text.data(), std::streamsize(text.size())).flush()) throw Error(std::strerror(errno));
  } catch (const std::exception& error) {
    Warn(fmt::format("Save.SaveFile(): Failed to serialize object to a file {} (Reason: {})", filePath,
                     error.what()));
  }
}

JsonObject SaveLoad::LoadFile(const std::string& filePath, bool usePersistentDir) {
  DebugUtils::Log("Reading Stream from Disk. " + filePath);
  try {
    if (usePersistentDir ? engine::Files::Exists(filePath) : fs::exists(filePath))
      return JsonObject(usePersistentDir ? *engine::Files::Read(filePath) : engine::ReadFile(filePath));
    Warn("[SaveLoad.LoadFile] file not found: " + filePath);
  } catch (const std::exception& error) {
    Warn(fmt::format("SaveLoad.LoadFile(): Failed to deserialize a file {} (Reason: {})", filePath,
                     error.what()));
  }
  return nullptr;
}

}  // namespace framework
