// Purchases in the store: the order, and what follows once it is paid.
#include "net/ProtoDef.h"
#include "proto/ConfigMsg.pb.h"
#include "proto/PaymentMsg.pb.h"
#include "standin/Payment.h"
#include "standin/Requests.h"

namespace {

constexpr char OrderForm[] = "order-%d-%d-%d";

// The order's id says what was ordered, so that nothing has to be kept until it is paid.
pb::GetOrderIdResp Order(Player&, const pb::GetOrderIdReq& request) {
  char id[64];
  std::snprintf(id, sizeof id, OrderForm, request.type(), request.purchaseid(),
                std::atoi(request.productid().c_str()));
  pb::GetOrderIdResp reply;
  reply.set_orderid(id);
  reply.set_purchaseid(request.purchaseid());
  reply.set_type(request.type());
  reply.set_productid(request.productid());
  reply.set_talkid(request.talkid());
  return reply;
}

const Requests requests{{ProtoDef::KESHOV_PAY, Order}};

}  // namespace

void FinishPayment(Player& player, const std::string& order, double price) {
  int type = 0, purchase = 0, product = 0;
  if (std::sscanf(order.c_str(), OrderForm, &type, &purchase, &product) != 3)
    throw Refusal("no such order: " + order);
  constexpr double GoldPerDollar = 100;
  auto gold = static_cast<int>(price * GoldPerDollar);
  pb::PayResponseMsg paid;
  paid.set_purchaseid(purchase);
  paid.set_productid(std::to_string(product));
  paid.set_orderid(order);
  constexpr int kVipBox = 5;
  *paid.mutable_reward() =
      player.Reward(type == kVipBox ? SellVipBox(player, purchase) : Amounts{{Player::Gold, gold}});
  player.Push(ProtoDef::PUSH_PAYRESPONSE, paid);
  OpenBankPlans(player);
}
