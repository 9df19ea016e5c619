#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

#include "engine/Ref.h"

namespace framework {

// A call that one can compare, as a plain function can't: two are the same when they run the same operation
// on the same object. The call does nothing once its object is gone.
//
//   timer.AddTickTimer({this, &Clock::Tick}, 1);
//   timer.Remove({this, &Clock::Tick});
//
// Any other function is only the same as its own copies: keep one to remove it.
template <class... Args>
class Callback {
 public:
  Callback() = default;
  Callback(std::nullptr_t) {}
  template <std::derived_from<engine::Object> T, class Base>
  requires std::derived_from<T, Base> Callback(T* target, void (Base::*operation)(Args...))
      : _target(target), _operation(static_cast<Operation>(operation)) {}
  template <std::invocable<Args...> Call>
  requires(!std::same_as<Call, Callback>) Callback(Call call)
      : _function(std::make_shared<Function>(std::move(call))),
        _target(_function.get()),
        _operation(static_cast<Operation>(&Function::Run)) {}

  explicit operator bool() const { return bool(_target); }
  void operator()(Args... args) const {
    if (const Callback kept = *this) (kept._target.Get()->*kept._operation)(std::forward<Args>(args)...);
  }
  bool operator==(const Callback& other) const {
    return _target == other._target && _operation == other._operation;
  }

 private:
  using Operation = void (engine::Object::*)(Args...);
  struct Function : engine::Object {
    explicit Function(std::function<void(Args...)> call) : call(std::move(call)) {}
    void Run(Args... args) { call(std::forward<Args>(args)...); }
    std::function<void(Args...)> call;
  };

  std::shared_ptr<Function> _function;
  engine::Ref<engine::Object> _target;
  Operation _operation = nullptr;
};

}  // namespace framework
