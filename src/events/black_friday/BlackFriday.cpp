#include "BlackFriday.h"

#include <algorithm>
#include <charconv>
#include <limits>
#include <stdexcept>

#include "framework/log/Log.h"

namespace events::black_friday {

namespace {

// Reads a formula from left to right. What has no value is an error.
class Formula {
 public:
  Formula(std::string_view text, int64_t t, int64_t r) : _rest(text), _t(t), _r(r) {}

  int64_t Value() {
    const int64_t value = Sum();
    Require(Next() == 0);
    return value;
  }

 private:
  static void Require(bool isFine) {
    if (!isFine) throw std::domain_error("It has no value");
  }
  char Next() {
    _rest.remove_prefix(std::min(_rest.find_first_not_of(' '), _rest.size()));
    return _rest.empty() ? '\0' : _rest.front();
  }
  bool Take(char sign) {
    if (Next() != sign) return false;
    _rest.remove_prefix(1);
    return true;
  }

  int64_t Sum() {
    int64_t sum = Product();
    for (;;) {
      if (Take('+'))
        Require(!__builtin_add_overflow(sum, Product(), &sum));
      else if (Take('-'))
        Require(!__builtin_sub_overflow(sum, Product(), &sum));
      else
        return sum;
    }
  }
  int64_t Product() {
    int64_t product = Operand();
    for (;;) {
      if (Take('*')) {
        Require(!__builtin_mul_overflow(product, Operand(), &product));
      } else if (Take('/')) {
        const int64_t divisor = Operand();
        Require(divisor != 0 && (divisor != -1 || product != std::numeric_limits<int64_t>::min()));
        product /= divisor;
      } else {
        return product;
      }
    }
  }
  int64_t Operand() {
    constexpr int deepest = 100;
    Require(++_depth < deepest);
    const int64_t value = ReadOperand();
    --_depth;
    return value;
  }
  int64_t ReadOperand() {
    int64_t value = 0;
    if (Take('T')) return _t;
    if (Take('R')) return _r;
    if (Take('-')) {
      Require(!__builtin_sub_overflow(int64_t(0), Operand(), &value));
    } else if (Take('(')) {
      value = Sum();
      Require(Take(')'));
    } else {
      Next();
      const auto [end, error] = std::from_chars(_rest.data(), _rest.data() + _rest.size(), value);
      Require(error == std::errc());
      _rest.remove_prefix(size_t(end - _rest.data()));
    }
    return value;
  }

  std::string_view _rest;
  int64_t _t, _r;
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
