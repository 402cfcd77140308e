/*
 * Fills two windows from replies that the caller has already fetched: the openers of one box, and
 * the boxes that the player has opened. Each Show copies the reply's entries into loopData, which
 * the grid was tied to in OnCreate, and then sends the grid back to its start. Both windows use
 * Kind and Giver, so boxes are named alike in them.
 */
#include "features/alliance/gifts/AllianceGiftWindows.h"

#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/alliance/NewAllianceManager.h"
#include "ui/UiUtils.h"

REGISTER_COMPONENT(AllianceGiftGetOrViewPanelItem)
REGISTER_COMPONENT(AllianceGiftGetOrViewPanel)
REGISTER_COMPONENT(AllianceGiftHistoryPanelItem)
REGISTER_COMPONENT(AllianceGiftHistoryPanel)

namespace {

constexpr int kAllianceBox = 1;

std::string Kind(int boxType) {
  return Language::GetLang(boxType == kAllianceBox ? "alliance_gift_1" : "alliance_gift_2");
}

// A member may give a box without his name.
std::string Giver(const std::string& name) {
  return name.empty() ? Language::GetLang("alliance_gift_22") : name;
}

}  // namespace

void AllianceGiftGetOrViewPanelItem::Show(const pb::AllianceBoxOpenInfo& opener) {
  LabName->SetText(opener.name());
  LabGold->SetText(Text::Grouped(opener.point()));
}

void AllianceGiftGetOrViewPanel::Show(const AllianceGiftOpeners& openers) {
  const pb::GetAllianceBoxOpenInfoResp& box = *openers.reply;
  const NewAllianceManager& own = NewAllianceManager::instance();
  basePopup->SetTitle(Kind(box.boxtype()));
  // The alliance's own box carries the tag and name of the player's alliance, taken from the
  // manager; the reply's name is used only for a member's box.
  LabTitle->SetText(box.boxtype() == kAllianceBox ? UiUtils::AddBrackets(own.AllianceTag, own.AllianceName)
                                                  : Giver(box.name()));
  // The two states exclude each other: an amount of 0 means that the player got nothing from this
  // box.
  TypeHave->SetActive(box.selfget() >= 1);
  TypeNo->SetActive(box.selfget() < 1);
  LabGold->SetText(Text::Grouped(box.selfget()));
  loopData.assign(box.boxopeninfos().begin(), box.boxopeninfos().end());
  LoopGrid->ResetToBegin();
}

void AllianceGiftHistoryPanelItem::Show(const pb::AllianceBoxOpenInfoHistory& entry) {
  LabType->SetText(Kind(entry.boxtype()));
  // Only a member's box can be without a name, so an entry for the alliance's box shows its name
  // as it came.
  LabName->SetText(entry.boxtype() == kAllianceBox ? entry.name() : Giver(entry.name()));
  LabGold->SetText(Text::Grouped(entry.point()));
}

void AllianceGiftHistoryPanel::Show(const AllianceGiftHistory& history) {
  const auto& won = history.reply->boxopeninfohistorys();
  loopData.assign(won.begin(), won.end());
  LoopGrid->ResetToBegin();
  No->SetActive(loopData.empty());
}
