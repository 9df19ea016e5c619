/*
 * Works out how many packs are left from formulas that come with the configuration. Sum, Product
 * and Operand call each other in order of precedence and eat the text in _rest from the front;
 * anything wrong throws, which Evaluate turns into no value. OnRead replaces formulas that fail at
 * once, and PackagesLeft evaluates the others anew at each call, so the count follows the time.
 */
#include "BlackFriday.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <stdexcept>

#include "framework/log/Log.h"

namespace events::black_friday {

namespace {

// Reads a formula from left to right. What has no value is an error.
class Formula {
 public:
  Formula(std::string_view text, int64_t t, int64_t r) : _rest(text), _t(double(t)), _r(double(r)) {}

  // The fraction is dropped, but 0.29 times 100 is 29.
  int64_t Value() {
    constexpr double greatest = 1e15, error = 1e-6;
    const double value = Sum();
    // Text that remains, as in "R R", is an error. The bound also refuses infinity and NaN, and
    // keeps the cast within int64_t.
    Require(Next() == 0 && std::abs(value) < greatest);
    // As doubles, 0.29 * 100 is 28.999999999999996, which floor alone would make 28. Negative
    // values go down: -6.5 becomes -7.
    return int64_t(std::floor(value + error));
  }

 private:
  static void Require(bool isFine) {
    if (!isFine) throw std::domain_error("It has no value");
  }
  // Skips blanks and looks at the next sign without taking it.
  char Next() {
    _rest.remove_prefix(std::min(_rest.find_first_not_of(' '), _rest.size()));
    return _rest.empty() ? '\0' : _rest.front();
  }
  bool Take(char sign) {
    if (Next() != sign) return false;
    _rest.remove_prefix(1);
    return true;
  }

  double Sum() {
    double sum = Product();
    for (;;) {
      if (Take('+'))
        sum += Product();
      else if (Take('-'))
        sum -= Product();
      else
        return sum;
    }
  }
  double Product() {
    double product = Operand();
    for (;;) {
      if (Take('*')) {
        product *= Operand();
      } else if (Take('/')) {
        const double divisor = Operand();
        Require(divisor != 0);
        product /= divisor;
      } else {
        return product;
      }
    }
  }
  double Operand() {
    constexpr int deepest = 100;
    // Brackets and minus signs nest through here, so this bounds the recursion before the stack
    // runs out. A long chain such as 1+1+1 doesn't get deeper.
    Require(++_depth < deepest);
    const double value = ReadOperand();
    --_depth;
    return value;
  }
  double ReadOperand() {
    if (Take('T')) return _t;
    if (Take('R')) return _r;
    if (Take('-')) return -Operand();
    double value = 0;
    if (Take('(')) {
      value = Sum();
      Require(Take(')'));
    } else {
      // Keeps from_chars from reading "inf" or "nan". Of "1e3" the fixed format takes just the 1,
      // and the rest then fails in Value.
      Require(Next() == '.' || (Next() >= '0' && Next() <= '9'));
      const auto [end, error] =
          std::from_chars(_rest.data(), _rest.data() + _rest.size(), value, std::chars_format::fixed);
      Require(error == std::errc());
      _rest.remove_prefix(size_t(end - _rest.data()));
    }
    return value;
  }

  std::string_view _rest;
  double _t, _r;
  int _depth = 0;
};

}  // namespace

std::optional<int64_t> Evaluate(std::string_view formula, int64_t t, int64_t r) {
  try {
    return Formula(formula, t, r).Value();
  } catch (const std::domain_error&) {
    return std::nullopt;
  }
}

// A pack without a usable formula is sold out.
void BlackFridayConfig::OnRead(const framework::JsonObject&) {
  for (BlackFridayPurchase& pack : purchases) {
    // Tries the formula at the present time only. One such as "1/(T-10)" can still lose its value
    // later, and then PackagesLeft counts 0.
    if (Evaluate(pack.formulaQuantity, endIn.WholeLeft(), pack.quantityPurchases)) continue;
    framework::Log::Warning("Nobody knows how many of \"" + pack.productId + "\" are left: \"" +
                            pack.formulaQuantity + "\"");
    pack.formulaQuantity = "0";
  }
}

int BlackFridayConfig::PackagesLeft(const BlackFridayPurchase& pack) const {
  const auto left = Evaluate(pack.formulaQuantity, endIn.WholeLeft(), pack.quantityPurchases);
  return int(std::clamp<int64_t>(left.value_or(0), 0, 1'000'000));
}

int BlackFridayConfig::PackagesLeft() const {
  int sum = 0;
  for (const BlackFridayPurchase& pack : purchases) sum += PackagesLeft(pack);
  return sum;
}

}  // namespace events::black_friday
