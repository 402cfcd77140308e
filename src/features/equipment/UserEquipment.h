// The lord's equipment, his gems, the maps after which gems are made, and his artifacts; and the requests
// that forge, strengthen, melt, wear and set them.
//
// "MSG_USEREQUIP_UPDATE" tells of pieces. "MSG_USERGEM_UPDATE" tells of gems; it carries true once after a
// request whose own event follows, "MSG_GEM_PUT_ON_OR_OFF" or "MSG_GEM_UPGRADE". "MSG_USERGEMMAP_UPDATE"
// tells of maps.
#pragma once

#include <map>
#include <set>
#include <vector>

#include "core/Singleton.h"
#include "features/equipment/EquipmentPiece.h"
#include "net/Granted.h"

namespace pb {
class ArtifactInfo;
}

// What "MSG_GEM_PUT_ON_OR_OFF" carries.
struct GemChange {
  bool isPutOn = false;
  int gemId = 0;
};

class UserEquipment : public BaseGameSingleton<UserEquipment> {
  COMPONENT(UserEquipment, BaseGameSingleton<UserEquipment>)
 public:
  enum GemType { RESOURCE = 1, BATTLE = 2 };

  std::map<int64_t, PieceRecord> UserEquipments;
  std::map<int, int> UserGems;  // how many of each
  std::set<int> UserGemMaps;    // those in use
  std::map<int, std::shared_ptr<const pb::ArtifactInfo>> UserArtifacts;

  // ---- equipment
  bool IsForging() const;  // a piece is in the forge, or waits there
  // The record of a piece as it is now; none when it is gone. Records from before a new login are outdated.
  PieceRecord Find(int64_t equipId) const;
  int CountToStrengthen() const;  // pieces that can be strengthened now
  std::vector<PieceRecord> GetGroups(int groupID) const;
  // The piece for this place of a set: the one that is worn, or else the best. Found by an index.
  PieceRecord GetGroupPos(int groupID, int pos) const;
  // What stands for the place: the row of the piece there, or else of the one that can be forged.
  const ConfEquipment::Item* RowAt(int groupID, int pos) const;
  int GetCountByGroup(int groupID) const;  // places of a set for which there is a piece
  bool HaveEquip(int type, int pos) const;
  int EquipGroupCount(const ConfEquipment::Item& item) const;  // pieces of the set that are worn
  std::vector<PieceRecord> GetCompleteEquipment() const;
  std::vector<PieceRecord> GetCompleteEquipmentByTypeAndPart(int type, int part) const;
  // The row of a level, by an index; none when there is no such level.
  static const ConfEquipment::Item* GetEquipByGroupLevel(int groupID, int parts, int level);
  static int MaxLevel(const ConfEquipment::Item& item);
  // All rows that a piece has gone through up to this level.
  static std::vector<const ConfEquipment::Item*> GetEquipByGroupMinLevel(int groupID, int parts, int level);

  void Equip_Build(int itemID, bool immediately);
  void Equip_Update(int64_t equipId, Granted<> action);
  void Equip_Melting(const std::vector<int64_t>& pieces);
  void Equip_Get();                        // collects the one that is forged
  void Wear(const EquipmentPiece& piece);  // or tells which level the lord needs for it
  void Equip_UpBody(int64_t equipId);
  void Equip_DownBody(int64_t equipId);

  // ---- gems
  static std::vector<int> GetGemMapByTypeAndTag(int type, int tag);
  std::vector<int> GetUserGemByTypeAndTag(int type, int tag) const;
  std::vector<int> GetUserGemAll() const;
  std::vector<int> GetUserGemCanSmelt() const;
  bool IsGemMapActive(int gemMapId) const { return UserGemMaps.contains(gemMapId); }
  static bool IsGemResEnough(int gemId);
  static int GetMaxLevelGem(int gemId);
  static std::vector<int> GetGemByGemGroup(int groupId);

  void GemPutOnOrOffRequest(int64_t equipId, int gemId, bool isPutOn);
  void GemMapActiveRequest(int gemMapId);
  void GemCreateRequest(int gemId);
  void GemUpgradeRequest(int gemId, int64_t equipId);  // in this piece, or in the bag with 0
  void GemSmeltRequest(const std::map<int, int>& gems);

  // ---- artifacts
  bool IsUseArtifact(int id) const;  // its skill is ready
  void Equip_UpArtifactBody(int itemID) { WearArtifact(itemID, true); }
  void Equip_DownArtifactBody(int itemID) { WearArtifact(itemID, false); }

 protected:
  void OnStart() override;
  void ClearData() override;

 private:
  void OnLogin(const Message& message);
  void OnLoginPush(const Message& message);
  void OnPiece(const Message& message);
  void OnForged(const Message& message);
  void OnPieceGone(const Message& message);
  void OnGem(const Message& message);
  void OnGems(const Message& message);
  void OnGemMap(const Message& message);
  void OnPieceGiven(const Message& message);
  void OnArtifact(const Message& message);
  void OnArtifacts(const Message& message);
  void OnArtifactSkill(const Message& message);

  template<class List>
  void Merge(const List& pieces);
  void PiecesChanged();
  void GemsChanged();
  static void WearArtifact(int itemID, bool isPutOn);

  std::map<std::pair<int, int>, PieceRecord> places;  // by set and slot
  bool isAnswered = false;                            // the gems' change is told by an event of its own
};
