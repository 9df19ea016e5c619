#pragma once

#include <fmt/core.h>

#include <exception>
#include <functional>
#include <string>
#include <string_view>

namespace engine {
class SceneObject;
}

// The log that the whole game writes to, from any thread. Lines go to the engine's log, and the last 100
// are kept for error reports; secrets in them aren't shown. Each operation takes a message, or a format and
// its arguments:
//
//   Log::Trace("Bundle {0} is loaded", name);
namespace framework::Log {

void Trace(std::string_view message);
void Warning(std::string_view message);
void WarningWitoutStack(std::string_view message);
void WarningIfFail(const std::function<bool()>& test, std::string_view message);
void Error(std::string_view message);
void Error(const engine::SceneObject& context, std::string_view message);  // shows the object it is about
void ErrorWitoutStack(std::string_view message);
// A line that begins with its group. "Trace", "Warning" and "Error" are written at their own level.
void Write(std::string_view group, std::string_view message);

// The last lines of the log, each with its line end.
std::string GetBuffer(bool newestFirst);

// For errors that are caught and not thrown on: the game's reporter gets them as soon as there is one.
void WriteException(const std::exception_ptr& error = std::current_exception(), bool sendLocalState = false);
void InitExceptionLogger(std::function<void(const std::exception_ptr& error, bool sendLocalState)> logger);

template <class... Args>
using Format = fmt::format_string<std::type_identity_t<Args>...>;

template <class First, class... Rest>
void Trace(Format<First, Rest...> format, First&& first, Rest&&... rest) {
  Trace(fmt::format(format, std::forward<First>(first), std::forward<Rest>(rest)...));
}
template <class First, class... Rest>
void Warning(Format<First, Rest...> format, First&& first, Rest&&... rest) {
  Warning(fmt::format(format, std::forward<First>(first), std::forward<Rest>(rest)...));
}
template <class First, class... Rest>
void WarningWitoutStack(Format<First, Rest...> format, First&& first, Rest&&... rest) {
  WarningWitoutStack(fmt::format(format, std::forward<First>(first), std::forward<Rest>(rest)...));
}
template <class First, class... Rest>
void WarningIfFail(const std::function<bool()>& test, Format<First, Rest...> format, First&& first,
                   Rest&&... rest) {
  WarningIfFail(test, fmt::format(format, std::forward<First>(first), std::forward<Rest>(rest)...));
}
template <class First, class... Rest>
void Error(Format<First, Rest...> format, First&& first, Rest&&... rest) {
  Error(fmt::format(format, std::forward<First>(first), std::forward<Rest>(rest)...));
}
template <class First, class... Rest>
void ErrorWitoutStack(Format<First, Rest...> format, First&& first, Rest&&... rest) {
  ErrorWitoutStack(fmt::format(format, std::forward<First>(first), std::forward<Rest>(rest)...));
}
template <class First, class... Rest>
void Write(std::string_view group, Format<First, Rest...> format, First&& first, Rest&&... rest) {
  Write(group, fmt::format(format, std::forward<First>(first), std::forward<Rest>(rest)...));
}

}  // namespace framework::Log
