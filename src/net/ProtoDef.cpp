#include "net/ProtoDef.h"

#include <algorithm>

namespace {

constexpr std::string_view FullName(std::string_view name) {
  return name == "pb." ? "" : name;
}

constexpr Opcode kOpcodes[] = {
#define OPCODE(name, number, request, reply) \
  {number, #name, FullName("pb." #request), FullName("pb." #reply)},
#include "net/Opcodes.inc"
#undef OPCODE
};
static_assert(std::ranges::is_sorted(kOpcodes, {}, &Opcode::number));

}  // namespace

std::span<const Opcode> ProtoDef::All() {
  return kOpcodes;
}

const Opcode* ProtoDef::Find(int number) {
  auto found = std::ranges::lower_bound(kOpcodes, number, {}, &Opcode::number);
  return found != std::end(kOpcodes) && found->number == number ? found : nullptr;
}

const Opcode* ProtoDef::Find(std::string_view name) {
  auto found = std::ranges::find(kOpcodes, name, &Opcode::name);
  return found != std::end(kOpcodes) ? found : nullptr;
}

bool ProtoDef::IsPurchase(int number) {
  static constexpr int kPurchases[] = {QUEUE_BUY,
                                       MARKET_BUY_MERCHANT,
                                       RESOURCE_BUY,
                                       C2S_ITEM_BUY,
                                       C2S_ITEMSHOP_BUY,
                                       C2S_VIPSHOP_BUY,
                                       C2S_HEROSHARD_BUY,
                                       DailyTrainShopBuy,
                                       GIRL_SHOP_BUY,
                                       ZERO_BUY_GET_HERO,
                                       ALLIANCE_BUY_STORE_ITEM,
                                       BUY_BATTLE_PASS_LEVEL,
                                       USERSKIN_BUY_BY_RESOURCE};
  return std::ranges::find(kPurchases, number) != std::end(kPurchases);
}
