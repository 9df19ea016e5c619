#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "framework/json/Json.h"

namespace framework {

// Whole files and folders anywhere on the disk. What fails is told by the result.
namespace FileHelper {

bool ReadFile(const std::string& filePath, std::string& content, bool throwException = false);
// The length of the file; the buffer only grows.
int64_t ReadFile(const std::string& filePath, std::vector<uint8_t>& content);
int64_t GetFileSize(const std::string& filePath);
void CopyAll(const std::string& sourceDir, const std::string& targetDir);
void CopyAllExceptMetaFile(const std::string& sourceDir, const std::string& targetDir);
// A file's text, which is UTF-8 unless its first bytes say otherwise. What is none is replaced.
std::string Decode(std::string_view bytes);

}  // namespace FileHelper

// Keeps an object in a file, among the app's own ones unless told otherwise.
namespace SaveLoad {

void SaveFile(const std::string& filePath, const JsonObject& object, bool usePersistentDir = true);
// None when the file can't be read.
JsonObject LoadFile(const std::string& filePath, bool usePersistentDir = true);

}  // namespace SaveLoad

}  // namespace framework
