/*
 * Turns a member list into lines for a scrolling grid: the leader, the three posts, then the four
 * lower ranks as groups that open and close. Init keeps the list and Refresh builds the lines from
 * it; a title item draws a line and passes its seats on. Taps go back up to AllianceMembers, where
 * they toggle a group or open the popup. The seats point into the list, so it has to live as long
 * as the lines do.
 */
#include "features/alliance/members/AllianceMembers.h"

#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/alliance/members/AllianceMemberOperatePanel.h"
#include "features/hero/UserGeneral.h"
#include "player/PlayerInfo.h"

REGISTER_COMPONENT(AllianceMemberInfoItem)
REGISTER_COMPONENT(AllianceMemberInfoTitle)
REGISTER_COMPONENT(AllianceMembers)

namespace {

using Member = pb::AllianceMemberInfo;

constexpr int kTitleHeight = 58, kLineHeight = 132;
constexpr Color kOwn = Color::Rgb(0xFFA63E);

std::string AwayFor(int64_t seconds) {
  // Whole units, rounded down: 7200 seconds give 2 hours and 90000 give 1 day. Below an hour no
  // number is put in.
  constexpr int kHour = 3600, kDay = 24 * kHour;
  if (seconds < kHour) return Language::GetLang("alliance_panel_26");
  if (seconds < kDay) return Text::Format(Language::GetLang("alliance_panel_27"), seconds / kHour);
  return Text::Format(Language::GetLang("alliance_panel_28"), seconds / kDay);
}

bool IsSelf(const Member& member) {
  return member.uid() == PlayerInfo::Uid();
}

}  // namespace

// ---- a seat

void AllianceMemberInfoItem::Init(const AllianceSeat& newSeat) {
  seat = newSeat;
  // Rank 0 marks a place in the line with no seat, which is hidden; a rank without a member is a
  // vacant seat and stays visible in grey.
  object->SetActive(seat.rank > 0);
  if (seat.rank < 1) return;
  post->SetActive(seat.rank > static_cast<int>(AllianceRank::R4));
  if (const auto* row = NewAllianceManager::GetAllianceOfficialData(seat.rank)) {
    RankIcon->SetSprite(std::string(row->IconSmall));
    LabRank->SetText(Language::GetLang(row->Name));
  }
  const Member* member = seat.member;
  Bg->SetGrey(!member);
  NoPlayer->SetActive(!member);
  photo->SetActive(member != nullptr);
  nameLabel->SetActive(member != nullptr);
  LabPower->SetActive(member != nullptr);
  OnLine->SetActive(member && member->online());
  OffLine->SetActive(member && !member->online());
  if (member) ShowMember(*member);
}

void AllianceMemberInfoItem::ShowMember(const Member& member) {
  photo->Init(member);
  // Set either way, since the same seat is filled anew for other members and would otherwise keep
  // the last one's grey.
  for (Image* image : photo->object->AllInChildren<Image>()) image->SetGrey(!member.online());
  nameLabel->SetText(member.nickname());
  nameLabel->SetColor(IsSelf(member) ? kOwn : Theme::kText);
  LabPower->SetText(Text::Format(Language::GetLang("common_caption"),
                                 Language::GetLang("alliance_label_power"),
                                 NumberUtils::GetNumberFormatComma(member.power())));
  if (!member.online()) OffLine->SetText(AwayFor(TimeUtils::GetCurrentTimeSec() - member.lastoutline()));
}

void AllianceMemberInfoItem::OnItemClick() {
  if (!seat.member || IsSelf(*seat.member)) return;
  object->InParents<AllianceMembers>()->OnMember(*seat.member, *object);
}

// ---- a line

void AllianceMemberInfoTitle::Show(const AllianceMemberLine& line) {
  title->SetActive(line.titleOf > 0);
  for (size_t i = 0; i < seats.size(); ++i)
    seats[i]->Init(i < line.seats.size() ? line.seats[i] : AllianceSeat());
  if (line.titleOf < 1) return;
  if (const auto* post = NewAllianceManager::GetAllianceOfficialData(line.titleOf)) {
    IconRank->SetSprite(std::string(post->IconSmall));
    LabName->SetText(Language::GetLang(post->Name));
  }
  LabMember->SetText(std::to_string(line.count));
  const bool isOpen = object->InParents<AllianceMembers>()->IsOpen(line.titleOf) && line.count > 0;
  arrow->SetLocalEuler({0, 0, isOpen ? 0.0f : 90.0f});
}

void AllianceMemberInfoTitle::ItemClick() {
  // A line of seats has count 0, as an empty group does, so a tap on it toggles nothing.
  const AllianceMemberLine& line = m_datas.At<AllianceMemberLine>(m_index);
  if (line.count > 0) object->InParents<AllianceMembers>()->Toggle(line.titleOf);
}

// ---- the list

AllianceMembers::AllianceMembers() = default;
AllianceMembers::~AllianceMembers() = default;

void AllianceMembers::OnCreate() {
  grid->CreateScrollView<AllianceMemberInfoTitle>(&lines);
}

void AllianceMembers::Init(std::shared_ptr<const pb::MemberListResp> newList) {
  // The old list may be freed here while lines still point into it, so Refresh must follow before
  // a line is read.
  list = std::move(newList);
  if (popup) popup->SetAlliance(*list);
  Refresh();
}

void AllianceMembers::Toggle(int rank) {
  // erase returns 0 for a closed group, which is then opened. The set outlives a new list, so
  // groups stay as the player left them.
  if (!open.erase(rank)) open.insert(rank);
  Refresh();
}

void AllianceMembers::Refresh() {
  lines.clear();
  // The reference holds until the next line is added, as the vector may move its elements then.
  auto line = [this](int height) -> AllianceMemberLine& {
    lines.emplace_back().Height = height;
    return lines.back();
  };
  // An unset member reads as a default message, so the has_ flag decides whether the seat is
  // taken.
  auto seat = [](int rank, bool isTaken, const Member& member) {
    return AllianceSeat{rank, isTaken ? &member : nullptr};
  };
  // The leader sits in the middle; the places beside him keep rank 0 and are hidden.
  line(kLineHeight).seats[1] = seat(60, list->has_leader(), list->leader());
  line(kLineHeight).seats = {seat(51, list->has_memberr51(), list->memberr51()),
                             seat(52, list->has_memberr52(), list->memberr52()),
                             seat(53, list->has_memberr53(), list->memberr53())};
  auto group = [&](int rank, const auto& members) {
    AllianceMemberLine& title = line(kTitleHeight);
    title.titleOf = rank;
    title.count = members.size();
    if (!IsOpen(rank)) return;
    for (int i = 0; i < members.size(); ++i) {
      // Three members to a line: with 7, indexes 0, 3 and 6 start new lines, and the last line has
      // one seat filled.
      const size_t place = static_cast<size_t>(i) % std::tuple_size_v<decltype(AllianceMemberLine::seats)>;
      (place == 0 ? line(kLineHeight) : lines.back()).seats[place] = {rank, &members[i]};
    }
  };
  group(40, list->memberr4());
  group(30, list->memberr3());
  group(20, list->memberr2());
  group(10, list->memberr1());
  grid->RefreshData();
}

void AllianceMembers::OnMember(const Member& member, const SceneObject& row) {
  if (!popup) return UserGeneral::instance().GeneralOtherViewRequest(member.uid());
  popup->Init({.uid = member.uid(),
               .name = member.nickname(),
               .x = member.x(),
               .y = member.y(),
               .rank = static_cast<AllianceRank>(member.rank())},
              row);
}
