#pragma once

#include <stdexcept>
#include <string>

namespace framework {

// What callers of the framework can tell apart when something fails. The log adds the stack.
class Error : public std::runtime_error {
  using std::runtime_error::runtime_error;
};

// The object isn't in a state for the call.
class InvalidOperationError : public Error {
  using Error::Error;
};
class DisposedError : public InvalidOperationError {
  using InvalidOperationError::InvalidOperationError;
};

class ArgumentError : public Error {
 public:
  explicit ArgumentError(const std::string& message, std::string parameter = "")
      : Error(message), parameter(std::move(parameter)) {}
  std::string parameter;  // the name of the refused one
};
class ArgumentNullError : public ArgumentError {
 public:
  explicit ArgumentNullError(const std::string& parameter)
      : ArgumentError("Argument is missing: " + parameter, parameter) {}
};
class OutOfRangeError : public ArgumentError {
  using ArgumentError::ArgumentError;
};

class CastError : public Error {
  using Error::Error;
};
class FormatError : public Error {
  using Error::Error;
};
class OverflowError : public Error {
  using Error::Error;
};
class KeyNotFoundError : public Error {
  using Error::Error;
};
class NotSupportedError : public Error {
  using Error::Error;
};

}  // namespace framework
