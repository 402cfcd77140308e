/*
 * Lists the heroes, owned ones first, and shows the selected one with his level, shards, effects
 * and stars. InitDataList turns the hero table into rows, which the grid draws through
 * HeroPanelItem; taps there come back to the panel as SelectHero or ToggleSection. selHeroID is
 * the choice, and shown the record last drawn for it. Rows have to be rebuilt before the grid is
 * refreshed, and ShowSelHeroData then brings the details up to date.
 */
#include "features/hero/HeroPanel.h"

#include <utility>

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/text/PartOf.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "engine/text/Text.h"
#include "engine/widgets/Image.h"
#include "features/hero/UserHero.h"
#include "features/shop/QuickShopPanel.h"
#include "features/shop/store/UserPurchase.h"
#include "player/GoldPrices.h"
#include "player/UserResource.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"

REGISTER_COMPONENT(HeroPanel)
REGISTER_COMPONENT(HeroPanelItem)

namespace {

constexpr size_t kPerLine = 4;
constexpr int kTitleHeight = 50, kLineHeight = 174;
// The values are tab positions, so they must follow the order in which OnShow lists the pages.
enum Page { Attributes, Story, Stars };

}  // namespace

// ---- the list

void HeroPanelItem::Show(const HeroGridData& row) {
  auto* panel = handleUI<HeroPanel>();
  // A row without heroes is a section title; the same item draws both kinds.
  title->SetActive(row.heroes.empty());
  label_title->SetText(Language::GetLang(row.haved ? "hero_haved" : "hero_nohave"));
  tr_expend->SetLocalEuler({0, 0, panel->IsExpanded(row.haved) ? 0.0f : 180.0f});
  // A short line hides the cards left over: with two heroes, cards 2 and 3 of four go. cancall is
  // read by the same index and must be as long as cards.
  for (size_t i = 0; i < cards.size(); ++i) {
    const UserHeroMsg* hero = i < row.heroes.size() ? row.heroes[i].get() : nullptr;
    cards[i]->object->SetActive(hero != nullptr);
    cancall[i]->SetActive(hero && hero->CanCall());
    if (!hero) continue;
    cards[i]->Init(hero);
    cards[i]->Sel(hero->heroId == panel->SelHeroID());
    if (!hero->IsOwned()) cards[i]->ShowShards(hero->GetDebrisStr(), hero->CanCall());
  }
}

void HeroPanelItem::SelHero(const std::string& place) {
  const size_t card = Text::Parse<size_t>(place).value_or(0);
  const HeroRecords& heroes = m_datas.At<HeroGridData>(m_index).heroes;
  // Places beyond the heroes of a short line are ignored.
  if (card < heroes.size()) handleUI<HeroPanel>()->SelectHero(heroes[card]->heroId);
}

void HeroPanelItem::Expend() {
  handleUI<HeroPanel>()->ToggleSection(m_datas.At<HeroGridData>(m_index).haved);
}

void HeroPanel::InitDataList() {
  HeroRecords haved, others;
  for (const ConfHero::Item& row : ConfigLoader::Get<ConfHero>().dict) {
    const HeroRecord hero = UserHero::instance().GetData(row.Id);
    (hero->IsOwned() ? haved : others).push_back(hero);
  }
  // OnNewHero checks against this set, so it must mirror the heroes owned when the list was last
  // built.
  owned.clear();
  for (const HeroRecord& hero : haved) owned.insert(hero->heroId);
  rows.clear();
  auto add = [this](HeroRecords& heroes, bool isHaved) {
    HeroGridData head;
    head.Height = kTitleHeight;
    head.haved = isHaved;
    // The title goes in even for a folded section, as otherwise there would be nothing to unfold
    // it with.
    rows.push_back(head);
    if (!IsExpanded(isHaved)) return;
    UserHero::SortHeroList(heroes);
    // Cuts the sorted heroes into lines of four. Ten heroes give lines of 4, 4 and 2, the last
    // from min(4, 10 - 8).
    for (size_t i = 0; i < heroes.size(); i += kPerLine) {
      HeroGridData line;
      line.Height = kLineHeight;
      line.haved = isHaved;
      const auto first = heroes.begin() + static_cast<ptrdiff_t>(i);
      line.heroes.assign(first, first + static_cast<ptrdiff_t>(std::min(kPerLine, heroes.size() - i)));
      rows.push_back(line);
    }
  };
  add(haved, true);
  add(others, false);
}

void HeroPanel::ToggleSection(bool haved) {
  // A reference, so that the flip reaches the member itself and the rebuilt list follows it.
  bool& expanded = haved ? havedExpend : nohaveExpend;
  expanded = !expanded;
  InitDataList();
  heroGrid->RefreshData();
}

// ---- the panel

void HeroPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_USERHERO_UPDATE, MsgDef::MSG_USERRESOURCE_UPDATE, MsgDef::MSG_USERITEM_UPDATE},
            &HeroPanel::RefreshAll);
  Listen(MsgDef::MSG_USERHERO_NEW, &HeroPanel::OnNewHero);
  // The grid keeps to the address of rows, so InitDataList empties and refills that vector in
  // place.
  heroGrid->CreateScrollView<HeroPanelItem>(&rows);
}

void HeroPanel::OnShow(const Args&) {
  InitDataList();
  // Selects the first hero in the list, passing over titles. With both sections folded there is
  // none, and the earlier choice stays.
  for (const HeroGridData& row : rows) {
    if (row.heroes.empty()) continue;
    selHeroID = row.heroes[0]->heroId;
    break;
  }
  std::vector<BaseSimpleTabItemData> pages{{Language::GetLang("hero_attributes")},
                                           {Language::GetLang("hero_story")}};
  // The star page is added last, which gives it position 2, the value of Stars.
  if (UserHero::IsSecondHero()) pages.push_back({Language::GetLang("hero_stars")});
  tabs->InitTab(pages, 0, [this](int page) { ShowPage(page); });
  heroGrid->ResetToBegin();
  ShowSelHeroData();
}

void HeroPanel::RefreshAll() {
  InitDataList();
  heroGrid->RefreshData();
  ShowSelHeroData();
}

// Each login tells anew of heroes whom the player had before.
void HeroPanel::OnNewHero(const Message& message) {
  auto* added = MsgDef::MSG_USERHERO_NEW.In(message);
  if (!added || !*added || !**added) return;
  // This has to be asked before RefreshAll, which rebuilds the set with the new hero in it; after
  // that he would count as an old one.
  if (owned.contains((*added)->heroId)) return RefreshAll();
  UIManager::Tell("hero_shard_tips_1", Language::GetLang((*added)->ConfigData()->Name));
  RefreshAll();
  // The rows were rebuilt just now, so the index fits the grid. If his section is folded no row
  // holds him and the list doesn't move.
  for (size_t i = 0; i < rows.size(); ++i) {
    constexpr int kStrength = 8;
    if (std::ranges::count(rows[i].heroes, *added) > 0) heroGrid->MoveToIndex(static_cast<int>(i), kStrength);
  }
}

void HeroPanel::SelectHero(int heroId) {
  selHeroID = heroId;
  // A newly chosen hero is shown from his attributes, whichever page was open.
  if (tabs->GetTab() != Attributes) tabs->SetTab(Attributes);
  heroGrid->RefreshData();
  ShowSelHeroData();
}

void HeroPanel::ShowPage(int page) {
  attPanel->SetActive(page == Attributes);
  storyPanel->SetActive(page == Story);
  panel3->SetActive(page == Stars);
  // The tabs are set up before the first hero is drawn, so there may be no record yet.
  if (page == Stars && shown) panel3->Init(shown);
}

void HeroPanel::ShowSelHeroData() {
  // The record drawn before is kept for comparison: the effects scroll back to the top when
  // another one is shown, while a refresh of the same one leaves them where they are.
  const HeroRecord before = std::exchange(shown, UserHero::instance().GetData(selHeroID));
  const ConfHero::Item* row = shown ? shown->ConfigData() : nullptr;
  if (!row) return;
  const UserHeroMsg& hero = *shown;
  const bool isOwned = hero.IsOwned(), isSecond = UserHero::IsSecondHero();
  const int maxLevel = hero.MaxLevel();
  figure->Init(row->Id, BaseDepth() + 3);
  label_heroName->SetText(Language::GetLang(row->Name));
  label_heroLevel->SetText(
      Text::Format(Language::GetLang("mail_detect_lv"), Concat(hero.level, "/", maxLevel)));
  label_story->SetText(Language::GetLang(row->Desc));
  label_selHeroPower->SetText(NumberUtils::GetNumberFormatComma(hero.Power()));
  HeroStars::Show(*starTable, hero.heroStar, hero.MaxStar());

  const int shards = hero.CallCost();
  shardNode->SetActive(!isOwned);
  // 5 shards of 20 fill a quarter, and more than needed still just fill the bar. A cost of 0
  // counts as full and avoids dividing by it.
  shardSlider->SetValue(shards > 0 ? Clamp01(static_cast<float>(hero.debris) / static_cast<float>(shards))
                                   : 1);
  shardProcess->SetText(PartOf(hero.debris, shards));
  // The caption follows CanCall, the same test by which OpenShardShop decides between summoning
  // and getting shards.
  btn_Shard->object->InChildren<Label>(true)->SetText(
      Language::GetLang(hero.CanCall() ? "hero_summon" : "hero_get_shards"));
  btn_reset->SetActive(isOwned && hero.heroStar >= 2 && !isSecond);
  levelAddGa->SetActive(isOwned && hero.level < maxLevel);
  // In the second hero system this stays even at the highest star, because there OpenHeroStarShop
  // leads to the star page.
  starAddGa->SetActive(isOwned && (isSecond || hero.heroStar < hero.MaxStar()));

  if (auto* level = ConfigLoader::Row<ConfHeroLevel>(hero.level)) {
    label_heroTroop->SetText(
        Text::Format(Language::GetLang("hero_troop_tips"), NumberUtils::GetNumberFormatComma(level->Troop)));
    // Both factors are whole parts of a scaled product: 150 and 2000 give 30.0. The cast comes
    // first, so the product is made in double.
    const double hurt = static_cast<double>(row->Param) * level->Param * 0.0001;
    label_heroHurt->SetText(Text::Format(Language::GetLang("hero_hurt"), Text::Format("{0:#0.0}", hurt)));
    const bool isMax = hero.level >= maxLevel;
    // At the highest level, or where the row asks for no experience, the bar is full. Otherwise
    // 300 of 400 gives 0.75. The text below caps the experience at what the level needs, so 450 is
    // shown as 400.
    expSlider->SetValue(isMax || level->Exp < 1
                            ? 1
                            : Clamp01(static_cast<float>(hero.heroExp) / static_cast<float>(level->Exp)));
    expProcess->SetText(isMax ? Language::GetLang("hero_level_max")
                              : PartOf(std::min<int64_t>(hero.heroExp, level->Exp), level->Exp));
  }
  ShowSkills();
  effects->ShowAll(shown != before);
  // The star page has its own copy of the display and has to be told when the record changes.
  if (tabs->GetTab() == Stars) panel3->Init(shown);
}

// Grey until the hero has the star that brings it.
void HeroPanel::ShowSkills() {
  // Needs a record with a table row; ShowSelHeroData has returned before this if either is
  // missing.
  const ConfHero::Item& row = *shown->ConfigData();
  effects->Clear();
  auto add = [this](const sintint& buffs, int star, bool isDefence) {
    for (auto [id, value] : buffs) {
      // At 2 stars an effect of star 3 is grey and one of star 2 isn't.
      effects->Add(isDefence).Init(id, value, star, shown->heroStar < star);
    }
  };
  if (UserHero::IsSecondHero()) {
    // A hero without stars is shown with the effects of the first one. These lists belong to the
    // star he has, so they go in with star 0 and aren't greyed.
    if (auto* stars = UserHero::GetHeroStarV2Excel(shown->heroId, std::max(shown->heroStar, 1))) {
      add(stars->EffectBuff, 0, false);
      add(stars->DefBuff, 0, true);
    }
  } else {
    int star = 0;
    for (auto* buffs :
         {&row.EffectBuff_1, &row.EffectBuff_2, &row.EffectBuff_3, &row.EffectBuff_4, &row.EffectBuff_5}) {
      // The number goes up before use, so EffectBuff_1 belongs to star 1 and EffectBuff_5 to star
      // 5.
      add(*buffs, ++star, false);
    }
    // The defence effects start later: DefBuff_1 belongs to star 3, DefBuff_2 to 4 and DefBuff_3
    // to 5.
    star = 3;
    for (auto* buffs : {&row.DefBuff_1, &row.DefBuff_2, &row.DefBuff_3}) add(*buffs, star++, true);
  }
}

// ---- what can be done for him

void HeroPanel::OpenShardShop() {
  if (!shown) return;
  if (shown->CanCall()) return UserHero::instance().HeroControl(selHeroID, UserHero::Summon);
  auto* shard = UserHero::GetHeroShardExcel(selHeroID);
  if (!shard) return;
  UIManager& ui = UIManager::instance();
  // The sign of ShopQuick picks the source: above 0 the quick shop, below 0 the event shop. At 0 a
  // purchase pack is tried if there is one for the bundle type, and failing that a hint is shown.
  if (shard->ShopQuick > 0) {
    QuickShop::OpenForShards(*shard, shown->CallCost());
  } else if (shard->ShopQuick < 0) {
    ui.OpenUI(UIConst::eventItemShopPanel);
  } else if (shard->BundleType != 0 && UserPurchase::instance().PackFor(shard->BundleType)) {
    UserPurchase::instance().GetItemByPurchase({shard->BundleType});
  } else {
    UIManager::Tell("HeroPanel_1");
  }
}

void HeroPanel::OpenHeroExpShop() {
  if (shown) QuickShop::OpenForHero(RewardIds::HEROEXP, shown);
}

void HeroPanel::OpenHeroStarShop() {
  if (!shown) return;
  if (UserHero::IsSecondHero()) return tabs->SetTab(Stars);
  if (shown->heroStar >= shown->MaxStar()) return UIManager::Tell("hero_star_max");
  auto* row = ConfigLoader::Row<ConfHeroStar>(shown->ConfigData()->StarCost);
  const int star = shown->heroStar;
  if (!row || star < 1 || star > 4) return;
  // The columns are named after the star to be reached: from star 1 the price is Star2, at index
  // 0, and from star 4 it is Star5, at index 3. The check above keeps the index within these four.
  const int cost = std::array{row->Star2, row->Star3, row->Star4, row->Star5}[static_cast<size_t>(star) - 1];
  if (cost < 1) return;
  ConfirmPanel::OpenConfirmPanel(
      [hero = shown, cost] {
        // Medals are counted when he confirms, as the amount may have changed while the dialog was
        // open. If they fall short he is led to buy some, and the star isn't raised in that round.
        // The record is captured, so another selection in the meantime doesn't change whose star
        // goes up.
        const int64_t medals = UserResource::instance().GetResourceByType(RewardIds::HEROMEDAL);
        if (medals < cost) return GoldPrices::BuyResource(RewardIds::HEROMEDAL, cost);
        UserHero::instance().UpHeroStar(*hero);
      },
      Language::GetLang("corfirm_1"), Language::GetLang("hero_upstar_confirm"),
      Language::GetLang("button_confirm"), cost, RewardIds::GetResourceIconByType(RewardIds::HEROMEDAL));
}

void HeroPanel::ResetHero() {
  if (shown) HeroStars::Reset(selHeroID);
}
