/*
 * Decides which errors become reports to the server and in what form. A thrown error comes in
 * through SendException, which makes a line of its message and stack. Reporter leaves out what is
 * no news, marks what is unimportant and adds its fields to the data, which Sender passes on to
 * the backend. Each world has one Reporter, made by the first Init, and it remembers the last
 * exception to recognize its echo in the log.
 */
#include "ExceptionLogger.h"

#include <algorithm>
#include <cctype>

#include "engine/ErrorStack.h"
#include "engine/World.h"
#include "framework/backend/BackEndRequest.h"
#include "framework/device/Platform.h"
#include "framework/log/ExceptionLogger.h"
#include "framework/log/Log.h"
#include "framework/texts/StringUtils.h"

namespace app {

using Line = engine::Log::Line;

// Nobody reads reports with it, unless they look for them.
static constexpr std::string_view unimportant = "[unimportant]";

static bool ContainsAny(std::string_view text, std::initializer_list<std::string_view> parts) {
  return std::ranges::any_of(parts, [&](std::string_view part) { return text.contains(part); });
}

static bool IsCodeOfAds(std::string_view word) {
  static constexpr std::string_view codes[] = {
      "web_interstitial", "app_in_fullscreen", "in_use", "no_ads", "skip", "call_limit"};
  return word.starts_with("ad_") || word.starts_with("ads_") || std::ranges::count(codes, word) > 0;
}

// Ads fail often, and nobody can help it.
static bool IsAboutAds(std::string_view message) {
  // The letter is taken as unsigned because isalnum isn't defined for negative values, which bytes
  // beyond ASCII can have.
  const auto isInWord = [](unsigned char letter) { return std::isalnum(letter) || letter == '_'; };
  // Compares whole words, with the underscore as a letter. "Ad failed: ad_not_ready" gives Ad,
  // failed and ad_not_ready, and the third one matches; "load_slot" is one word and doesn't. A
  // message that begins with another sign gives an empty first word, which matches nothing.
  for (auto begin = message.begin(); begin != message.end();) {
    const auto end = std::find_if_not(begin, message.end(), isInWord);
    if (IsCodeOfAds({begin, end})) return true;
    begin = std::find_if(end, message.end(), isInWord);
  }
  return false;
}

static std::string MarkUnimportant(std::string message) {
  const bool isInactivePromo = message.contains("'PromoPigWindowContent(Clone)' is inactive!");
  const bool isMarked = message.contains(unimportant);
  // The spelling has to stay that of the messages, as they are compared letter by letter.
  const bool isOfTheNetwork = ContainsAny(message, {"Unknown Error", "504 Gateway Timeout Responce"});
  if (isInactivePromo || (!isMarked && isOfTheNetwork)) message.insert(0, unimportant);
  return message;
}

namespace {

struct Sender : framework::IExceptionSender {
  void SendException(const framework::JsonObject& data) override {
    framework::BackEndRequest::ReportOneWay("systemCommands.trackException", data);
  }
};

class Reporter : public framework::ExceptionLogger {
 public:
  static constexpr int MAXIMUM_SAME_EVENTS = 5;
  static constexpr int IN_PERIOD = 60;  // seconds

  Reporter()
      : framework::ExceptionLogger(std::make_shared<Sender>(), "", MAXIMUM_SAME_EVENTS, IN_PERIOD, nullptr) {}

 private:
  bool CanBeOmmitted(const Line& line) override {
    // IsToldAgain has to be asked first, because it also notes each exception. Behind the other
    // checks it would miss those they leave out, and their echo in the log would be reported.
    return IsToldAgain(line) || framework::ExceptionLogger::CanBeOmmitted(line) ||
           line.message.contains("FSB") || IsAboutAds(line.message);
  }
  framework::JsonObject CreateErrorData(const Line& line) override {
    framework::JsonObject data = framework::ExceptionLogger::CreateErrorData(line);
    // Starts from the message in data, not from line, to keep what the base class has made of it.
    const std::string message = MarkUnimportant(data.GetString("message"));
    data.Set("message", message);
    // Goes by the mark wherever it comes from, so errors logged with it, such as that of
    // CrashDetector, count too.
    data.Set("isDelete", message.contains(unimportant));
    data.Set("platform", framework::Platform::Os());
    data.Set("npotSupport", false);
    return data;
  }
  // Who hears of an error at once often logs it, too: "Request user data error: Field not found."
  bool IsToldAgain(const Line& line) {
    const uint64_t frame = engine::World::Current().Now().frame;
    // Without its last dot the example above ends with "Field not found", the text of the
    // exception, and is dropped if the frame is the same.
    const std::string_view message = framework::StringUtils::Trim(line.message, ".");
    // Every text ends with an empty one, so without the check of _error the lines of frame 0 would
    // be dropped before there was an exception.
    if (line.level != engine::Log::Level::Exception)
      return frame == _errorFrame && !_error.empty() && message.ends_with(_error);
    _error = message;
    _errorFrame = frame;
    return false;
  }

  std::string _error;  // of the last exception that was thrown
  uint64_t _errorFrame = 0;
};

}  // namespace

static const engine::PerWorld<std::unique_ptr<Reporter>> reporter;

void ExceptionLogger::Init() {
  if (*reporter) return;
  *reporter = std::make_unique<Reporter>();
  // The reporter has to be in place by now: SendException calls Init again, which then returns at
  // once.
  framework::Log::InitExceptionLogger(SendException);
}

void ExceptionLogger::SetGameVersion(const std::string& version) {
  Init();
  (*reporter)->SetGameVersion(version);
}

static std::string MessageOf(const std::exception_ptr& error) {
  try {
    std::rethrow_exception(error);
  } catch (const std::exception& known) {
    // An exception without a text is reported by the name of its type, so the message isn't empty.
    return *known.what() ? known.what() : typeid(known).name();
  } catch (...) {
    return "Unknown error";
  }
}

void ExceptionLogger::SendException(const std::exception_ptr& error, bool) {
  if (!error) return framework::Log::Error("Empty exception.");
  // Guard keeps an error that happens while reporting from reaching the caller.
  engine::World::Current().Guard([&] {
    Init();
    const Line line{engine::Log::Level::Exception, MessageOf(error), engine::StackOfLastError()};
    (*reporter)->Report(line);
    // A trace and not an error, which would itself be a line to report.
    framework::Log::Trace("Exception {0}:\n{1}", line.message, line.stack);
  });
}

}  // namespace app
