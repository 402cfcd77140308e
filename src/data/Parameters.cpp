/*
 * Reads cells of ConfParameter by name and parses them at every call, so nothing is kept here and
 * a reloaded table counts at once.
 */
#include "data/Parameters.h"

#include "data/ConfigLoader.h"
#include "data/tables/Cells.h"
#include "data/tables/SystemTables.h"
#include "engine/text/Text.h"

namespace {

// The type of the fallback decides what the text is parsed as.
template<class Number>
Number Read(std::string_view name, Number fallback) {
  return Text::Parse<Number>(Parameters::Text(name)).value_or(fallback);
}

}  // namespace

std::string_view Parameters::Text(std::string_view name) {
  auto* row = ConfigLoader::Get<ConfParameter>().dict.TryGetValue(name);
  return row ? row->Value : std::string_view();
}

int Parameters::Int(std::string_view name, int fallback) {
  return Read(name, fallback);
}

int64_t Parameters::Long(std::string_view name, int64_t fallback) {
  return Read(name, fallback);
}

float Parameters::Float(std::string_view name, float fallback) {
  return Read(name, fallback);
}

std::vector<int> Parameters::Ints(std::string_view name, char separator) {
  return NumberList(Text(name), separator);
}

Parameters::Price Parameters::Cost(std::string_view name) {
  // Fewer than two numbers give id 0 and count 0; those after the second are ignored, so "5,6,7"
  // is 6 of id 5.
  const std::vector<int> numbers = Ints(name);
  return numbers.size() < 2 ? Price() : Price{numbers[0], numbers[1]};
}
