// What companions wear to gain a star, and what it is made of.
#include <algorithm>

#include "data/ConfigLoader.h"
#include "data/Parameters.h"
#include "engine/values/Log.h"
#include "features/companions/UserGirl.h"
#include "proto/BeautyMsg.pb.h"

// Gives the four pieces of the set for her present star, or an empty list if the table has no row
// or another number of pieces. Callers can rely on four or none.
std::vector<int> UserGirl::GetGirlDefaultEquip(int girlId) const {
  using Item = ConfBeauty::Item;
  static constexpr std::string_view Item::*kPieces[] = {
      &Item::StarEquip1, &Item::StarEquip2, &Item::StarEquip3, &Item::StarEquip4, &Item::StarEquip5};
  auto* row = ConfigLoader::Row<ConfBeauty>(girlId);
  std::vector<int> pieces;
  // The sets are numbered from star 0, so at MAX_STAR the clamp stays on the last one.
  if (row) pieces = NumberList(row->*kPieces[std::clamp(GetGirlStar(girlId), 0, MAX_STAR - 1)]);
  if (pieces.size() == 4) return pieces;
  Log::Error("???");
  return {};
}

std::vector<int> UserGirl::GetGirlEquippedEquip(int girlId) const {
  std::vector<int> pieces = GetGirlDefaultEquip(girlId);
  if (pieces.empty()) {
    Log::Error("???");
    return pieces;
  }
  // At the top star all pieces count as worn, whatever her flags say.
  if (GetGirlStar(girlId) == MAX_STAR) return pieces;
  auto* girl = Find(girlId);
  const bool worn[] = {girl && girl->equippart1(), girl && girl->equippart2(), girl && girl->equippart3(),
                       girl && girl->equippart4()};
  for (size_t part = 0; part < pieces.size(); ++part) {
    // A 0 marks an empty place, so that positions in the list still match her parts.
    if (!worn[part]) pieces[part] = 0;
  }
  return pieces;
}

// Gives the first piece in the parameter's list that has the same quality, or 0 if there is none.
int UserGirl::GetGirlEquipSuccedaneum(int equipId) {
  if (auto* piece = ConfigLoader::Row<ConfBeautyEquipment>(equipId)) {
    for (int other : Parameters::Ints("BeautyEquipment")) {
      auto* row = ConfigLoader::Row<ConfBeautyEquipment>(other);
      if (row && row->Quality == piece->Quality) return other;
    }
  }
  Log::Error("常量表美女升星通用道具错误");
  return 0;
}

std::vector<int> UserGirl::GetGirlEquipCompose(int equipId) {
  auto* row = ConfigLoader::Row<ConfBeautyEquipment>(equipId);
  return row ? NumberList(row->Compose) : std::vector<int>();
}

UserGirl::Pieces UserGirl::GetGirlEquipComposeDic(int equipId, int64_t count) {
  Pieces sum;
  for (int part : GetGirlEquipCompose(equipId)) sum[part] += count;
  return sum;
}

int UserGirl::GetGirlEquipCount(int equipId) const {
  auto held = userGirlEquip.find(equipId);
  return held == userGirlEquip.end() ? 0 : held->second;
}

std::vector<int> UserGirl::GetGirlEquipCount(const std::vector<int>& equipList) const {
  std::vector<int> counts;
  std::map<int, int> before;
  // Each repeat of a piece sees one fewer: with two held, the list 7, 7, 7 gives 2, 1, 0.
  for (int piece : equipList) counts.push_back(std::max(0, GetGirlEquipCount(piece) - before[piece]++));
  return counts;
}

void UserGirl::GetGirlEquip(std::vector<int>& myList) const {
  myList.clear();
  for (auto [piece, count] : userGirlEquip) {
    if (count >= 1) myList.push_back(piece);
  }
}

// ---- whether one can be had

bool UserGirl::IsHaveGirlEquipOrCanSynthesize(int equipId) const {
  // One held substitute is enough, without a look at the recipes.
  if (GetGirlEquipCount(GetGirlEquipSuccedaneum(equipId)) > 0) return true;
  Pieces lackDic{{equipId, 1}}, useDic;
  return CanCoverGirlEquipLack(lackDic, useDic);
}

// No recipe goes deeper than there are pieces, unless a piece is made of itself.
bool UserGirl::CanCoverGirlEquipLack(Pieces& lackDic, Pieces& useDic) const {
  // Each round first uses the stock, then swaps what is still lacking for its parts. Say piece 20
  // is lacking, is made of three 10s, and two 10s are held: the first round turns it into three
  // 10s, the second takes two, and the one left, if it has no recipe, gives false.
  for (size_t depth = 0; depth <= ConfigLoader::Get<ConfBeautyEquipment>().dict.size(); ++depth) {
    UseGirlEquipStock(lackDic, useDic);
    bool isCovered = false;
    if (!HasComposableGirlEquipLack(lackDic, isCovered)) return isCovered;
    ExpandGirlEquipCompose(lackDic);
  }
  return false;
}

void UserGirl::UseGirlEquipStock(Pieces& lackDic, Pieces& useDic) const {
  for (auto& [piece, lack] : lackDic) {
    if (lack < 1) continue;
    // useDic remembers what earlier rounds took, so no held piece is counted twice.
    const int64_t take = std::min(lack, GetGirlEquipCount(piece) - useDic[piece]);
    useDic[piece] += take;
    lack -= take;
  }
}

bool UserGirl::HasComposableGirlEquipLack(const Pieces& lackDic, bool& finalBool) {
  // Matters when the result is false: it then tells whether all is covered or something is lacking
  // that can't be made.
  finalBool = std::ranges::none_of(lackDic, [](auto& entry) { return entry.second >= 1; });
  return std::ranges::any_of(
      lackDic, [](auto& entry) { return entry.second >= 1 && IsGirlEquipCanCompose(entry.first); });
}

void UserGirl::ExpandGirlEquipCompose(Pieces& lackDic) {
  constexpr int64_t kMoreThanAnyoneHolds = int64_t{1} << 32;
  Pieces parts;
  // Parts are gathered apart and added after the loop, so setting a lack to 0 can't wipe out what
  // another recipe asks of the same piece.
  for (auto& [piece, lack] : lackDic) {
    if (!IsGirlEquipCanCompose(piece)) continue;
    for (auto [part, count] : GetGirlEquipComposeDic(piece, lack)) parts[part] += count;
    lack = 0;
  }
  // The cap keeps the counts from overflowing over many rounds. A held count is an int, so a
  // capped lack still can't be met from stock.
  for (auto [part, count] : parts) lackDic[part] = std::min(lackDic[part] + count, kMoreThanAnyoneHolds);
}
