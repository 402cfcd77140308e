#include "sdk/StorePrices.h"

#include "data/ConfigLoader.h"
#include "data/tables/PurchaseTables.h"
#include "engine/text/Text.h"
#include "sdk/SDKManager.h"

namespace {

const SDK2CGoodsInfo* ToldByStore(const ConfPurchase::Item& row) {
  return SDKManager::instance().currencyDic.TryGetValue(std::string(row.ProductId));
}

// "US$" of "US$ 1,234.50".
std::string CurrencyOf(std::string_view price) {
  constexpr std::string_view kNumber = "0123456789,.";
  size_t start = price.find_first_not_of(kNumber);
  if (start == price.npos) return {};
  return std::string(Text::Trim(price.substr(start, price.find_first_of(kNumber, start) - start)));
}

}  // namespace

std::string StorePrices::GetPrice(int id) {
  auto* row = ConfigLoader::Row<ConfPurchase>(id);
  if (!row) return {};
  if (auto* product = ToldByStore(*row)) return product->price;
  return Concat("$ ", row->US);
}

std::string StorePrices::GetPrice(int id, int discount) {
  auto* row = ConfigLoader::Row<ConfPurchase>(id);
  if (!row) return {};
  auto* product = ToldByStore(*row);
  auto millionths = product ? Text::Parse<int64_t>(product->price_currency_code) : std::nullopt;
  if (!millionths) return Concat("$ ", RoundToEven(row->US * discount / 100));
  return Concat(CurrencyOf(product->price),
                RoundToEven(static_cast<double>(*millionths) / 1e6 * discount / 100));
}
