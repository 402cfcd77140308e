// The ring buttons that belong to the city itself, and those that only open a panel.
#include "city/ring/RingButtons.h"

#include "city/BuildingKinds.h"
#include "city/CityManager.h"
#include "city/panels/TrainingArmyPanel.h"
#include "city/ring/BuildingFunctionPanel.h"
#include "city/ring/BuildingTools.h"
#include "city/view/HomeMap.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "features/alliance/market/MarketManager.h"
#include "features/skins/GeneralSkinPanel.h"
#include "player/GoldPrices.h"
#include "player/SwitchServerData.h"
#include "player/UserQueue.h"
#include "player/UserResource.h"
#include "player/speedup/QueueSpeedUpPanel.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"

namespace {

using State = const RingState&;
using Ring = BuildingFunctionPanel&;

// Is() also asks for a level above 0, so a ruin or a lost building of the right type gets no such
// button. Upgrading doesn't hide it: a gate under work still offers its wall panel.
template<int type>
bool IsType(State s) {
  return s.Is(type);
}
// Looks at the row alone, whatever the level or the state, because these things needn't count as
// built.
template<int recovery>
bool IsRecovery(State s) {
  return s.row.Recovery == recovery;
}
// Stricter than IsType: built, in the normal state, with no queue running, and of the given class
// or one derived from it.
template<class Kind>
bool IsIdle(State s) {
  return s.IsNormal() && !s.working && dynamic_cast<Kind*>(&s.building);
}

// True while a run of road is selected. The map may not exist, so it is checked first; without one
// there is no line.
bool HasLine() {
  return HomeMap::instance && !HomeMap::instance->LineBuilding.empty();
}

// ---- what every building has

bool HasInfo(State s) {
  const int type = s.row.BuildingType;
  // These four get no info button; each has a button among the features below that opens its own
  // panel.
  if (type == BuildingType::DRUNKERY || type == BuildingType::STORE || type == BuildingType::RANKING ||
      type == BuildingType::BANK) {
    return false;
  }
  if (Parameters::Text("BuildingList3").find(std::to_string(s.row.Id)) != std::string_view::npos)
    return false;
  // With a run of road selected the info of a single piece is hidden, and whatever has a Recovery
  // of 1 or more never shows it.
  return s.IsBuilt() && !HasLine() && s.row.Recovery < 1;
}

// A market waits for its caravan.
bool CanUpgrade(State s) {
  const bool isAway = s.Is(BuildingType::MARKET) && MarketManager::IsTrading();
  // The highest level comes from the table of the type. With a highest level of 30, a building at
  // 29 is still offered the button and one at 30 is not.
  return s.IsBuilt() && !s.working && !isAway &&
         s.row.Level < CityManager::GetBuildingMaxLevelInExcel(s.row.BuildingType);
}

// Level 0 exactly: a lost building is below 0 and isn't repaired here. Since CanUpgrade needs a
// level above 0, the repair and upgrade buttons, which open the same panel, never show together.
bool IsRuin(State s) {
  return s.row.Level == 0 && s.row.Recovery == 0 && !s.working;
}

// ---- what is being done in it

bool SpendGold(Ring ring) {
  // The queue is asked for at the moment of the tap, since the work may have ended while the ring
  // was open. Then there is nothing to pay for and the ring just closes.
  UserQueueMsg* queue = ring.CurQueue();
  if (!queue) return true;
  const bool isBuilding = queue->type == UserQueue::BUILDING;
  // The callback takes the queue's id by value, not the pointer, so it doesn't depend on the queue
  // object still being there when it runs.
  GoldPrices::SpendGold([id = queue->qid] { UserQueue::instance().SpeedUpRequestByGold(id); },
                        ring.CostGold());
  // Only work on the building itself closes the ring; after training, healing or research it stays
  // open.
  return isBuilding;
}

bool SpeedUp(Ring ring) {
  UIManager::Open(QueueToSpeedUp{ring.CurQueue()});
  return true;
}

// By the queue's type: the texts of the question. Work on a building is one thing while it is new, another
// later.
const char* CancelText(const UserQueueMsg& queue, const BaseBuilding& building) {
  switch (queue.type) {
    case UserQueue::BUILDING:
      // A building queue has a text only in these two states. In any other the result is null, and
      // Cancel then asks nothing.
      return building.state == BuildingState::UPGRADING  ? "queue_cancel_update"
             : building.state == BuildingState::BUILDING ? "queue_cancel_build"
                                                         : nullptr;
    case UserQueue::SCIENCE:
      return "queue_cancel_research";
    case UserQueue::MOB_TRAINING:
    case UserQueue::GUNNER_TRAINING:
    case UserQueue::RIDER_TRAINING:
    case UserQueue::RIFLEMAN_TRAINING:
      return "queue_cancel_train";
    case UserQueue::HOSPITAL:
      return "queue_cancel_heal";
    case UserQueue::EQUIP:
      return "queue_cancel_equip";
    // Types without a text can't be cancelled from the ring, so a new type of queue needs a case
    // here.
    default:
      return nullptr;
  }
}

bool Cancel(Ring ring) {
  UserQueueMsg* queue = ring.CurQueue();
  const char* text = queue ? CancelText(*queue, *ring.Data()) : nullptr;
  // No queue, or one without a text: the ring closes and no request is sent.
  if (!text) return true;
  // The request goes out only from the panel's callback. The key of the longer text is the title's
  // key with an ending, so queue_cancel_train also needs queue_cancel_train_des in the language
  // table.
  ConfirmPanel::OpenConfirmPanel([id = queue->qid] { UserQueue::instance().CancelRequest(id); },
                                 Language::GetLang(text), Language::GetLang(Concat(text, "_des")));
  return true;
}

// ---- farms, sawmills, quarries and mines

bool Collect(Ring ring) {
  // Goes by the building's id, so it is about this one building; the bubble over a building passes
  // the type of resource instead.
  UserResource::instance().GetResSingleType(ring.Data()->id);
  return true;
}

// Shared by the item and the gold button. A boost that still runs rules out both, and so does a
// building for which BoostItemOf gives 0.
bool CanBoost(State s) {
  auto* producer = dynamic_cast<ResourceBuilding*>(&s.building);
  return producer && s.IsNormal() && !producer->IsBoosted() &&
         BuildingFunctionPanel::BoostItemOf(s.building) != 0;
}

// Adds that the player owns at least one of the item. With none in stock only the gold button is
// offered, with some both are.
bool HasBoostItem(State s) {
  return CanBoost(s) &&
         UserResource::instance().GetItemAmout(BuildingFunctionPanel::BoostItemOf(s.building)) > 0;
}

// Its true closes the ring after the item button. BoostForGold ignores the result and closes the
// ring itself.
bool Boost(BaseBuilding& building, bool useGold) {
  CityManager::instance().BuildingResAddEffectRequest(building.id,
                                                      BuildingFunctionPanel::BoostItemOf(building), useGold);
  return true;
}

// The ring stays until the gold is really spent.
bool BoostForGold(Ring ring) {
  GoldPrices::SpendGold(
      [building = Ref<BaseBuilding>(ring.Data())] {
        if (building) Boost(*building, true);
        UIManager::instance().CloseUI(UIConst::buildingFunctionPanel);
      },
      ring.BoostGold());
  return false;
}

// ---- troops

bool Train(Ring ring) {
  // The army and number set on the ring count for one tap: exchange hands them over and leaves 0
  // behind. With army 5 and number 20 set, the first tap opens the panel with 5 and 20, the next
  // with 0 and 0.
  UIManager::Open(
      ArmyTraining{ring.Data(), std::exchange(ring.TrainArmyID, 0), std::exchange(ring.TrainArmyNum, 0)});
  return true;
}

// ---- others

bool OpenBank(Ring) {
  constexpr int kBankSwitch = 6;
  // The switch is read at each tap, so the button stays on the ring while the bank is closed and
  // only tells the player so.
  if (!SwitchServerData::instance().GetSwitchBool(kBankSwitch)) {
    UIManager::Tell("common_not_open");
    return false;
  }
  UIManager::instance().OpenUI(UIConst::BankPanel);
  return true;
}

bool OpenSkins(Ring) {
  UIManager::Open(SkinChoice());
  return true;
}

// One handler for all three kinds, as Building_DelOrRecover itself tells them apart. False leaves
// the ring open, because taking down a decoration first asks a question.
bool ClearAway(Ring ring) {
  BuildingTools::Building_DelOrRecover(*ring.Data(), ring.Target3D());
  return false;
}

// Filling the table is a side effect of constructing this object. Where an entry has both a
// handler and a panel, the handler does the opening and the panel only decides whether the button
// is offered at all.
const RingButtons common(
    {
        {"BtnInfo", "info", "city_ring_info", HasInfo, nullptr, &UIConst::buildingInfoPanel, true},
        {"BtnUpgrade", "arrow_up", "common.upgrade", CanUpgrade, nullptr, &UIConst::buildingUpgradePanel,
         true},
        {"BtnRestore", "hammer", "wall_repair", IsRuin, nullptr, &UIConst::buildingUpgradePanel, true},
        {"BtnSpeedUp", "stopwatch", "city_ring_speed",
         [](State s) { return s.IsBuilt() && s.working && s.working->CanItemSpeedUp(); }, SpeedUp,
         &UIConst::queueSpeedUpPanel},
        {"BtnSpeedUpGold", "gold", "city_ring_finish",
         [](State s) { return s.IsBuilt() && s.working && s.working->CanGoldSpeedUp(); }, SpendGold, nullptr,
         false, true},
        {"BtnCancel", "close", "button_cancel",
         [](State s) { return s.IsBuilt() && s.working && s.working->CanCancel(); }, Cancel},
    },
    RingButtons::Common);

const RingButtons features{
    {"BtnReapRes", "food", "city_ring_collect",
     [](State s) { return s.IsNormal() && dynamic_cast<ResourceBuilding*>(&s.building); }, Collect},
    {"btnResBuffing", "bolt", "city_ring_boosted",
     [](State s) {
       auto* producer = dynamic_cast<ResourceBuilding*>(&s.building);
       return producer && s.IsBuilt() && producer->IsBoosted();
     },
     [](Ring) { return false; }},
    {"btnResBuffItem", "bolt", "city_ring_boost", HasBoostItem,
     [](Ring ring) { return Boost(*ring.Data(), false); }},
    {"btnResBuffGold", "gold", "city_ring_boost_gold", CanBoost, BoostForGold, nullptr, false, true},

    {"BtnTraining", "target", "army_train_2",
     [](State s) {
       // A camp that is already busy offers training only when IsNewTrain allows it; an idle one
       // always does.
       return s.IsNormal() && dynamic_cast<ArmyBuilding*>(&s.building) &&
              (!s.working || UserResource::IsNewTrain());
     },
     Train, &UIConst::trainingArmyPanel},
    {"BtnHeal", "medkit", "city_ring_heal", IsIdle<HospitalBuilding>, nullptr, &UIConst::hospitalPanel},
    {"BtnScience", "flask", "assistant_panel_8",
     [](State s) { return s.IsNormal() && s.Is(BuildingType::RESEARCH_INSTITUTE); }, nullptr,
     &UIConst::sciencePanel},
    {"BtnWall", "wall", "2010200", IsType<BuildingType::GATE>, nullptr, &UIConst::wallPanel, true},
    {"btnCityEffect", "sun", "city_ring_effects", IsType<BuildingType::CASTLE>, nullptr,
     &UIConst::mainCityEffectPanel},
    {"BtnSkin", "outfit", "city_ring_looks", IsType<BuildingType::CASTLE>, OpenSkins,
     &UIConst::GeneralSkinPanel},
    {"BtnAllianceCenter", "flag", "city_ring_allies", IsType<BuildingType::ALLIANCE_CENTER>, nullptr,
     &UIConst::allianceCenterPanel},
    {"Btn_Equipment", "anvil", "city_ring_equipment", IsType<BuildingType::BLACKSMITH>, nullptr,
     &UIConst::equipmentPanel},
    {"BtnHero", "hat", "hero_functionbtn", IsType<BuildingType::DRUNKERY>, nullptr, &UIConst::heroPanel},
    {"BtnWishingWell", "bucket", "city_ring_wish",
     [](State s) { return s.IsNormal() && s.Is(BuildingType::WISHING_WELL); }, nullptr,
     &UIConst::WishingWellPanel},
    {"BtnShop", "sack", "shop_btn_1", IsType<BuildingType::STORE>, nullptr, &UIConst::itemShopPanel},
    {"BtnRank", "cup", "common.rankinfo", IsType<BuildingType::RANKING>, nullptr, &UIConst::RankPanel},
    {"BtnBank", "gold", "2012700", IsType<BuildingType::BANK>, OpenBank, &UIConst::BankPanel},
};

// The first three go by Recovery 1, 2 and 3, so at most one of them shows. The two for roads
// exclude each other through HasLine.
const RingButtons tools(
    {
        {"btnBuilding_del", "pickaxe", "city_ring_clear", IsRecovery<1>, ClearAway},
        {"btnBuilding_recover", "close", "building_recovcer_confirm", IsRecovery<2>, ClearAway},
        {"BtnUnlock", "lock", "city_ring_open", IsRecovery<3>, ClearAway},
        {"BtnSelLine", "corners", "city_ring_line",
         [](State s) {
           // Offered only for a piece with a run to select. Once it is selected, HasLine turns
           // true and the button for turning takes over, which is why both handlers keep the ring
           // open.
           return s.IsBuilt() && !HasLine() && !CityManager::instance().GetWalls(s.building).empty();
         },
         [](Ring ring) {
           BuildingTools::SelBuildLine(*ring.Data());
           return false;
         }},
        {"BtnTurnOnLine", "refresh", "city_ring_turn", [](State s) { return s.IsBuilt() && HasLine(); },
         [](Ring) {
           BuildingTools::TurnLine();
           return false;
         }},
    },
    RingButtons::Tools);

}  // namespace
