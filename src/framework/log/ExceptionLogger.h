#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "EventThinner.h"
#include "LogFilter.h"
#include "engine/Log.h"
#include "framework/json/Json.h"

namespace framework {

class IExceptionSender {
 public:
  virtual ~IExceptionSender() = default;
  virtual void SendException(const JsonObject& data) = 0;
};

// Reports the errors and important warnings of the log, with facts about the device; not those that come
// again and again.
class ExceptionLogger {
 public:
  ExceptionLogger(std::shared_ptr<IExceptionSender> sender, std::string gameVersion,
                  int maxSameExceptionCountInPeriod, int sameExceptionPeriod,
                  std::shared_ptr<ILogFilter> logFilter);
  virtual ~ExceptionLogger() = default;

  void Report(const engine::Log::Line& line);  // for a line that isn't in the log
  void Dispose() { _written.Drop(); }
  void SetGameVersion(std::string version) { _gameVersion = std::move(version); }
  void SetLogFilter(std::shared_ptr<ILogFilter> filter) { _logFilter = std::move(filter); }

  // Errors of one place have one tag, whatever they say.
  static uint32_t CalcThinnerTag(std::string_view message, std::string_view stackTrace,
                                 engine::Log::Level type);
  static std::string GetSupportedTextures(const std::vector<std::string>& interestingFormats);
  static std::string SupportedAlphaTextures();
  // What every report tells of the device that it comes from.
  static JsonObject DescribeDevice();

 protected:
  virtual void SendError(const engine::Log::Line& line);
  virtual bool CanBeOmmitted(const engine::Log::Line& line);
  virtual JsonObject CreateErrorData(const engine::Log::Line& line);

 private:
  bool IsImportant(const engine::Log::Line& line) const;

  std::shared_ptr<IExceptionSender> _sender;
  std::string _gameVersion;  // empty before it is known
  EventThinner<uint32_t> _thinner;
  std::shared_ptr<ILogFilter> _logFilter;  // without one no warning matters
  bool _isReporting = false;
  engine::Connection _written;
};

}  // namespace framework
