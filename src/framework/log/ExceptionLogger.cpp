/*
 * Turns lines of the engine's log into error reports. The constructor connects to the log, and
 * from then on its lines go through Report: IsImportant picks by level and filter, CanBeOmmitted
 * drops repeats by their tag, and SendError hands the sender what CreateErrorData has put
 * together. A line passed to Report directly takes the same path. Dispose drops the connection to
 * the log, but doesn't stop such direct calls.
 */
#include "ExceptionLogger.h"

#include "Log.h"
#include "engine/World.h"
#include "engine/platform/Device.h"
#include "framework/device/DeviceId.h"
#include "framework/device/Platform.h"
#include "framework/frame/TimeUtils.h"
#include "framework/json/JsonText.h"
#include "framework/texts/StringUtils.h"
#include "framework/values/Errors.h"
#include "framework/values/HashUtils.h"
#include "framework/values/VersionExtension.h"

namespace framework {

using Level = engine::Log::Level;

ExceptionLogger::ExceptionLogger(std::shared_ptr<IExceptionSender> sender, std::string gameVersion,
                                 int maxSameExceptionCountInPeriod, int sameExceptionPeriod,
                                 std::shared_ptr<ILogFilter> logFilter)
    : _sender(std::move(sender)),
      _gameVersion(std::move(gameVersion)),
      _thinner(maxSameExceptionCountInPeriod, sameExceptionPeriod),
      _logFilter(std::move(logFilter)) {
  // Checked before connecting, so that no line can arrive without a sender. The callback holds
  // `this`, so the logger must stay at its address while connected.
  if (!_sender) throw ArgumentNullError("sender");
  _written =
      engine::World::Current().log.Written.Connect([this](const engine::Log::Line& line) { Report(line); });
}

// What goes wrong while an error is reported isn't reported in turn.
void ExceptionLogger::Report(const engine::Log::Line& line) {
  // A line written while a report is under way, such as an error logged by the sender, comes back
  // here and is dropped. Unimportant lines leave before the thinner counts them.
  if (_isReporting || !IsImportant(line)) return;
  _isReporting = true;
  engine::World::Current().Guard([&] {
    if (!CanBeOmmitted(line)) SendError(line);
  });
  _isReporting = false;
}

bool ExceptionLogger::IsImportant(const engine::Log::Line& line) const {
  // A warning needs the filter's consent, a plain Log line is never reported, and the other levels
  // always pass.
  if (line.level == Level::Warning)
    return _logFilter && _logFilter->IsImportantWarning(line.message, line.stack);
  return line.level != Level::Log;
}

void ExceptionLogger::SendError(const engine::Log::Line& line) {
  _sender->SendException(CreateErrorData(line));
}

bool ExceptionLogger::CanBeOmmitted(const engine::Log::Line& line) {
  // Asking also counts the line, so ask once for each. With a count of 1 and a period of 60, lines
  // at 0, 40 and 70 seconds give one report: the line at 40 is left out, but the period runs anew
  // from it.
  return _thinner.IsShouldBeOmitted(CalcThinnerTag(line.message, line.stack, line.level), true);
}

uint32_t ExceptionLogger::CalcThinnerTag(std::string_view message, std::string_view stackTrace, Level type) {
  // The message matters only without a stack, and the level only without both, so that an empty
  // line still has a tag.
  if (!stackTrace.empty()) return JenkinsHash::Generate(stackTrace);
  return message.empty() ? uint32_t(type) : JenkinsHash::Generate(message);
}

std::string ExceptionLogger::GetSupportedTextures(const std::vector<std::string>& interestingFormats) {
  std::vector<std::string> supported;
  for (const auto& format : interestingFormats)
    if (engine::Device::Facts().Supports(format)) supported.push_back(format);
  return StringUtils::Join(supported, ", ");
}

std::string ExceptionLogger::SupportedAlphaTextures() {
  return GetSupportedTextures(
      {"RGBA32", "BGRA32", "RGBA4444", "ETC2_RGBA8", "PVRTC_RGBA4", "DXT5", "ASTC_4x4", "ETC2_RGBA8"});
}

JsonObject ExceptionLogger::DescribeDevice() {
  const engine::DeviceFacts& facts = engine::Device::Facts();
  return {{"deviceId", DeviceId::GetDeviceId()},
          {"supportedAlphaTextures", SupportedAlphaTextures()},
          {"deviceModel", facts.model},
          {"graphicsDeviceName", facts.graphicsName},
          {"graphicsDeviceVendor", facts.graphicsVendor},
          {"graphicsDeviceVersion", facts.graphicsVersion},
          {"graphicsMemorySize", facts.graphicsMemory},
          {"operatingSystem", facts.system},
          {"engineVersion", Platform::engineVersion},
          {"graphicsShaderLevel", facts.shaderLevel},
          {"maxTextureSize", facts.largestTexture},
          {"processorCount", facts.processorCount},
          {"processorType", facts.processor},
          {"supportedRenderTargetCount", facts.renderTargets},
          {"supports3DTextures", facts.has3DTextures},
          {"systemMemorySize", facts.memory}};
}

JsonObject ExceptionLogger::CreateErrorData(const engine::Log::Line& line) {
  const engine::DeviceFacts& facts = engine::Device::Facts();
  JsonObject data = DescribeDevice();
  // An empty version gives the number 0 and isn't parsed. The message is masked here because a
  // line can reach the engine's log without passing through Log; the lines of the buffer were
  // masked before Log added them.
  for (const auto& [key, value] :
       JsonObject{{"clientUtcUnixTime", TimeUtils::GetTimeStampAsLong()},
                  {"currentSceneName", engine::World::Current().scenes.Active().name},
                  {"deviceName", facts.name},
                  {"deviceType", engine::NameOf(facts.kind)},
                  {"version_apk", _gameVersion},
                  {"version_apk_int",
                   _gameVersion.empty() ? 0 : VersionExtension::ToInt32(Version::Parse(_gameVersion))},
                  {"InternetReachability", engine::NameOf(facts.reachability)},
                  {"LogType", engine::NameOf(line.level)},
                  {"Platform", Platform::Os()},
                  {"EngineVersion", Platform::engineVersion},
                  {"Log", Log::GetBuffer(true)},
                  {"message", HideSecrets(line.message)},
                  {"stack", line.stack},
                  {"currentManagedThreadId", Platform::CurrentManagedThreadId()}})
    data.Set(key, value);
  return data;
}

}  // namespace framework
