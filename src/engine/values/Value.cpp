#include "engine/values/Value.h"

#include <charconv>
#include <cmath>

#include "engine/values/Concat.h"

namespace {
template<class T>
bool Parse(const std::string& text, T& out) {
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), out);
  // The whole text must be used up: "12px" fails, and so does "2.5" when read as an integer.
  return error == std::errc() && end == text.data() + text.size();
}
}  // namespace

int64_t Value::ToInt(int64_t fallback) const {
  if (auto* v = As<int32_t>()) return *v;
  if (auto* v = As<int64_t>()) return *v;
  if (auto* v = As<bool>()) return *v;
  if (auto* v = As<std::string>()) {
    int64_t parsed;
    return Parse(*v, parsed) ? parsed : fallback;
  }
  double number = ToDouble(std::nan(""));
  if (!(number >= -9.2e18 && number <= 9.2e18)) return fallback;
  return static_cast<int64_t>(number);
}

double Value::ToDouble(double fallback) const {
  if (auto* v = As<double>()) return *v;
  if (auto* v = As<float>()) return *v;
  if (auto* v = As<int32_t>()) return *v;
  if (auto* v = As<int64_t>()) return static_cast<double>(*v);
  if (auto* v = As<std::string>()) {
    double parsed;
    return Parse(*v, parsed) ? parsed : fallback;
  }
  return fallback;
}

bool Value::ToBool() const {
  if (auto* v = As<bool>()) return *v;
  if (auto* v = As<std::string>()) return *v == "true" || *v == "1";
  // Fractions are cut first, so 0.5 counts as false.
  return ToInt() != 0;
}

std::string Value::ToText() const {
  if (auto* v = As<std::string>()) return *v;
  if (auto* v = As<int32_t>()) return Concat(*v);
  if (auto* v = As<int64_t>()) return Concat(*v);
  if (auto* v = As<bool>()) return Concat(*v);
  if (auto* v = As<float>()) return Concat(*v);
  if (auto* v = As<double>()) return Concat(*v);
  return {};
}

const Value& Args::operator[](size_t index) const {
  // Static, so that the returned reference outlives the call.
  static const Value none;
  return index < items.size() ? items[index] : none;
}
