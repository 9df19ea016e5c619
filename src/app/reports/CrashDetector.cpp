/*
 * Ties a file to the time the game is watched: Start reports a file it finds and writes a new one,
 * UpdateInfo refreshes it, and Stop deletes it. _isWatching makes a repeated Start or Stop do
 * nothing, so OnQuit followed by OnDestroy stops once.
 */
#include "CrashDetector.h"

#include <fmt/chrono.h>

#include "engine/World.h"
#include "engine/platform/Files.h"
#include "framework/frame/PersistentGameObject.h"
#include "framework/frame/TimeUtils.h"
#include "framework/log/ExceptionLogger.h"
#include "framework/log/Log.h"

namespace app {

REGISTER(CrashDetector)

using engine::Files;
using framework::DateTime;
namespace PersistentGameObject = framework::PersistentGameObject;
namespace Log = framework::Log;

static const engine::PerWorld<engine::Ref<CrashDetector>> detector;

void CrashDetector::Init() {
  if (!*detector) *detector = &PersistentGameObject::Instance().AddChild(GO_NAME).Add<CrashDetector>();
}

static std::string Write(const DateTime& time) {
  return fmt::format("{:%m/%d/%Y %H:%M:%S}", fmt::gmtime(framework::TimeUtils::ToTimeStampAsLong(time)));
}

// The first part of a text, without half a letter at its end.
static std::string_view Cut(std::string_view text, size_t size) {
  // From here on text[size] is the first byte left out. While it continues a UTF-8 letter, the cut
  // moves left: "aé" has three bytes, and cut at 2 it becomes "a".
  if (text.size() <= size) return text;
  while (size > 0 && (text[size] & 0xC0) == 0x80) --size;
  return text.substr(0, size);
}

static void WriteFile() {
  constexpr size_t longestLog = 10240;
  // The last field is an empty text filled up to a line of 53 dashes.
  Files::WriteQuickly(CrashDetector::FILE_NAME,
                      fmt::format("{}\n{}\nSupported alpha textures: {}\n{}\n{:->53}\n",
                                  Write(DateTime::Now()), engine::World::Current().scenes.Active().name,
                                  framework::ExceptionLogger::SupportedAlphaTextures(),
                                  Cut(Log::GetBuffer(true), longestLog), ""));
}

static void ReportFile() {
  const auto text = Files::Read(CrashDetector::FILE_NAME);
  if (!text) return;
  // The file's last write is the latest moment the lost run is known to have lived.
  const double time = Files::ChangedAt(CrashDetector::FILE_NAME).value_or(0);
  // The report of the error takes the last lines of the log along.
  Log::Trace("{0} Between '{1}' and '{2}' With log:\r\n{3}", CrashDetector::MESSAGE,
             Write(framework::TimeUtils::FromUnixTimestamp(time).ToLocalTime()), Write(DateTime::Now()),
             *text);
  Log::ErrorWitoutStack(CrashDetector::MESSAGE);
}

void CrashDetector::UpdateInfo() {
  // Nothing is written while paused, as a file left then would look like a crash at the next
  // start.
  if (*detector && (*detector)->_isWatching) engine::World::Current().Guard(WriteFile);
}

void CrashDetector::OnPause(bool paused) {
  if (paused)
    Stop();
  else
    Start();
}

void CrashDetector::Start() {
  if (std::exchange(_isWatching, true)) return;
  Log::Trace("{0} Start", GO_NAME);
  // Has to come before WriteFile, which overwrites what the last run left. After a pause there is
  // nothing to report, because Stop has deleted the file.
  ReportFile();
  WriteFile();
}

void CrashDetector::Stop() {
  if (!std::exchange(_isWatching, false)) return;
  Log::Trace("{0} Stop", GO_NAME);
  Files::Delete(FILE_NAME);
}

}  // namespace app
