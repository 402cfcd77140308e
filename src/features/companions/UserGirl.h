// The companions who advise the lord: who has joined him, their affection, levels, stars, dresses and
// equipment, and the goods of their shop.
//
// Panels hear of every change:
// - "MSG_GIRL_USERGIRL_WITHOUTSKIN_UPDATE_": anything but the dress that one wears;
//   "MSG_GIRL_USERGIRL_SKIN_UPDATE": that dress, when the player has chosen it
// - "MSG_GIRL_GET_NEW_GIRL", "MSG_GIRL_USERGIRLEQUIP_UPDATE"
// - "MSG_GIRL_SHOP_INFO_UPDATE", "MSG_GIRL_SHOP_TIME_UPDATE"
// - "MSG_GIRL_SEND_ROSE" (int, the affection won), "MSG_GIRL_PAPA" (pb::BeautyMeetResp, after a meeting)
// - "MSG_GIRL_GET_NEW_SKILL" and "MSG_GIRL_GET_NEW_SKIN_PART1" (int, its id)
// - "MSG_GIRL_ACTION" (GirlGesture::AnimEvent), "MSG_GIRL_SEND_TEXT" (int, who speaks)
#pragma once

#include <map>
#include <string>
#include <vector>

#include "core/Singleton.h"
#include "core/time/AtServerTime.h"
#include "data/tables/BeautyTables.h"
#include "features/companions/GirlRecords.h"

namespace pb {
class BeautyInfosResp;
class UserBeautyEquipMsg;
class UserBeautyMsg;
}  // namespace pb

class UserGirl : public BaseGameSingleton<UserGirl> {
  COMPONENT(UserGirl, BaseGameSingleton<UserGirl>, GirlInfoRequest, IsHaveGirl)
 public:
  static constexpr int MAX_STAR = 5;
  static constexpr int kRose = 1000016, kStarCoin = 1000019;  // what affection and stars cost

  UserGirl();
  ~UserGirl() override;

  bool isGetGirlInfo = false;      // the server has told of them since the login
  bool isGetGirlShopInfo = false;  // never: each visit asks for the goods anew

  // ---- who there is (UserGirl.cpp); someone who hasn't joined has affection, stars and level 0
  bool IsHaveGirl(int girlId) const { return Find(girlId) != nullptr; }
  std::vector<int> GetHaveGirl() const;  // by their Order, as the next one
  std::vector<int> GetNoGirl() const;
  int GetGirlLove(int girlId) const;
  int GetGirlStar(int girlId) const;
  int GetGirlLevel(int girlId) const;
  static int GetGirlMaxLevel(int girlId);
  // None when there is no such level.
  static const ConfBeautyLevel::Item* GetGirlLevelExcel(int girlId, int level);
  int64_t GetGirlPower(int girlId) const;
  std::string GetGirlName(int girlId) const;
  static int GetGirlPaCount();  // meetings left today

  // ---- skills
  using Skills = OrderedMap<int, GirlSkill>;
  using Skins = OrderedMap<int, GirlSkin>;
  const std::map<int, Skills>& GetGirlSkill() const { return TheTables().skills; }
  const std::map<int, Skins>& GetGirlSkin() const { return TheTables().skins; }
  const std::map<int, std::vector<GirlLoveReward>>& GetGirlLoveReward() const { return TheTables().rewards; }
  Skills GetGirlLoveSkill(int girlId) const { return SkillsOf(girlId, true); }
  Skills GetGirlStarSkill(int girlId) const { return SkillsOf(girlId, false); }
  bool IsSkillActive(int girlId, int skillId) const;
  std::string GetNextPhase(int girlId) const;  // what more affection brings next; empty when nothing is left

  // ---- dresses
  int GetGirlCurSkin(int girlId) const;  // that she wears
  bool IsGirlHaveSkin(int girlId, int skinId) const;
  // All of hers, and whether they are the player's: first those that are.
  std::vector<std::pair<int, bool>> GetGirlSkinIdAndHave(int girlId) const;
  int GetIntGirlChangeSkinTime(int girlId) const;  // seconds until she changes again
  std::string GetStringGirlChangeSkinTime(int girlId) const;

  // ---- equipment (GirlEquipment.cpp). Four pieces lead from each star to the next one.
  std::vector<int> GetGirlDefaultEquip(int girlId) const;
  std::vector<int> GetGirlEquippedEquip(int girlId) const;  // 0 for what is still missing
  // The piece that stands in for any of the same quality.
  static int GetGirlEquipSuccedaneum(int equipId);
  static std::vector<int> GetGirlEquipCompose(int equipId);
  using Pieces = std::map<int, int64_t>;
  static Pieces GetGirlEquipComposeDic(int equipId, int64_t count);
  static bool IsGirlEquipCanCompose(int equipId) { return !GetGirlEquipCompose(equipId).empty(); }
  int GetGirlEquipCount(int equipId) const;
  // For each entry, what the equal ones before it leave.
  std::vector<int> GetGirlEquipCount(const std::vector<int>& equipList) const;
  void GetGirlEquip(std::vector<int>& myList) const;  // all that the player holds
  bool IsHaveGirlEquipOrCanSynthesize(int equipId) const;

  // ---- their shop
  const std::vector<int>& GetGirlShop();  // rows of ConfBeautyShop
  std::string GetGirlShopTIme() const;    // until new goods come

  // ---- requests
  void GirlInfoRequest();  // the answer opens the panel
  void GirlChangeNameRequest(int girlId, const std::string& name, int itemId, bool isUseGold);
  void GirlSendRoseRequest(int girlId, int gear, int beishu);  // 2: the card game was won, 1: lost; and roses
  void GirlDressRequest(int girlId, int skinId, bool isNormal);  // chosen by the player, or put on by itself
  void GirlMeetRequest(int girlId);
  void GirlUpStarRequest(int girlId);
  void GirlUpLevelRequest(int girlId);
  void GirlUpEquipRequest(int girlId, int index, bool useSuccedaneum);  // 0 to 3
  void GirlComposeEquipRequest(int equipId);
  void GirlShopInfoRequest();
  void GirlShopRefreshRequest();
  void GirlShopBuyRequest(int shopId);

  static void OpenGirlPanel();

  // ---- what they say: whose text is next, and who says it
  const std::map<int, int>& GetGreetIndex() { return Cursors(greetIndex, &ConfBeauty::Item::GreetText); }
  const std::map<int, int>& GetTapIndex() { return Cursors(tapIndex, &ConfBeauty::Item::TapText); }
  void SendGreetText(int girlId);
  void SendTabText(int girlId);  // 0: of her who is shown
  void SendGiftText(int girlId, int addLove);
  void SendText(std::string_view lanKey);

 protected:
  void OnStart() override;
  void ClearData() override;

 private:
  struct Tables {
    const void* source = nullptr;  // the rows that they were made from
    std::map<int, Skills> skills;
    std::map<int, Skins> skins;
    std::map<int, std::vector<GirlLoveReward>> rewards;
  };
  const Tables& TheTables() const;
  static std::map<int, Skills> SetGirlSkill();
  static std::map<int, Skins> SetGirlSkin();
  static std::map<int, std::vector<GirlLoveReward>> SetGirlLoveReward(const Tables& tables);
  Skills SkillsOf(int girlId, bool ofLove) const;
  const std::map<int, int>& Cursors(std::map<int, int>& cursors, std::string_view ConfBeauty::Item::*texts);
  void SendTextOf(int girlId, std::map<int, int>& cursors, std::string_view ConfBeauty::Item::*texts);

  // What is missing, and what is in use already, by piece.
  void UseGirlEquipStock(Pieces& lackDic, Pieces& useDic) const;
  static void ExpandGirlEquipCompose(Pieces& lackDic);
  static bool HasComposableGirlEquipLack(const Pieces& lackDic, bool& finalBool);
  bool CanCoverGirlEquipLack(Pieces& lackDic, Pieces& useDic) const;

  void OnRecvLogin(const Message& message);
  void OnRecvGirlInfo(const Message& message);
  void OnRecvGirlChangeName(const Message& message);
  void OnRecvGirlSendRose(const Message& message);
  void OnRecvGirlUpEquip(const Message& message);
  void OnRecvGirlComposeEquip(const Message& message);
  void OnRecvGirlShopInfo(const Message& message);
  void OnRecvGirlShopRefresh(const Message& message);
  void OnRecvGirlShopBuy(const Message& message);
  void OnRecvGirlMeet(const Message& message);
  void OnRecvGirlUpStar(const Message& message);
  void OnRecvGirlUpLevel(const Message& message);
  void OnRecvUserGirlUpdate(const Message& message);
  void OnRecvUserGirlEquipUpdate(const Message& message);
  void OnRecvGirlDress(int girlId, int skinId, int dressTime, bool isNormal);

  const pb::UserBeautyMsg* Find(int girlId) const;
  pb::UserBeautyMsg* Answered(int girlId);  // whom a reply is about; logs one who hasn't joined
  void UserGirlUpdate(const pb::UserBeautyMsg& userBeautyMsg);
  void UserGirlEquipUpdate(const pb::UserBeautyEquipMsg& userBeautyEquipMsg);
  template<class Goods>
  void UserGirlShopUpdate(const Goods& goods);
  void ShopNextTimeUpdate(int nextTime);

  void TryGetNewSkillByLove(int girlId, int oldLove, int newLove);
  void TryGetNewSkinByLove(int girlId, int oldLove, int newLove);
  void TryGetNewSkillByStar(int girlId, int newStar);

  std::map<int, pb::UserBeautyMsg> userGirl;
  std::map<int, int> userGirlEquip;
  std::vector<int> userGirlShop;
  int wornBefore = 0;  // by whoever is on display, until the login
  int girlShopNextTime = 0;
  AtServerTime shopRenewal;
  std::map<int, int> greetIndex, tapIndex;
  mutable Tables tables;
};
