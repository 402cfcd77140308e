#include "ui/UIConst.h"

namespace {

// What most panels are: a popup over the blurred screen that the back key or a tap beside it closes. Each
// row below names only what is different.
struct Row {
  const char* name;
  UIType type = UIType::_2D;
  UILayType layer = UILayType::GAME;
  const char* back = "uibg_blur";
  UIPopType pop = UIPopType::Window;
  bool canback = true;
  bool backCloseUI = true;
  bool canDestory = true;
  bool alwaysExist = false;
  bool canDragMap = false;
  int exclusive = 0;

  operator UIDataInfo() const {
    UIDataInfo info(name, canback, type);
    info.UI_LayType = layer;
    info.backPNGName = back;
    info.popType = pop;
    info.backCloseUI = backCloseUI;
    info.canDestory = canDestory;
    info.alwaysExist = alwaysExist;
    info.CanDragMap = canDragMap;
    info.Exclusive = exclusive;
    return info;
  }
};

}  // namespace

// clang-format off: one row a panel
UIDataInfo UIConst::loginPanel =
    Row{.name = "LoginPanel", .back = "", .pop = UIPopType::None, .canback = false};
UIDataInfo UIConst::mainPanel = Row{.name = "MainPanel",
                                    .layer = UILayType::Main,
                                    .back = "",
                                    .pop = UIPopType::None,
                                    .canback = false,
                                    .canDestory = false,
                                    .canDragMap = true};
UIDataInfo UIConst::GuildeFightPanel =
    Row{.name = "GuildeFightPanel", .back = "", .pop = UIPopType::None, .canback = false};
UIDataInfo UIConst::buildingListPanel = Row{.name = "BuildingListPanel", .back = "", .pop = UIPopType::None};
UIDataInfo UIConst::BuildingConfirmPanel = Row{
    .name = "BuildingConfirmPanel", .type = UIType::_3D, .back = "", .canback = false, .canDragMap = true};
UIDataInfo UIConst::buildingInfoPanel = Row{.name = "BuildingInfoPanel"};
UIDataInfo UIConst::wallPanel =
    Row{.name = "WallPanel", .back = "uibg_alliance", .pop = UIPopType::None, .backCloseUI = false};
UIDataInfo UIConst::heroPanel =
    Row{.name = "HeroPanel", .back = "uibg_pub", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::HeroUpdateSuccessPanel = Row{.name = "HeroUpdateSuccessPanel"};
UIDataInfo UIConst::selectHeroPanel = Row{.name = "SelectHeroPanel"};
UIDataInfo UIConst::purchaseRecommendItemPanel =
    Row{.name = "PurchaseRecommendItemPanel", .backCloseUI = false};
UIDataInfo UIConst::sevenDayRewadPanel = Row{.name = "SevenDayRewadPanel"};
UIDataInfo UIConst::missionPanel = Row{.name = "MissionPanel",
                                       .back = "uibg_common",
                                       .pop = UIPopType::FullScreen,
                                       .backCloseUI = false,
                                       .canDestory = false};
UIDataInfo UIConst::chapterMissionFullScreenPanel = Row{.name = "ChapterMissionFullScreenPanel",
                                                        .pop = UIPopType::FullScreen,
                                                        .backCloseUI = false,
                                                        .exclusive = 1};
UIDataInfo UIConst::ChapterMissionRewardPanel =
    Row{.name = "ChapterMissionRewardPanel", .pop = UIPopType::None, .backCloseUI = false, .exclusive = 1};
UIDataInfo UIConst::BattleMessagePanel = Row{.name = "BattleMessagePanel",
                                             .back = "",
                                             .pop = UIPopType::None,
                                             .canback = false,
                                             .canDragMap = true,
                                             .exclusive = 2};
UIDataInfo UIConst::GeneralSkillPanel =
    Row{.name = "GeneralSkillPanel", .back = "", .pop = UIPopType::None, .canback = false};
UIDataInfo UIConst::chapterMissionPanel = Row{.name = "ChapterMissionPanel", .back = ""};
UIDataInfo UIConst::confirmUseItemToResPanel = Row{.name = "ConfirmUseItemToResPanel"};
UIDataInfo UIConst::confirmBuyVipShopPanel = Row{.name = "ConfirmBuyVipShopPanel"};
UIDataInfo UIConst::buildingUpgradePanel = Row{.name = "BuildingUpgradePanel"};
UIDataInfo UIConst::mainCityEffectPanel = Row{.name = "MainCityEffectPanel"};
UIDataInfo UIConst::heroShardShopPanel = Row{.name = "HeroShardShopPanel"};
UIDataInfo UIConst::barbarianRankUI = Row{.name = "BarbarianRankUI"};
UIDataInfo UIConst::barbarianStartUI = Row{.name = "BarbarianStartUI"};
UIDataInfo UIConst::generalQuickShopPanel = Row{.name = "GeneralQuickShopPanel"};
UIDataInfo UIConst::vipQuickShopPanel = Row{.name = "VipQuickShopPanel"};
UIDataInfo UIConst::vipShopPanel =
    Row{.name = "VipShopPanel", .back = "uibg_common", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::heroQuickShopPanel = Row{.name = "HeroQuickShopPanel"};
UIDataInfo UIConst::itemShopPanel =
    Row{.name = "ItemShopPanel", .back = "uibg_shop", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::eventItemShopPanel = Row{
    .name = "EventItemShopPanel", .back = "uibg_common", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::ItemTipsPanel = Row{.name = "ItemTipsPanel", .back = "", .pop = UIPopType::None};
UIDataInfo UIConst::ItemChestTipsPanel =
    Row{.name = "ItemChestTipsPanel", .back = "", .pop = UIPopType::None};
UIDataInfo UIConst::AllianceDonatedRankPanel = Row{
    .name = "AllianceDonatedRankPanel", .back = "uibg_common", .pop = UIPopType::None, .backCloseUI = false};
UIDataInfo UIConst::resourceShopPanel = Row{.name = "ResourceShopPanel"};
UIDataInfo UIConst::resourceOtherShopPanel = Row{.name = "ResourceOtherShopPanel"};
UIDataInfo UIConst::itemQuickShopPanel = Row{.name = "ItemQuickShopPanel"};
UIDataInfo UIConst::uiLogPanel = Row{.name = "UILogPanel",
                                     .layer = UILayType::LOG,
                                     .back = "",
                                     .pop = UIPopType::None,
                                     .canback = false,
                                     .canDestory = false,
                                     .canDragMap = true};
UIDataInfo UIConst::UIResFlyPanel = Row{.name = "UIResFlyPanel",
                                        .back = "",
                                        .pop = UIPopType::None,
                                        .canback = false,
                                        .canDestory = false,
                                        .canDragMap = true};
UIDataInfo UIConst::buildingFunctionPanel = Row{.name = "BuildingFunctionPanel",
                                                .type = UIType::_3D,
                                                .back = "",
                                                .pop = UIPopType::None,
                                                .canback = false,
                                                .canDragMap = true};
UIDataInfo UIConst::confirmPanel = Row{.name = "ConfirmPanel", .layer = UILayType::LOG};
UIDataInfo UIConst::NetConfirmPanel =
    Row{.name = "NetConfirmPanel", .layer = UILayType::NETCONFIRM, .backCloseUI = false};
UIDataInfo UIConst::confirmInfoPanel = Row{.name = "ConfirmInfoPanel"};
UIDataInfo UIConst::confirmPanelTwoBtn = Row{.name = "ConfirmPanelTwoBtn"};
UIDataInfo UIConst::spendGoldPanel = Row{.name = "SpendGoldPanel"};
UIDataInfo UIConst::trainingArmyPanel = Row{
    .name = "TrainingArmyPanel", .back = "uibg_train", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::updateArmyPanel = Row{.name = "UpdateArmyPanel"};
UIDataInfo UIConst::sciencePanel =
    Row{.name = "SciencePanel", .back = "uibg_science", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::scienceResearchPanel = Row{.name = "ScienceResearchPanel"};
UIDataInfo UIConst::scienceMaxLevelPanel = Row{.name = "ScienceMaxLevelPanel"};
UIDataInfo UIConst::waitingPanel = Row{
    .name = "UIWaitingPanel", .layer = UILayType::NET, .back = "", .pop = UIPopType::None, .canback = false};
UIDataInfo UIConst::UIRecieveWaitPanel = Row{.name = "UIRecieveWaitPanel",
                                             .layer = UILayType::SCENE,
                                             .back = "",
                                             .pop = UIPopType::None,
                                             .canback = false,
                                             .canDragMap = true};
UIDataInfo UIConst::worldMapPosPanel =
    Row{.name = "WorldMapPosPanel", .back = "", .pop = UIPopType::None, .canback = false};
UIDataInfo UIConst::resourceLackPanel = Row{.name = "ResourceLackPanel"};
UIDataInfo UIConst::worldMapInfoPanel = Row{.name = "WorldMapInfoPanel",
                                            .type = UIType::_3D,
                                            .back = "",
                                            .pop = UIPopType::None,
                                            .canback = false,
                                            .canDragMap = true};
UIDataInfo UIConst::worldMapBackCityPanel =
    Row{.name = "WorldMapBackCityPanel", .back = "", .pop = UIPopType::None, .canback = false};
UIDataInfo UIConst::worldMapChangePosPanel =
    Row{.name = "WorldMapChangePosPanel", .pop = UIPopType::None, .canback = false};
UIDataInfo UIConst::worldMapMarchPanel = Row{
    .name = "WorldMapMarchPanel", .back = "uibg_common", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::bagPanel = Row{.name = "BagPanel",
                                   .back = "uibg_bag",
                                   .pop = UIPopType::FullScreen,
                                   .backCloseUI = false,
                                   .canDestory = false};
UIDataInfo UIConst::BoxOpenPanel = Row{.name = "BoxOpenPanel"};
UIDataInfo UIConst::ItemComposePanel = Row{.name = "ItemComposePanel"};
UIDataInfo UIConst::UserSelItemOpenPanel = Row{.name = "UserSelItemOpenPanel"};
UIDataInfo UIConst::cmdPanel = Row{.name = "CMDPanel", .back = ""};
UIDataInfo UIConst::cmdBuildingPanel = Row{.name = "CMDBuildingPanel", .back = ""};
UIDataInfo UIConst::cmdBuffPanel = Row{.name = "CMDBuffPanel"};
UIDataInfo UIConst::queueSpeedUpPanel = Row{.name = "QueueSpeedUpPanel", .pop = UIPopType::None};
UIDataInfo UIConst::buildingWorkerPanel = Row{.name = "BuildingWorkerPanel"};
UIDataInfo UIConst::BuildingWorkerRenewPanel = Row{.name = "BuildingWorkerRenewPanel"};
UIDataInfo UIConst::hospitalPanel =
    Row{.name = "HospitalPanel", .back = "uibg_common", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::worldMapMonsterPanel = Row{.name = "WorldMapMonsterPanel"};
UIDataInfo UIConst::worldMapBossPanel = Row{.name = "WorldMapBossPanel"};
UIDataInfo UIConst::worldMapNewbieBossPanel = Row{.name = "WorldMapNewbieBossPanel"};
UIDataInfo UIConst::worldMapSpyPanel = Row{.name = "WorldMapSpyPanel"};
UIDataInfo UIConst::mailPanel =
    Row{.name = "MailPanel", .back = "uibg_hero", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::worldMapMarchStatePanel = Row{.name = "WorldMapMarchStatePanel",
                                                  .back = "",
                                                  .pop = UIPopType::None,
                                                  .canback = false,
                                                  .canDestory = false,
                                                  .canDragMap = true};
UIDataInfo UIConst::mailDetailPanel = Row{.name = "MailPvPDetailPanel"};
UIDataInfo UIConst::mailContrastPanel = Row{.name = "MailPvPContrast"};
UIDataInfo UIConst::worldMapResourceDetailsPanel =
    Row{.name = "WorldMapResourceDetailsPanel", .pop = UIPopType::None, .canback = false};
UIDataInfo UIConst::getRewardPanel =
    Row{.name = "GetRewardPanel", .back = "", .pop = UIPopType::None, .exclusive = 3};
UIDataInfo UIConst::getRewardWindowPanel = Row{.name = "GetRewardWindowPanel"};
UIDataInfo UIConst::GetRewardOnlyOnePanel = Row{.name = "GetRewardOnlyOnePanel"};
UIDataInfo UIConst::RewardPreviewPanel = Row{.name = "RewardPreviewPanel"};
UIDataInfo UIConst::guidePanel = Row{.name = "GuidePanel",
                                     .back = "",
                                     .pop = UIPopType::None,
                                     .canback = false,
                                     .backCloseUI = false,
                                     .canDestory = false,
                                     .canDragMap = true};
UIDataInfo UIConst::noviceGuidPanel = Row{.name = "NoviceGuidPanel",
                                          .layer = UILayType::LOG,
                                          .back = "",
                                          .pop = UIPopType::None,
                                          .canback = false,
                                          .backCloseUI = false};
UIDataInfo UIConst::loadingScenePanel = Row{.name = "LoadingScenePanel",
                                            .layer = UILayType::SCENE,
                                            .back = "",
                                            .pop = UIPopType::None,
                                            .canback = false,
                                            .backCloseUI = false};
UIDataInfo UIConst::worldMapMarchingAcceleratePanel =
    Row{.name = "WorldMapMarchingAcceleratePanel", .canback = false};
UIDataInfo UIConst::worldMapTroopsDetailsPanel = Row{.name = "WorldMapTroopsDetailsPanel", .canback = false};
UIDataInfo UIConst::worldMapArmyPanel = Row{
    .name = "WorldMapArmyPanel", .type = UIType::_3D, .back = "", .pop = UIPopType::None, .canback = false};
UIDataInfo UIConst::worldMapCollectPanel = Row{.name = "WorldMapCollectPanel"};
UIDataInfo UIConst::watchTowerPanel =
    Row{.name = "WatchTowerPanel", .back = "uibg_common", .pop = UIPopType::None, .backCloseUI = false};
UIDataInfo UIConst::WatchTowerHistoryPanel = Row{.name = "WatchTowerHistoryPanel"};
UIDataInfo UIConst::confirmPanelProp = Row{.name = "ConfirmPanelProp"};
UIDataInfo UIConst::confirmPanelPropCommon = Row{.name = "ConfirmPanelPropCommon"};
UIDataInfo UIConst::worldMapMonsterSearchPanel =
    Row{.name = "WorldMapMonsterSearchPanel", .back = "", .pop = UIPopType::None, .canback = false};
UIDataInfo UIConst::collectPanel = Row{.name = "CollectPanel", .pop = UIPopType::None, .canback = false};
UIDataInfo UIConst::generalSelfPanel =
    Row{.name = "GeneralSelfPanel", .back = "uibg_hero", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::generalTalentPanel = Row{
    .name = "GeneralTalentPanel", .back = "uibg_science", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::generalTalentResarchPanel = Row{.name = "GeneralTalentResarchPanel"};
UIDataInfo UIConst::generalOtherPanel = Row{
    .name = "GeneralOtherPanel", .back = "uibg_general", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::generalRenamePanel = Row{.name = "GeneralRenamePanel", .canback = false};
UIDataInfo UIConst::generalChangeImagePanel = Row{
    .name = "GeneralChangeImagePanel", .back = "uibg_general", .pop = UIPopType::None, .backCloseUI = false};
UIDataInfo UIConst::generalChangePhotoPanel = Row{.name = "GeneralChangePhotoPanel"};
UIDataInfo UIConst::generalChangeCatchPanel = Row{.name = "GeneralChangeCatchPanel"};
UIDataInfo UIConst::generalUpgradePanel = Row{.name = "GeneralUpgradePanel", .exclusive = 1};
UIDataInfo UIConst::moveCityPanel = Row{.name = "MoveCityPanel",
                                        .type = UIType::_3D,
                                        .back = "",
                                        .pop = UIPopType::None,
                                        .canback = false,
                                        .canDragMap = true};
UIDataInfo UIConst::moveBossPanel = Row{.name = "MoveBossPanel",
                                        .type = UIType::_3D,
                                        .back = "",
                                        .pop = UIPopType::None,
                                        .canback = false,
                                        .canDragMap = true};
UIDataInfo UIConst::AllianceCreationPanel =
    Row{.name = "AllianceCreationPanel", .back = "uibg_common", .pop = UIPopType::None, .backCloseUI = false};
UIDataInfo UIConst::AllianceFlagPanel =
    Row{.name = "AllianceFlagPanel", .back = "uibg_common", .pop = UIPopType::None, .backCloseUI = false};
UIDataInfo UIConst::AllianceJoinPanel = Row{
    .name = "AllianceJoinPanel", .back = "uibg_common", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::AllianceEnteryPanel = Row{.name = "AllianceEnteryPanel"};
UIDataInfo UIConst::AllianceManagementPanel = Row{.name = "AllianceManagementPanel",
                                                  .back = "uibg_alliance",
                                                  .pop = UIPopType::FullScreen,
                                                  .backCloseUI = false};
UIDataInfo UIConst::AllianceVisitPanel =
    Row{.name = "AllianceVisitPanel", .back = "uibg_common", .pop = UIPopType::None, .backCloseUI = false};
UIDataInfo UIConst::AllianceApplyApprovalPanel =
    Row{.name = "AllianceApplyApprovalPanel", .pop = UIPopType::None};
UIDataInfo UIConst::AllianceAppointOfficerPanel =
    Row{.name = "AllianceAppointOfficerPanel", .pop = UIPopType::None};
UIDataInfo UIConst::AllianceSettingPanel =
    Row{.name = "AllianceSettingPanel", .back = "uibg_common", .pop = UIPopType::None, .backCloseUI = false};
UIDataInfo UIConst::AllianceInvitePanel =
    Row{.name = "AllianceInvitePanel", .back = "uibg_common", .pop = UIPopType::None, .backCloseUI = false};
UIDataInfo UIConst::AllianceHelpPanel =
    Row{.name = "AllianceHelpPanel", .back = "uibg_common", .pop = UIPopType::None, .backCloseUI = false};
UIDataInfo UIConst::AlliancePurchaseLoglPanel =
    Row{.name = "AlliancePurchaseLoglPanel", .pop = UIPopType::None};
UIDataInfo UIConst::AllianceLogPanelV2 =
    Row{.name = "AllianceLogPanelV2", .back = "uibg_common", .pop = UIPopType::None, .backCloseUI = false};
UIDataInfo UIConst::AllianceSciencePanel =
    Row{.name = "AllianceSciencePanel", .back = "uibg_science", .pop = UIPopType::None, .backCloseUI = false};
UIDataInfo UIConst::AllianceScienceResarchPanel =
    Row{.name = "AllianceScienceResarchPanel", .pop = UIPopType::None};
UIDataInfo UIConst::AllianceScienceLevelFullPanel =
    Row{.name = "AllianceScienceLevelFullPanel", .pop = UIPopType::None};
UIDataInfo UIConst::AllianceScienceDetailPanel =
    Row{.name = "AllianceScienceDetailPanel", .pop = UIPopType::None};
UIDataInfo UIConst::AllianceLanguageSettingPanel =
    Row{.name = "AllianceLanguageSettingPanel", .pop = UIPopType::None};
UIDataInfo UIConst::AllianceSettingNamePanel =
    Row{.name = "AllianceSettingNamePanel", .pop = UIPopType::None, .backCloseUI = false};
UIDataInfo UIConst::AllianceSettingAnnouncemenPanel =
    Row{.name = "AllianceSettingAnnouncemenPanel", .pop = UIPopType::None, .backCloseUI = false};
UIDataInfo UIConst::AllianceStorePanel =
    Row{.name = "AllianceStorePanel", .back = "uibg_shop", .pop = UIPopType::None, .backCloseUI = false};
UIDataInfo UIConst::AllianceGiftPanel =
    Row{.name = "AllianceGiftPanel", .back = "uibg_shop", .pop = UIPopType::None, .backCloseUI = false};
UIDataInfo UIConst::AllianceGiftGetOrViewPanel = Row{.name = "AllianceGiftGetOrViewPanel"};
UIDataInfo UIConst::AllianceGiftHistoryPanel = Row{.name = "AllianceGiftHistoryPanel"};
UIDataInfo UIConst::rangerEquipPanel = Row{
    .name = "RangerEquipPanel", .back = "uibg_equipment", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::equipmentPanel = Row{
    .name = "EquipmentPanel", .back = "uibg_equipment", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::equipmentStrengthenPanel = Row{.name = "EquipmentStrengthenPanel"};
UIDataInfo UIConst::equipmentForgingSuccessPanel = Row{.name = "EquipmentForgingSuccessPanel"};
UIDataInfo UIConst::GemPanel =
    Row{.name = "GemPanel", .back = "uibg_equipment", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::StatueMainPanel = Row{
    .name = "StatueMainPanel", .back = "uibg_equipment", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::statueBuildingPanel = Row{.name = "StatueBuildingPanel",
                                              .back = "uibg_equipment",
                                              .pop = UIPopType::FullScreen,
                                              .backCloseUI = false};
UIDataInfo UIConst::GemCreateSuccessPanel = Row{.name = "GemCreateSuccessPanel"};
UIDataInfo UIConst::GemUpgradePanel = Row{.name = "GemUpgradePanel"};
UIDataInfo UIConst::VipPanel = Row{.name = "VipPanel", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::VipPointPanel = Row{.name = "VipPointPanel"};
UIDataInfo UIConst::VipBoxPanel = Row{.name = "VipBoxPanel"};
UIDataInfo UIConst::worldMapResTransportPanel =
    Row{.name = "WorldMapResTransportPanel", .pop = UIPopType::None, .canback = false};
UIDataInfo UIConst::worldMapHelpPanel = Row{.name = "WorldMapHelpPanel", .canback = false};
UIDataInfo UIConst::allianceCenterPanel = Row{.name = "AllianceCenterPanel",
                                              .back = "uibg_common",
                                              .pop = UIPopType::FullScreen,
                                              .canback = false,
                                              .backCloseUI = false};
UIDataInfo UIConst::assemblyChooseTimePanel =
    Row{.name = "AssemblyChooseTimePanel", .pop = UIPopType::None, .canback = false};
UIDataInfo UIConst::superRallyPanel = Row{.name = "SuperRallyPanel", .pop = UIPopType::None};
UIDataInfo UIConst::rallyDetailPanel =
    Row{.name = "RallyDetailPanel", .back = "generalSkinBg", .pop = UIPopType::None, .backCloseUI = false};
UIDataInfo UIConst::RankPanel =
    Row{.name = "RankPanel", .back = "uibg_rank", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::GameSettingPanel =
    Row{.name = "GameSettingPanel", .back = "uibg_setting", .backCloseUI = false};
UIDataInfo UIConst::GameLanguageSettingPanel = Row{.name = "GameLanguageSettingPanel"};
UIDataInfo UIConst::BuffPanel = Row{.name = "BuffPanel", .pop = UIPopType::None};
UIDataInfo UIConst::GameCommonSettingPanel = Row{.name = "GameCommonSettingPanel"};
UIDataInfo UIConst::GamePushSettingPanel = Row{.name = "GamePushSettingPanel"};
UIDataInfo UIConst::ContactUsPanel = Row{.name = "ContactUsPanel"};
UIDataInfo UIConst::allianceFortBuildPanel = Row{
    .name = "AllianceFortBuildPanel", .back = "uibg_alliance", .pop = UIPopType::None, .backCloseUI = false};
UIDataInfo UIConst::accountSettingPanel = Row{.name = "AccountSettingPanel"};
UIDataInfo UIConst::purchaseOptionalSelectAwardPanel = Row{.name = "PurchaseOptionalSelectAwardPanel"};
UIDataInfo UIConst::roleManagerPanel = Row{.name = "RoleManagerPanel"};
UIDataInfo UIConst::allianceTroopsDetailPanel = Row{.name = "AllianceTroopsDetailPanel",
                                                    .back = "uibg_common",
                                                    .pop = UIPopType::FullScreen,
                                                    .backCloseUI = false};
UIDataInfo UIConst::serverListPanel = Row{.name = "ServerListPanel"};
UIDataInfo UIConst::moveFortPanel = Row{.name = "MoveFortPanel",
                                        .type = UIType::_3D,
                                        .back = "",
                                        .pop = UIPopType::None,
                                        .canback = false,
                                        .canDragMap = true};
UIDataInfo UIConst::GirlChangeNamePanel = Row{.name = "GirlChangeNamePanel"};
UIDataInfo UIConst::GirlSkillPanel = Row{.name = "GirlSkillPanel"};
UIDataInfo UIConst::GirlEquipPanel = Row{.name = "GirlEquipPanel"};
UIDataInfo UIConst::GirlEquipSynthesizePanel = Row{.name = "GirlEquipSynthesizePanel"};
UIDataInfo UIConst::GirlChangeSkinPanel =
    Row{.name = "GirlChangeSkinPanel", .back = "", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::GirShowPanel =
    Row{.name = "GirShowPanel", .back = "common", .pop = UIPopType::FullScreen};
UIDataInfo UIConst::NewGirlPanel = Row{
    .name = "NewGirlPanel", .back = "", .pop = UIPopType::FullScreen, .canback = false, .backCloseUI = false};
UIDataInfo UIConst::ThirdGirlPanel = Row{.name = "ThirdGirlPanel",
                                         .back = "",
                                         .pop = UIPopType::FullScreen,
                                         .canback = false,
                                         .backCloseUI = false};
UIDataInfo UIConst::GirlWardrobePanel = Row{.name = "GirlWardrobePanel"};
UIDataInfo UIConst::PurchasePanel = Row{.name = "PurchasePanel"};
UIDataInfo UIConst::RechargePanel =
    Row{.name = "RechargePanel", .back = "uibg_recharge", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::PurchaseMonthCardDetailPanel = Row{.name = "PurchaseMonthCardDetailPanel"};
UIDataInfo UIConst::allianceFortFunctionPanel = Row{.name = "AllianceFortFunctionPanel"};
UIDataInfo UIConst::WishingWellPanel = Row{
    .name = "WishingWellPanel", .back = "uibg_wishing", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::MarketPanel =
    Row{.name = "MarketPanel", .back = "uibg_common", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::MarketInfoPanel = Row{.name = "MarketInfoPanel"};
UIDataInfo UIConst::miniMapPanel =
    Row{.name = "MiniMapPanel", .back = "", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::activityMainPanel =
    Row{.name = "ActivityMainPanel", .back = "", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::openServerExchagePanel = Row{.name = "OpenServerExchangeUI"};
UIDataInfo UIConst::westRankDescUI = Row{.name = "WestRankDescUI", .back = ""};
UIDataInfo UIConst::WestOverlordRankUI = Row{.name = "WestOverlordRankUI"};
UIDataInfo UIConst::battlePassBuyLevel = Row{.name = "BattlePassBuyLevel"};
UIDataInfo UIConst::battlePassExpBuffDescUI = Row{.name = "BattlePassExpBuffDescUI"};
UIDataInfo UIConst::battlePassUpgrade = Row{.name = "BattlePassUpgrade"};
UIDataInfo UIConst::battlePassChestBox =
    Row{.name = "BattlePassChestBox", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::battlePassRewardInfo = Row{.name = "BattlePassRewardInfo"};
UIDataInfo UIConst::battlePassBuyKey = Row{.name = "BattlePassBuyKey"};
UIDataInfo UIConst::defaultFormationPanel =
    Row{.name = "DefaultFormationPanel", .back = "uibg_common", .pop = UIPopType::None, .backCloseUI = false};
UIDataInfo UIConst::worldMapExplainPanel = Row{.name = "WorldMapExplainPanel"};
UIDataInfo UIConst::worldMapCampPanel = Row{.name = "WorldMapCampPanel"};
UIDataInfo UIConst::allianceAwardPanel = Row{.name = "AllianceAwardPanel"};
UIDataInfo UIConst::worldMapThroneRankingPanel = Row{.name = "WorldMapThroneRankingPanel",
                                                     .back = "uibg_common",
                                                     .pop = UIPopType::FullScreen,
                                                     .backCloseUI = false};
UIDataInfo UIConst::allianceAwardAllocationPanel = Row{.name = "AllianceAwardAllocationPanel"};
UIDataInfo UIConst::throneTroopsDetailPanel = Row{.name = "ThroneTroopsDetailPanel",
                                                  .back = "uibg_common",
                                                  .pop = UIPopType::FullScreen,
                                                  .backCloseUI = false};
UIDataInfo UIConst::AllianceMailPanel = Row{.name = "AllianceMailPanel"};
UIDataInfo UIConst::AllianceBeInvitedPanel = Row{.name = "AllianceBeInvitedPanel"};
UIDataInfo UIConst::WorldMapServerlistPanel =
    Row{.name = "WorldMapServerlistPanel", .back = "", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::worldMapListSelPanel = Row{.name = "WorldMapListSelPanel"};
UIDataInfo UIConst::marchTipsPanel = Row{.name = "MarchTipsPanel"};
UIDataInfo UIConst::littleWarRule = Row{.name = "LittleWarRule"};
UIDataInfo UIConst::littleWarFortresses = Row{.name = "LittleWarFortresses"};
UIDataInfo UIConst::activityDescInfo = Row{.name = "ActivityDescInfo"};
UIDataInfo UIConst::newWorldMapCampPanel = Row{.name = "NewWorldMapCampPanel",
                                               .back = "NewWorldMapCampBg",
                                               .pop = UIPopType::FullScreen,
                                               .backCloseUI = false};
UIDataInfo UIConst::BackButtonConfirmPanel = Row{.name = "BackButtonConfirmPanel",
                                                 .layer = UILayType::BACKCONFIRM,
                                                 .canback = false,
                                                 .backCloseUI = false};
UIDataInfo UIConst::bossUI = Row{.name = "BossUI"};
UIDataInfo UIConst::bossAllianceRankUI = Row{.name = "BossAllianceRankUI"};
UIDataInfo UIConst::bossDamageRewardUI = Row{.name = "BossDamageRewardUI"};
UIDataInfo UIConst::bossRewardDistributionUI = Row{.name = "BossRewardAllocationPanel"};
UIDataInfo UIConst::newbieBossDamageRewardUI = Row{.name = "NewbieBossDamageRewardUI"};
UIDataInfo UIConst::dailyChallengePanel = Row{.name = "DailyChallengePanel",
                                              .back = "uibg_dailyltem",
                                              .pop = UIPopType::FullScreen,
                                              .backCloseUI = false};
UIDataInfo UIConst::DailyChallengePanelBoxPanel = Row{.name = "DailyChallengePanelBoxPanel"};
UIDataInfo UIConst::dailyChallengeMonstersPanel =
    Row{.name = "DailyChallengeMonstersPanel", .back = "", .pop = UIPopType::None, .backCloseUI = false};
UIDataInfo UIConst::dailyChallengeMonsterDetailPanel = Row{.name = "DailyChallengeMonsterDetailPanel"};
UIDataInfo UIConst::dailyChallengeTotalProcessPanel = Row{.name = "DailyChallengeTotalProcessPanel"};
UIDataInfo UIConst::dailyChallengeTotalResultPanel = Row{.name = "DailyChallengeTotalResultPanel"};
UIDataInfo UIConst::dailyChallengeResultDetailPanel = Row{.name = "DailyChallengeResultDetailPanel"};
UIDataInfo UIConst::dailyChallengeRankingPanel =
    Row{.name = "DailyChallengeRankingPanel", .back = "uibg_rank", .pop = UIPopType::None};
UIDataInfo UIConst::dailyChallengeItemDetailPanel = Row{.name = "DailyChallengeItemDetailPanel"};
UIDataInfo UIConst::dailyChallengeMarchPanel = Row{
    .name = "DailyChallengeMarchPanel", .back = "uibg_common", .pop = UIPopType::None, .backCloseUI = false};
UIDataInfo UIConst::BankPanel =
    Row{.name = "BankPanel", .back = "uibg_common", .pop = UIPopType::None, .backCloseUI = false};
UIDataInfo UIConst::BankSecondPanel = Row{.name = "BankSecondPanel"};
UIDataInfo UIConst::ChatSearchPanel = Row{.name = "ChatSearchPanel", .layer = UILayType::CHAT};
UIDataInfo UIConst::GeneralSkinPanel = Row{
    .name = "GeneralSkinPanel", .back = "uibg_common", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::GeneralSkinBuffPanel = Row{.name = "GeneralSkinBuffPanel", .back = ""};
UIDataInfo UIConst::GeneralSkinShopPanel = Row{.name = "GeneralSkinShopPanel"};
UIDataInfo UIConst::MailPVPSharePanel = Row{.name = "MailPvPSharePanel", .layer = UILayType::CHAT};
UIDataInfo UIConst::ChatBroadCastPanel = Row{.name = "ConfirmBuyOneItemPanel", .layer = UILayType::CHAT};
UIDataInfo UIConst::ReportShareConfirmPanel = Row{.name = "ReportShareConfirmPanel"};
UIDataInfo UIConst::allianceWarehouseDetailPanel = Row{.name = "AllianceWarehouseDetailPanel",
                                                       .back = "uibg_common",
                                                       .pop = UIPopType::None,
                                                       .backCloseUI = false};
UIDataInfo UIConst::allianceWarehouseConfirmPanel =
    Row{.name = "AllianceWarehouseConfirmPanel", .pop = UIPopType::None};
UIDataInfo UIConst::UranaiPanel =
    Row{.name = "UranaiPanel", .back = "uibg_uranai", .pop = UIPopType::None, .backCloseUI = false};
UIDataInfo UIConst::UranaiGiftPanel = Row{.name = "UranaiGiftPanel"};
UIDataInfo UIConst::UranaiHistoryPanel = Row{.name = "UranaiHistoryPanel"};
UIDataInfo UIConst::UranaiResPanel = Row{.name = "UranaiResPanel"};
UIDataInfo UIConst::findNpcRankPanel = Row{.name = "FindNpcRankPanel"};
UIDataInfo UIConst::worldMapFindNpcPanel = Row{.name = "WorldMapFindNpcPanel"};
UIDataInfo UIConst::BuffTipsPanel =
    Row{.name = "BuffTipsPanel", .back = "", .pop = UIPopType::None, .backCloseUI = false};
UIDataInfo UIConst::kingBattleHistoryPanel = Row{.name = "KingBattleHistoryPanel"};
UIDataInfo UIConst::KingBattleIntroUIPanel = Row{.name = "KingBattleIntroUIPanel",
                                                 .back = "activity_deco_bg_1",
                                                 .pop = UIPopType::FullScreen,
                                                 .backCloseUI = false};
UIDataInfo UIConst::kingBattleTowerPanel = Row{.name = "KingBattleTowerPanel"};
UIDataInfo UIConst::kingBattleAllocationBoxPanel = Row{.name = "KingBattleAllocationBoxPanel",
                                                       .back = "uibg_general",
                                                       .pop = UIPopType::FullScreen,
                                                       .backCloseUI = false};
UIDataInfo UIConst::KingBattleHallPanel = Row{
    .name = "KingBattleHallPanel", .back = "uibg_common", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::KingBattleSettingPanel = Row{.name = "KingBattleSettingPanel"};
UIDataInfo UIConst::KingBattleNoticePanel = Row{.name = "KingBattleNoticePanel"};
UIDataInfo UIConst::KingBattleOfficialPanel = Row{
    .name = "KingBattleOfficialPanel", .back = "uibg_train", .pop = UIPopType::None, .backCloseUI = false};
UIDataInfo UIConst::KingBattleOfficialInfoPanel = Row{.name = "KingBattleOfficialInfoPanel"};
UIDataInfo UIConst::KingBattleWaitingPanel = Row{.name = "KingBattleWaitingPanel"};
UIDataInfo UIConst::KingBattleRewardReviewUI = Row{.name = "KingBattleRewardReviewUI"};
UIDataInfo UIConst::KingBattleMyScoreUI = Row{.name = "KingBattleMyScoreUI"};
UIDataInfo UIConst::KingBattleRankUI = Row{.name = "KingBattleRankUI"};
UIDataInfo UIConst::KingBattleSelPeoplePanel = Row{.name = "KingBattleSelPeoplePanel"};
UIDataInfo UIConst::kingBattleBuffsPanel = Row{.name = "KingBattleBuffsPanel"};
UIDataInfo UIConst::kingBattleUseSkillPanel = Row{.name = "KingBattleUseSkillPanel"};
UIDataInfo UIConst::consumePanel =
    Row{.name = "ConsumePanel", .back = "uibg_consume", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::consumeRankDescUI = Row{.name = "ConsumeRankDescUI", .back = ""};
UIDataInfo UIConst::consumeRankUI = Row{.name = "ConsumeRankUI"};
UIDataInfo UIConst::kingBattleUseSkillForWorldPanel = Row{.name = "KingBattleUseSkillForWorldPanel",
                                                          .back = "",
                                                          .pop = UIPopType::None,
                                                          .canDragMap = true,
                                                          .exclusive = 2};
UIDataInfo UIConst::zeroBuyPanel = Row{.name = "ZeroBuyPanel", .backCloseUI = false};
UIDataInfo UIConst::RangerMainPanel = Row{
    .name = "RangerMainPanel", .back = "uibg_wishing", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::RangerChangeNamePanel = Row{.name = "RangerChangeNamePanel"};
UIDataInfo UIConst::RangerLevelUpgradePanel = Row{.name = "RangerLevelUpgradePanel"};
UIDataInfo UIConst::RangerOriginPanel = Row{.name = "RangerOriginPanel"};
UIDataInfo UIConst::rangerSkillPanel = Row{.name = "RangerSkillPanel",
                                           .back = "ranger_skill_bg",
                                           .pop = UIPopType::FullScreen,
                                           .backCloseUI = false};
UIDataInfo UIConst::rangerSkillUpgradePanel = Row{.name = "RangerSkillUpgradePanel"};
UIDataInfo UIConst::rangerSkillQuickUpgradePanel = Row{.name = "RangerSkillQuickUpgradePanel"};
UIDataInfo UIConst::rangerSkillRestPanel = Row{.name = "RangerSkillRestPanel"};
UIDataInfo UIConst::rangerEquipmentTipsPanel = Row{.name = "RangerEquipmentTipsPanel"};
UIDataInfo UIConst::cameraViewPanel =
    Row{.name = "CameraViewPanel", .back = "", .pop = UIPopType::None, .canDragMap = true};
UIDataInfo UIConst::wildShootingSelectMonsterPanel = Row{.name = "WildShootingSelectMonsterPanel"};
UIDataInfo UIConst::WildShootingGetAwardPanel =
    Row{.name = "WildShootingGetAwardPanel", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::wildShootingMainPanel =
    Row{.name = "WildShootingMainPanel", .back = "", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::wildShootingConfirmPanel =
    Row{.name = "WildShootingConfirmPanel", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::slotMainPanel =
    Row{.name = "SlotMain", .back = "uibg_game1", .pop = UIPopType::FullScreen, .backCloseUI = false};
UIDataInfo UIConst::slotLineTablePanel = Row{.name = "SlotLineTablePanel", .backCloseUI = false};
UIDataInfo UIConst::slotWinListPanel = Row{.name = "SlotWinListPanel", .backCloseUI = false};
UIDataInfo UIConst::slotRankPanel = Row{.name = "SlotRankPanel", .backCloseUI = false};
UIDataInfo UIConst::selectDestroyMonsterBuilding =
    Row{.name = "SelectDestroyMonsterBuilding", .backCloseUI = false};
UIDataInfo UIConst::destroyMonsterBuildingResult = Row{.name = "DestroyMonsterBuildingResult"};
UIDataInfo UIConst::vornConsoleButton = Row{.name = "ConsoleButton",
                                            .layer = UILayType::LOG,
                                            .back = "",
                                            .pop = UIPopType::None,
                                            .canback = false,
                                            .alwaysExist = true,
                                            .canDragMap = true};
UIDataInfo UIConst::vornConsolePanel =
    Row{.name = "ConsolePanel", .layer = UILayType::LOG, .back = "", .canDragMap = true};
UIDataInfo UIConst::vornChangeAccountPanel =
    Row{.name = "ChangeAccountPanel", .layer = UILayType::LOG, .back = "", .canDragMap = true};
UIDataInfo UIConst::SlotSimulatorPanel =
    Row{.name = "SlotSimulatorPanel", .layer = UILayType::LOG, .back = ""};
UIDataInfo UIConst::MonsterResearchPanel =
    Row{.name = "MonsterResearchPanel", .back = "uibg_research", .pop = UIPopType::FullScreen};
UIDataInfo UIConst::MonsterResearchInfoPanel = Row{.name = "MonsterResearchInfoPanel", .back = ""};
// clang-format on

std::span<UIDataInfo* const> UIConst::All() {
  static UIDataInfo* const all[] = {
      &loginPanel,
      &mainPanel,
      &GuildeFightPanel,
      &buildingListPanel,
      &BuildingConfirmPanel,
      &buildingInfoPanel,
      &wallPanel,
      &heroPanel,
      &HeroUpdateSuccessPanel,
      &selectHeroPanel,
      &purchaseRecommendItemPanel,
      &sevenDayRewadPanel,
      &missionPanel,
      &chapterMissionFullScreenPanel,
      &ChapterMissionRewardPanel,
      &BattleMessagePanel,
      &GeneralSkillPanel,
      &chapterMissionPanel,
      &confirmUseItemToResPanel,
      &confirmBuyVipShopPanel,
      &buildingUpgradePanel,
      &mainCityEffectPanel,
      &heroShardShopPanel,
      &barbarianRankUI,
      &barbarianStartUI,
      &generalQuickShopPanel,
      &vipQuickShopPanel,
      &vipShopPanel,
      &heroQuickShopPanel,
      &itemShopPanel,
      &eventItemShopPanel,
      &ItemTipsPanel,
      &ItemChestTipsPanel,
      &AllianceDonatedRankPanel,
      &resourceShopPanel,
      &resourceOtherShopPanel,
      &itemQuickShopPanel,
      &uiLogPanel,
      &UIResFlyPanel,
      &buildingFunctionPanel,
      &confirmPanel,
      &NetConfirmPanel,
      &confirmInfoPanel,
      &confirmPanelTwoBtn,
      &spendGoldPanel,
      &trainingArmyPanel,
      &updateArmyPanel,
      &sciencePanel,
      &scienceResearchPanel,
      &scienceMaxLevelPanel,
      &waitingPanel,
      &UIRecieveWaitPanel,
      &worldMapPosPanel,
      &resourceLackPanel,
      &worldMapInfoPanel,
      &worldMapBackCityPanel,
      &worldMapChangePosPanel,
      &worldMapMarchPanel,
      &bagPanel,
      &BoxOpenPanel,
      &ItemComposePanel,
      &UserSelItemOpenPanel,
      &cmdPanel,
      &cmdBuildingPanel,
      &cmdBuffPanel,
      &queueSpeedUpPanel,
      &buildingWorkerPanel,
      &BuildingWorkerRenewPanel,
      &hospitalPanel,
      &worldMapMonsterPanel,
      &worldMapBossPanel,
      &worldMapNewbieBossPanel,
      &worldMapSpyPanel,
      &mailPanel,
      &worldMapMarchStatePanel,
      &mailDetailPanel,
      &mailContrastPanel,
      &worldMapResourceDetailsPanel,
      &getRewardPanel,
      &getRewardWindowPanel,
      &GetRewardOnlyOnePanel,
      &RewardPreviewPanel,
      &guidePanel,
      &noviceGuidPanel,
      &loadingScenePanel,
      &worldMapMarchingAcceleratePanel,
      &worldMapTroopsDetailsPanel,
      &worldMapArmyPanel,
      &worldMapCollectPanel,
      &watchTowerPanel,
      &WatchTowerHistoryPanel,
      &confirmPanelProp,
      &confirmPanelPropCommon,
      &worldMapMonsterSearchPanel,
      &collectPanel,
      &generalSelfPanel,
      &generalTalentPanel,
      &generalTalentResarchPanel,
      &generalOtherPanel,
      &generalRenamePanel,
      &generalChangeImagePanel,
      &generalChangePhotoPanel,
      &generalChangeCatchPanel,
      &generalUpgradePanel,
      &moveCityPanel,
      &moveBossPanel,
      &AllianceCreationPanel,
      &AllianceFlagPanel,
      &AllianceJoinPanel,
      &AllianceEnteryPanel,
      &AllianceManagementPanel,
      &AllianceVisitPanel,
      &AllianceApplyApprovalPanel,
      &AllianceAppointOfficerPanel,
      &AllianceSettingPanel,
      &AllianceInvitePanel,
      &AllianceHelpPanel,
      &AlliancePurchaseLoglPanel,
      &AllianceLogPanelV2,
      &AllianceSciencePanel,
      &AllianceScienceResarchPanel,
      &AllianceScienceLevelFullPanel,
      &AllianceScienceDetailPanel,
      &AllianceLanguageSettingPanel,
      &AllianceSettingNamePanel,
      &AllianceSettingAnnouncemenPanel,
      &AllianceStorePanel,
      &AllianceGiftPanel,
      &AllianceGiftGetOrViewPanel,
      &AllianceGiftHistoryPanel,
      &rangerEquipPanel,
      &equipmentPanel,
      &equipmentStrengthenPanel,
      &equipmentForgingSuccessPanel,
      &GemPanel,
      &StatueMainPanel,
      &statueBuildingPanel,
      &GemCreateSuccessPanel,
      &GemUpgradePanel,
      &VipPanel,
      &VipPointPanel,
      &VipBoxPanel,
      &worldMapResTransportPanel,
      &worldMapHelpPanel,
      &allianceCenterPanel,
      &assemblyChooseTimePanel,
      &superRallyPanel,
      &rallyDetailPanel,
      &RankPanel,
      &GameSettingPanel,
      &GameLanguageSettingPanel,
      &BuffPanel,
      &GameCommonSettingPanel,
      &GamePushSettingPanel,
      &ContactUsPanel,
      &allianceFortBuildPanel,
      &accountSettingPanel,
      &purchaseOptionalSelectAwardPanel,
      &roleManagerPanel,
      &allianceTroopsDetailPanel,
      &serverListPanel,
      &moveFortPanel,
      &GirlChangeNamePanel,
      &GirlSkillPanel,
      &GirlEquipPanel,
      &GirlEquipSynthesizePanel,
      &GirlChangeSkinPanel,
      &GirShowPanel,
      &NewGirlPanel,
      &ThirdGirlPanel,
      &GirlWardrobePanel,
      &PurchasePanel,
      &RechargePanel,
      &PurchaseMonthCardDetailPanel,
      &allianceFortFunctionPanel,
      &WishingWellPanel,
      &MarketPanel,
      &MarketInfoPanel,
      &miniMapPanel,
      &activityMainPanel,
      &openServerExchagePanel,
      &westRankDescUI,
      &WestOverlordRankUI,
      &battlePassBuyLevel,
      &battlePassExpBuffDescUI,
      &battlePassUpgrade,
      &battlePassChestBox,
      &battlePassRewardInfo,
      &battlePassBuyKey,
      &defaultFormationPanel,
      &worldMapExplainPanel,
      &worldMapCampPanel,
      &allianceAwardPanel,
      &worldMapThroneRankingPanel,
      &allianceAwardAllocationPanel,
      &throneTroopsDetailPanel,
      &AllianceMailPanel,
      &AllianceBeInvitedPanel,
      &WorldMapServerlistPanel,
      &worldMapListSelPanel,
      &marchTipsPanel,
      &littleWarRule,
      &littleWarFortresses,
      &activityDescInfo,
      &newWorldMapCampPanel,
      &BackButtonConfirmPanel,
      &bossUI,
      &bossAllianceRankUI,
      &bossDamageRewardUI,
      &bossRewardDistributionUI,
      &newbieBossDamageRewardUI,
      &dailyChallengePanel,
      &DailyChallengePanelBoxPanel,
      &dailyChallengeMonstersPanel,
      &dailyChallengeMonsterDetailPanel,
      &dailyChallengeTotalProcessPanel,
      &dailyChallengeTotalResultPanel,
      &dailyChallengeResultDetailPanel,
      &dailyChallengeRankingPanel,
      &dailyChallengeItemDetailPanel,
      &dailyChallengeMarchPanel,
      &BankPanel,
      &BankSecondPanel,
      &ChatSearchPanel,
      &GeneralSkinPanel,
      &GeneralSkinBuffPanel,
      &GeneralSkinShopPanel,
      &MailPVPSharePanel,
      &ChatBroadCastPanel,
      &ReportShareConfirmPanel,
      &allianceWarehouseDetailPanel,
      &allianceWarehouseConfirmPanel,
      &UranaiPanel,
      &UranaiGiftPanel,
      &UranaiHistoryPanel,
      &UranaiResPanel,
      &findNpcRankPanel,
      &worldMapFindNpcPanel,
      &BuffTipsPanel,
      &kingBattleHistoryPanel,
      &KingBattleIntroUIPanel,
      &kingBattleTowerPanel,
      &kingBattleAllocationBoxPanel,
      &KingBattleHallPanel,
      &KingBattleSettingPanel,
      &KingBattleNoticePanel,
      &KingBattleOfficialPanel,
      &KingBattleOfficialInfoPanel,
      &KingBattleWaitingPanel,
      &KingBattleRewardReviewUI,
      &KingBattleMyScoreUI,
      &KingBattleRankUI,
      &KingBattleSelPeoplePanel,
      &kingBattleBuffsPanel,
      &kingBattleUseSkillPanel,
      &consumePanel,
      &consumeRankDescUI,
      &consumeRankUI,
      &kingBattleUseSkillForWorldPanel,
      &zeroBuyPanel,
      &RangerMainPanel,
      &RangerChangeNamePanel,
      &RangerLevelUpgradePanel,
      &RangerOriginPanel,
      &rangerSkillPanel,
      &rangerSkillUpgradePanel,
      &rangerSkillQuickUpgradePanel,
      &rangerSkillRestPanel,
      &rangerEquipmentTipsPanel,
      &cameraViewPanel,
      &wildShootingSelectMonsterPanel,
      &WildShootingGetAwardPanel,
      &wildShootingMainPanel,
      &wildShootingConfirmPanel,
      &slotMainPanel,
      &slotLineTablePanel,
      &slotWinListPanel,
      &slotRankPanel,
      &selectDestroyMonsterBuilding,
      &destroyMonsterBuildingResult,
      &vornConsoleButton,
      &vornConsolePanel,
      &vornChangeAccountPanel,
      &SlotSimulatorPanel,
      &MonsterResearchPanel,
      &MonsterResearchInfoPanel,
  };
  return all;
}
