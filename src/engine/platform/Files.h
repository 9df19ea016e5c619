#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

// The app's own files, which outlive the run: "notifications.txt", "events/sales.json". They lie in the
// world's folder, and no other user of the machine can read them. A name that leads out of it is an error,
// and so is a disk that fails.
class Files {
 public:
  static bool Exists(std::string_view name);
  static std::optional<std::string> Read(std::string_view name);
  // The new text replaces the file whole or not at all, whatever happens meanwhile.
  static void Write(std::string_view name, std::string_view content);
  // The same without waiting for the disk, for what is written while the player plays. A power cut may undo
  // the change.
  static void WriteQuickly(std::string_view name, std::string_view content);
  static bool Delete(std::string_view name);                      // false if there was none
  static std::optional<double> ChangedAt(std::string_view name);  // seconds since 1970
};

// For files anywhere on the disk.
std::string ReadFile(const std::string& path);
// Lets a finished file take the place of another, once its text is safe on the disk.
void MoveIntoPlace(const std::string& finished, const std::string& path);
// When a file was changed, in seconds since 1970. The game's files go by its own clock, like all else.
double TimeOfFile(const std::string& path);
void SetTimeOfFile(const std::string& path, double utc);

}  // namespace engine
