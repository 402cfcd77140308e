/*
 * Fills one item for each officer's post with its holder, its description and its bonus, and asks
 * for the change of rank when the item's button is tapped. The panel hands each item the same
 * candidate, and the item keeps that candidate and its own rank for the tap.
 */
#include "features/alliance/members/AllianceAppointOfficerPanel.h"

#include "data/Language.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/alliance/members/AllianceMemberOperatePanel.h"
#include "player/UserBuff.h"

REGISTER_COMPONENT(AllianceAppointOfficerPanelItem)
REGISTER_COMPONENT(AllianceAppointOfficerPanel)

void AllianceAppointOfficerPanel::Show(const AllianceAppointment& member) {
  constexpr int kFirst = static_cast<int>(AllianceRank::R51);
  // The position decides the rank: the first item stands for R51, and the third for the value two
  // above it. Items and holders must therefore be in the order of the ranks. The smaller size
  // bounds the loop, so neither list is read past its end.
  for (size_t i = 0; i < std::min(items.size(), member.holders.size()); ++i) {
    items[i]->Init(kFirst + static_cast<int>(i), member.holders[i], member.uid, member.name);
  }
}

void AllianceAppointOfficerPanelItem::Init(int newRank, const pb::AllianceMemberInfo& holder, int64_t uid,
                                           const std::string& name) {
  rank = newRank;
  targetUid = uid;
  targetName = name;
  const bool isTaken = holder.uid() > 0;
  LabName->SetText(holder.nickname());
  LabBtn->SetText(Language::GetLang(isTaken ? "alliance_panel_4" : "alliance_panel_3"));
  if (isTaken) {
    photo->Init(holder);
  } else {
    photo->InitDefault();
  }
  // Set in both cases, so that an item that was grey for a free post regains its colours when it
  // is filled again with a holder.
  for (Image* image : photo->object->AllInChildren<Image>()) image->SetGrey(!isTaken);
  const ConfAllianceOfficial::Item* post = NewAllianceManager::GetAllianceOfficialData(rank);
  if (!post) return;
  Icon->SetSprite(std::string(post->IconBig));
  LabRankName->SetText(Language::GetLang(post->Name));
  LabDes->SetText(Language::GetLang(post->Desc));
  // Only the first bonus of a post is shown. The empty case returns early because begin() must not
  // be dereferenced there.
  if (post->EffectBuff.empty()) return LabBuff->SetText("");
  const auto [type, value] = *post->EffectBuff.begin();
  const auto bonus = UserBuff::GetBuffContent(type, value, true);
  LabBuff->SetText(Concat("[CCCCCC]", bonus.name, "[-] [76EB42]", bonus.value, "[-]"));
}

void AllianceAppointOfficerPanelItem::BtnClick() {
  NewAllianceManager::instance().ChangeMemberRankRequest(rank, targetUid, targetName,
                                                         static_cast<AllianceRank>(rank));
}
