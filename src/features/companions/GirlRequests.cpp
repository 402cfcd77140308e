// What companions ask of the game server, and what it tells of them.
#include <algorithm>

#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "engine/values/Log.h"
#include "features/companions/UserGirl.h"
#include "features/companions/shared/GirlMainPanel.h"
#include "net/Ask.h"
#include "net/NetworkService.h"
#include "net/ProtoDef.h"
#include "proto/BeautyMsg.pb.h"
#include "startup/SceneLoader.h"
#include "startup/SideScene.h"
#include "ui/UIManager.h"

// GIRL_DRESS has no listener, as GirlDressRequest handles its answer on the spot. The answers to
// the other requests come in through the handlers bound here.
void UserGirl::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(MsgDef::MSG_LOGIN_SUCCESS_DATA, &UserGirl::OnRecvLogin);
  Listen(Packet(ProtoDef::GIRL_INFO), &UserGirl::OnRecvGirlInfo);
  Listen(Packet(ProtoDef::GIRL_CHANGE_NAME), &UserGirl::OnRecvGirlChangeName);
  Listen(Packet(ProtoDef::GIRL_SEND_ROSE), &UserGirl::OnRecvGirlSendRose);
  Listen(Packet(ProtoDef::GIRL_UP_EQUIP), &UserGirl::OnRecvGirlUpEquip);
  Listen(Packet(ProtoDef::GIRL_UP_STAR), &UserGirl::OnRecvGirlUpStar);
  Listen(Packet(ProtoDef::GIRL_COMPOSE_EQUIP), &UserGirl::OnRecvGirlComposeEquip);
  Listen(Packet(ProtoDef::GIRL_SHOP_INFO), &UserGirl::OnRecvGirlShopInfo);
  Listen(Packet(ProtoDef::GIRL_SHOP_REFRESH), &UserGirl::OnRecvGirlShopRefresh);
  Listen(Packet(ProtoDef::GIRL_SHOP_BUY), &UserGirl::OnRecvGirlShopBuy);
  Listen(Packet(ProtoDef::GIRL_MEET), &UserGirl::OnRecvGirlMeet);
  Listen(Packet(ProtoDef::GIRL_UP_LEVEL), &UserGirl::OnRecvGirlUpLevel);
  Listen(Packet(ProtoDef::PUSH_USERGIRL_UPDATE), &UserGirl::OnRecvUserGirlUpdate);
  Listen(Packet(ProtoDef::PUSH_USERGIRL_EQUIP_UPDATE), &UserGirl::OnRecvUserGirlEquipUpdate);
}

// ---- requests

// Their scene has nothing to show without them, nor a way out.
void UserGirl::GirlInfoRequest() {
  // The reply handler is left empty because OnRecvGirlInfo listens for the same packet.
  Ask(this, ProtoDef::GIRL_INFO, pb::BeautyInfosReq(), {}, [](int) {
    const bool isThere = SceneLoader::instance().Standing() == SceneLoader::GirlSceneName;
    // Leaves only when the player stands in their scene with no panel open. With a panel up there
    // is still something to show, and elsewhere there is nothing to leave.
    if (isThere && !GirlMainPanel::Shown()) SideScene::Leave();
  });
}

// Nothing changes on this side until the server answers: OnRecvGirlChangeName stores the name that
// the reply brings. The other requests that only call GameClientSend work the same way.
void UserGirl::GirlChangeNameRequest(int girlId, const std::string& name, int itemId, bool isUseGold) {
  pb::BeautyRenameReq request;
  request.set_beautyid(girlId);
  request.set_beautyname(name);
  request.set_itemid(itemId);
  request.set_immediately(isUseGold);
  NetworkService::GameClientSend(ProtoDef::GIRL_CHANGE_NAME, request);
}

void UserGirl::GirlSendRoseRequest(int girlId, int gear, int beishu) {
  pb::BeautySendRoseReq request;
  request.set_beautyid(girlId);
  request.set_gear(gear);
  request.set_count(beishu);
  NetworkService::GameClientSend(ProtoDef::GIRL_SEND_ROSE, request);
}

// The reply doesn't say which of the two changes it is about.
void UserGirl::GirlDressRequest(int girlId, int skinId, bool isNormal) {
  pb::BeautyDressReq request;
  request.set_beautyid(girlId);
  request.set_skinid(skinId);
  request.set_iscd(isNormal);
  // The lambda copies isNormal, since the answer comes long after this call has returned.
  Ask(this, ProtoDef::GIRL_DRESS, request, [=, this](const auto& reply) {
    OnRecvGirlDress(reply.beautyid(), reply.skinid(), reply.dresstime(), isNormal);
  });
}

void UserGirl::GirlMeetRequest(int girlId) {
  pb::BeautyMeetReq request;
  request.set_beautyid(girlId);
  NetworkService::GameClientSend(ProtoDef::GIRL_MEET, request);
}

void UserGirl::GirlUpStarRequest(int girlId) {
  pb::BeautyUpStarReq request;
  request.set_beautyid(girlId);
  NetworkService::GameClientSend(ProtoDef::GIRL_UP_STAR, request);
}

void UserGirl::GirlUpLevelRequest(int girlId) {
  // Gaining a level uses the same message types as gaining a star, here and in OnRecvGirlUpLevel;
  // the packet's id alone tells the two apart.
  pb::BeautyUpStarReq request;
  request.set_beautyid(girlId);
  NetworkService::GameClientSend(ProtoDef::GIRL_UP_LEVEL, request);
}

void UserGirl::GirlUpEquipRequest(int girlId, int index, bool useSuccedaneum) {
  pb::BeautyUpEquipReq request;
  request.set_beautyid(girlId);
  // Places count from 0 in the lists of GetGirlEquippedEquip but from 1 on the wire. Index 2 goes
  // out as part 3, which OnRecvGirlUpEquip stores as equippart3.
  request.set_partid(index + 1);
  request.set_ismagic(useSuccedaneum);
  NetworkService::GameClientSend(ProtoDef::GIRL_UP_EQUIP, request);
}

void UserGirl::GirlComposeEquipRequest(int equipId) {
  pb::BeautyComposeEquipReq request;
  request.set_toequipid(equipId);
  NetworkService::GameClientSend(ProtoDef::GIRL_COMPOSE_EQUIP, request);
}

void UserGirl::GirlShopInfoRequest() {
  NetworkService::GameClientSend(ProtoDef::GIRL_SHOP_INFO, pb::BeautyShopInfoReq());
}

void UserGirl::GirlShopRefreshRequest() {
  NetworkService::GameClientSend(ProtoDef::GIRL_SHOP_REFRESH, pb::BeautyShopRefreshReq());
}

void UserGirl::GirlShopBuyRequest(int shopId) {
  pb::BeautyShopBuyReq request;
  request.set_shopid(shopId);
  NetworkService::GameClientSend(ProtoDef::GIRL_SHOP_BUY, request);
}

// ---- what the server tells of them

void UserGirl::UserGirlUpdate(const pb::UserBeautyMsg& userBeautyMsg) {
  // A new record replaces the old one whole, fields changed locally included. An id of 0, which an
  // unset message field also gives, is dropped, so an empty record never gets into the map.
  if (userBeautyMsg.beautyid() > 0) userGirl[userBeautyMsg.beautyid()] = userBeautyMsg;
}

// Finds the record that a reply is about, or logs and gives null, on which the handlers return
// early. The pointer leads into userGirl, so it mustn't be kept beyond the handler: OnRecvGirlInfo
// clears the map.
pb::UserBeautyMsg* UserGirl::Answered(int girlId) {
  auto found = userGirl.find(girlId);
  if (found != userGirl.end()) return &found->second;
  Log::Error("???");
  return nullptr;
}

// The connection was lost while the player was with them.
void UserGirl::OnRecvLogin(const Message&) {
  if (!GirlMainPanel::Shown()) return;
  GirlInfoRequest();
  GirlShopInfoRequest();
}

void UserGirl::OnRecvGirlInfo(const Message& message) {
  auto reply = GameBase::Packet::Read<pb::BeautyInfosResp>(message);
  // From now on the button over the saloon opens the panel without asking first.
  isGetGirlInfo = true;
  // This reply is the full state, so companions and pieces that it doesn't name must go. Pushes,
  // in contrast, are merged into what is there.
  userGirl.clear();
  userGirlEquip.clear();
  for (const pb::UserBeautyMsg& girl : reply.userbeautylist()) UserGirlUpdate(girl);
  for (const pb::UserBeautyEquipMsg& equip : reply.beautyequips()) UserGirlEquipUpdate(equip);
  // The first answer opens the panel, which completes a visit begun at the saloon. With the panel
  // already shown, the events below refresh it instead.
  if (!GirlMainPanel::Shown()) return OpenGirlPanel();
  // Whoever is on display stays there, and a dress that he tries on, unless she has changed meanwhile.
  const int worn = GetGirlCurSkin(GirlMainPanel::ShownGirl());
  if (worn != wornBefore) Dispatcher::Send(MsgDef::MSG_GIRL_USERGIRL_CURSKIN_UPDATE);
  Dispatcher::Send(MsgDef::MSG_GIRL_GET_NEW_GIRL);
  Dispatcher::Send(MsgDef::MSG_GIRL_USERGIRL_WITHOUTSKIN_UPDATE);
  Dispatcher::Send(MsgDef::MSG_GIRL_USERGIRLEQUIP_UPDATE);
}

void UserGirl::OnRecvUserGirlUpdate(const Message& message) {
  auto push = GameBase::Packet::Read<pb::BeautyListResp>(message);
  // Only the companions named in the push are added or replaced; the others stay.
  for (const pb::UserBeautyMsg& girl : push.userbeautylist()) UserGirlUpdate(girl);
  Dispatcher::Send(MsgDef::MSG_GIRL_GET_NEW_GIRL);
}

void UserGirl::OnRecvGirlChangeName(const Message& message) {
  auto reply = GameBase::Packet::Read<pb::BeautyRenameResp>(message);
  pb::UserBeautyMsg* girl = Answered(reply.beautyid());
  if (!girl) return;
  girl->set_beautyname(reply.beautyname());
  UIManager::Tell("girl_panel_45");
  Dispatcher::Send(MsgDef::MSG_GIRL_USERGIRL_WITHOUTSKIN_UPDATE);
}

void UserGirl::OnRecvGirlMeet(const Message& message) {
  // No record changes here; the reply is passed on whole to whoever listens for MSG_GIRL_PAPA.
  MsgDef::MSG_GIRL_PAPA.Send(GameBase::Packet::Read<pb::BeautyMeetResp>(message));
}

// ---- affection

void UserGirl::OnRecvGirlSendRose(const Message& message) {
  auto reply = GameBase::Packet::Read<pb::BeautySendRoseResp>(message);
  pb::UserBeautyMsg* girl = Answered(reply.beautyid());
  if (!girl) return;
  // The old value has to be read before the record is overwritten, because the two checks below
  // look for what lies between old and new.
  const int before = girl->beautynice(), now = reply.beautynice();
  girl->set_beautynice(now);
  TryGetNewSkillByLove(reply.beautyid(), before, now);
  TryGetNewSkinByLove(reply.beautyid(), before, now);
  SendGiftText(reply.beautyid(), reply.addnice());
  Dispatcher::Send(MsgDef::MSG_GIRL_USERGIRL_WITHOUTSKIN_UPDATE);
  MsgDef::MSG_GIRL_ACTION.Send(GirlGesture::Gift);
  MsgDef::MSG_GIRL_SEND_ROSE.Send(reply.addnice());
}

void UserGirl::TryGetNewSkillByLove(int girlId, int oldLove, int newLove) {
  std::vector<int> reached;
  for (auto& [id, skill] : GetGirlLoveSkill(girlId)) {
    // Only needs crossed by this gift count. With a Need of 100, going from 80 to 120 announces
    // the skill, and so does 80 to 100; going from 100 to 120 doesn't, as it was reached before.
    if (oldLove < skill.Need && skill.Need <= newLove) reached.push_back(id);
  }
  // Several skills reached by one gift are announced by rising id, whatever order the map gives.
  std::ranges::sort(reached);
  for (int id : reached) MsgDef::MSG_GIRL_GET_NEW_SKILL.Send(id, -1);
}

// The server gives her the dress as well, and tells so with her next record.
void UserGirl::TryGetNewSkinByLove(int girlId, int oldLove, int newLove) {
  auto skins = GetGirlSkin().find(girlId);
  // A companion without dresses in the tables has none to gain.
  if (skins == GetGirlSkin().end()) return;
  std::vector<int> reached;
  for (auto& [id, skin] : skins->second) {
    // Dresses of another origin are left out, even if their Need lies in the range.
    if (skin.Origin == GirlSkin::LOVE && oldLove < skin.Need && skin.Need <= newLove) reached.push_back(id);
  }
  std::ranges::sort(reached);
  for (int id : reached) {
    if (auto girl = userGirl.find(girlId); girl != userGirl.end()) {
      // The dress is added and put on locally at once. If one gift reaches several, the last one,
      // with the highest id, stays on. Her next record replaces this one whole, so the id added
      // here doesn't end up there twice.
      girl->second.add_skinids()->set_skinid(id);
      girl->second.set_skinid(id);
    }
    MsgDef::MSG_GIRL_GET_NEW_SKIN_PART1.Send(id);
  }
}

void UserGirl::OnRecvGirlDress(int girlId, int skinId, int dressTime, bool isNormal) {
  pb::UserBeautyMsg* girl = Answered(girlId);
  if (!girl) return;
  girl->set_skinid(skinId);
  // With isNormal false only the dress itself is recorded: no dress time, no message and no event.
  if (!isNormal) return;
  girl->set_dresstime(dressTime);
  UIManager::Tell("girl_panel_47");
  Dispatcher::Send(MsgDef::MSG_GIRL_USERGIRL_CURSKIN_UPDATE);
}

// ---- levels and stars

void UserGirl::OnRecvGirlUpStar(const Message& message) {
  auto reply = GameBase::Packet::Read<pb::BeautyUpStarResp>(message);
  const pb::UserBeautyMsg& girl = reply.userbeautyinfo();
  // Stored before the events go out, so that whoever reads her record on hearing them finds the
  // new star.
  UserGirlUpdate(girl);
  Dispatcher::Send(MsgDef::MSG_GIRL_USERGIRL_WITHOUTSKIN_UPDATE);
  TryGetNewSkillByStar(girl.beautyid(), girl.beautystar());
}

void UserGirl::TryGetNewSkillByStar(int girlId, int newStar) {
  for (auto& [id, skill] : GetGirlStarSkill(girlId)) {
    // The need must equal the new star, where affection checks a range. At most one skill is
    // announced, and none if no skill belongs to just this star.
    if (skill.Need == newStar) return MsgDef::MSG_GIRL_GET_NEW_SKILL.Send(id);
  }
}

void UserGirl::OnRecvGirlUpLevel(const Message& message) {
  UserGirlUpdate(GameBase::Packet::Read<pb::BeautyUpStarResp>(message).userbeautyinfo());
  Dispatcher::Send(MsgDef::MSG_GIRL_USERGIRL_WITHOUTSKIN_UPDATE);
}

// ---- equipment

void UserGirl::UserGirlEquipUpdate(const pb::UserBeautyEquipMsg& userBeautyEquipMsg) {
  // The server sends the new total, not a difference, so it overwrites. A piece that is used up
  // stays in the map with 0, which is why GetGirlEquip picks out counts of at least 1.
  userGirlEquip[userBeautyEquipMsg.equipid()] = userBeautyEquipMsg.itemnum();
}

void UserGirl::OnRecvUserGirlEquipUpdate(const Message& message) {
  auto push = GameBase::Packet::Read<pb::BeautyEquipListResp>(message);
  for (const pb::UserBeautyEquipMsg& equip : push.beautyequips()) UserGirlEquipUpdate(equip);
  Dispatcher::Send(MsgDef::MSG_GIRL_USERGIRLEQUIP_UPDATE);
}

void UserGirl::OnRecvGirlUpEquip(const Message& message) {
  auto reply = GameBase::Packet::Read<pb::BeautyUpEquipResp>(message);
  // The stock is brought up to date before the companion is looked up, so it is right even when
  // her record is missing.
  for (const pb::UserBeautyEquipMsg& equip : reply.changeequip()) UserGirlEquipUpdate(equip);
  pb::UserBeautyMsg* girl = Answered(reply.beautyid());
  if (!girl) return;
  switch (reply.partid()) {
    case 1:
      girl->set_equippart1(reply.up());
      break;
    case 2:
      girl->set_equippart2(reply.up());
      break;
    case 3:
      girl->set_equippart3(reply.up());
      break;
    case 4:
      girl->set_equippart4(reply.up());
      break;
    default:
      Log::Error("???");
  }
  Dispatcher::Send(MsgDef::MSG_GIRL_USERGIRL_WITHOUTSKIN_UPDATE);
  UIManager::Tell("girl_panel_46");
}

void UserGirl::OnRecvGirlComposeEquip(const Message& message) {
  auto reply = GameBase::Packet::Read<pb::BeautyComposeEquipResp>(message);
  for (const pb::UserBeautyEquipMsg& equip : reply.changelist()) UserGirlEquipUpdate(equip);
  Dispatcher::Send(MsgDef::MSG_GIRL_USERGIRLEQUIP_UPDATE);
  UIManager::Tell("girl_panel_48");
}

// ---- their shop

template<class Goods>
void UserGirl::UserGirlShopUpdate(const Goods& goods) {
  // Both shop replies have these fields under the same names, so one template serves them. The
  // time is stored before the events below tell the panels to read it.
  ShopNextTimeUpdate(goods.freshtime());
  // The list is replaced, not merged: goods that the reply doesn't name are no longer on offer.
  userGirlShop.clear();
  for (const pb::UserBeautyShopInfoMsg& good : goods.shopinfos()) userGirlShop.push_back(good.shopid());
  Dispatcher::Send(MsgDef::MSG_GIRL_SHOP_INFO_UPDATE);
  Dispatcher::Send(MsgDef::MSG_GIRL_SHOP_TIME_UPDATE);
}

void UserGirl::OnRecvGirlShopInfo(const Message& message) {
  UserGirlShopUpdate(GameBase::Packet::Read<pb::BeautyShopInfoResp>(message));
}

void UserGirl::OnRecvGirlShopRefresh(const Message& message) {
  UserGirlShopUpdate(GameBase::Packet::Read<pb::BeautyShopRefreshResp>(message));
}

void UserGirl::ShopNextTimeUpdate(int nextTime) {
  girlShopNextTime = nextTime;
  // The old timer goes first, so at most one is pending. A new one is set only for a time still
  // ahead; its request brings a reply that leads back here and sets the next. A time already
  // reached sets none, or stale replies would have the client ask again and again.
  shopRenewal.Cancel();
  if (nextTime > TimeUtils::GetCurrentTimeSec()) shopRenewal.Set(nextTime, [this] { GirlShopInfoRequest(); });
}

void UserGirl::OnRecvGirlShopBuy(const Message& message) {
  std::erase(userGirlShop, GameBase::Packet::Read<pb::BeautyShopBuyResp>(message).shopid());
  if (!userGirlShop.empty()) Dispatcher::Send(MsgDef::MSG_GIRL_SHOP_INFO_UPDATE);
}
