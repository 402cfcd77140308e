/*
 * Shows a mail's text, its reward and up to three buttons: to collect, to follow a link and to
 * upgrade. Show hides these parts first and then turns on what the kind of mail and the state of
 * its reward call for, so it can run again at any time, as it does after a translation. ShowLink
 * keeps the action for the link button and Follow runs it. There is room for one action only, so a
 * later ShowLink replaces an earlier one.
 */
#include "features/mail/views/MailSystemPanel.h"

#include <map>

#include "core/GameUtils.h"
#include "core/MsgDef.h"
#include "core/settings/LocalDataManager.h"
#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "data/bundles/Version.h"
#include "data/tables/AllianceTables.h"
#include "engine/device/Device.h"
#include "engine/text/Text.h"
#include "features/alliance/NewAllianceManager.h"
#include "player/Rewards.h"
#include "player/widgets/ShowGoods.h"
#include "proto/MailMsg.pb.h"
#include "ui/PlayerText.h"
#include "ui/Refresher.h"
#include "ui/UIManager.h"
#include "ui/lists/ShowFromStart.h"

REGISTER_COMPONENT(MailSystemPanel)

namespace {

// ---- the alliance's best donors, and what their places bring

std::string RewardText(int reward) {
  std::string text;
  for (auto [item, count] : Rewards::GetRewardMsgToDictionary(reward, 1)) {
    text += Concat(text.empty() ? "" : ", ", RewardIds::GetCommonItemName(item), " x",
                   NumberUtils::GetNumberFormatComma(count));
  }
  return text;
}

std::string DonationText(const pb::UserMailMsg& mail) {
  if (!mail.has_alliancedonatemail()) return "";
  const pb::AllianceDonateMail& donors = mail.alliancedonatemail();
  std::vector<std::string> names;
  // Empty names are skipped, which leaves between none and three, in the order of their places.
  for (const std::string* name : {&donors.firstname(), &donors.secondname(), &donors.thirdname()}) {
    if (!name->empty()) names.push_back(Concat("[98FF1E]", AsWritten(*name), "[-]"));
  }
  // Chosen by the number of names: one takes mail_donate_3, three take mail_donate_1. The empty
  // first entry only fills the place of 0, as this part is left out without names.
  constexpr std::string_view kNames[] = {"", "mail_donate_3", "mail_donate_2", "mail_donate_1"};
  constexpr std::string_view kPlaces[] = {"mail_donate_5", "mail_donate_6", "mail_donate_7"};
  std::string text;
  if (!names.empty()) {
    const std::vector<Text::Argument> values(names.begin(), names.end());
    text = Text::Format(Language::GetLang(kNames[names.size()]), values) + "\n\n";
  }
  text += Language::GetLang("mail_donate_4") + "\n\n";
  // A map keeps the places in ascending order, whatever the order of the table's rows.
  std::map<int, int> rewards;  // by place
  int limit = 0;
  for (const auto& row : ConfigLoader::Get<ConfAllianceDonateRankReward>().dict) {
    const bool isPlace = row.Rank >= 1 && row.Rank <= std::ssize(kPlaces);
    // Ranks 1 to 3 have a text in kPlaces, found at the rank less 1. Any other row gives only its
    // limit, and the last such row counts.
    isPlace ? rewards[row.Rank] = row.Reward : limit = row.Limit;
  }
  for (auto [place, reward] : rewards) {
    text += Concat(Language::GetLang(kPlaces[place - 1]), " ", RewardText(reward), "\n\n");
  }
  // The limit is told only when this mail itself brings no items.
  if (mail.reward().itemlist().empty()) {
    text += Concat("[E63333]", Text::Format(Language::GetLang("mail_donate_8"), limit), "[-] ");
  }
  return text + Language::GetLang("mail_donate_9");
}

void OpenScience() {
  // Without an alliance there is nothing to open, so the player gets a message instead.
  if (NewAllianceManager::instance().AllianceId < 1) return UIManager::Tell("general_panel_35");
  UIManager::instance().OpenUI(UIConst::AllianceSciencePanel);
}

}  // namespace

void MailSystemPanel::OnCreate() {
  Refresher::On(this, {MsgDef::MSG_MAIL_TRANSLATE_COMPLETE}, &MailSystemPanel::Show);
}

void MailSystemPanel::Show() {
  // A translation can be completed before Init has given any mails, and Mail() would then take the
  // front of an empty list.
  if (userMailList.empty()) return;
  const pb::UserMailMsg& mail = Mail().Msg();
  const auto type = static_cast<MailType>(Mail().mailType);
  LabContent->SetText(type == MailType::ALLIANCE_DONATE ? DonationText(mail) : Mail().GetContent(true));
  for (SceneObject* part : {GiftNode, BtnGetReward->object, BtnOther, BtnUpgrade}) part->SetActive(false);
  const bool isCollected = Mail().rewardStatus == UserMailMsg::Collected;
  const std::string key = Concat(Mail().id);  // remembers for good that the player has followed its address
  switch (type) {
    case MailType::SYSTEM_GIFT:  // he has got it already
      ShowReward();
      break;
    case MailType::GM_CLIENT_VERSION:
      ShowReward();
      // The reward can be collected once the client has the version that the mail names. Until
      // then the link takes the place of that button.
      if (isCollected || Version::IsMyVersionGreaterOrEqualTarget(mail.versionresp().clientversion())) {
        ShowCollect();
      } else {
        ShowLink("mail_system_3", [url = mail.versionresp().url()] { Device::OpenAddress(url); });
      }
      break;
    case MailType::GM_CLIENT_FORWARD:
      ShowReward();
      if (isCollected || LocalDataManager::GetBool(key)) {
        ShowCollect();
      } else {
        ShowLink("mail_system_3", [this, key, url = mail.forwardresp().url()] {
          // Stored before Show runs, so that the new pass finds it and offers the reward instead
          // of the link. The key and the address are copies, because the action runs long after
          // this call.
          LocalDataManager::SetBool(key, true);
          Show();
          Device::OpenAddress(url);
        });
      }
      break;
    default:
      // Kinds without a case of their own offer a reward whenever they have one, collected or not.
      if (Mail().rewardStatus != UserMailMsg::NoReward) {
        ShowReward();
        ShowCollect();
      }
  }
  // A donation mail has been through the default case above, so this link can stand beside the
  // button for the reward.
  if (type == MailType::ALLIANCE_DONATE) ShowLink("alliance_btn_science", OpenScience);
  if (type == MailType::GM_405) {
    // The field serves as a switch here and isn't compared as a version: only the exact text 1
    // shows the button.
    BtnUpgrade->SetActive(mail.versionresp().clientversion() == "1");
    const std::string& url = mail.versionresp().url();
    if (!url.empty()) ShowLink("mail_system_info", [url] { Device::OpenAddress(url); });
  }
  // Has to come last, when all three buttons are settled. Each is asked for its own state, since
  // Buttons may still be hidden from an earlier pass.
  Buttons->SetActive(BtnGetReward->object->IsActiveSelf() || BtnOther->IsActiveSelf() ||
                     BtnUpgrade->IsActiveSelf());
}

void MailSystemPanel::ShowReward() {
  GiftNode->SetActive(Mail().Msg().has_reward());
  // Without a reward the message is the empty default, so the list is filled with nothing while
  // its frame is hidden.
  ShowGoods(*ItemCommonGrid, Rewards::GetRewardMsgToDictionary(Mail().Msg().reward()));
  ShowFromStart(*ItemCommonGrid);
}

void MailSystemPanel::ShowCollect() {
  const bool isCollected = Mail().rewardStatus == UserMailMsg::Collected;
  BtnGetReward->SetActive(true);
  // A collected reward keeps its button, with another text, but it can't be used again.
  BtnGetReward->SetUsable(!isCollected);
  LabBtnGetReward->SetText(Language::GetLang(isCollected ? "reward_panel_2" : "general_upgrade_panel_5"));
}

void MailSystemPanel::ShowLink(std::string_view key, Action newFollow) {
  follow = std::move(newFollow);
  BtnOther->SetActive(true);
  LabBtnOther->SetText(Language::GetLang(key));
}

void MailSystemPanel::Follow() {
  const Action chosen = follow;  // showing the mail anew replaces it
  chosen();
}

void MailSystemPanel::GetReward() {
  // Only the request goes out here. The button changes when Show next finds the status Collected.
  UserMail::instance().MailGiftRequest(Mail().id);
}

void MailSystemPanel::Upgrade() {
  Device::OpenAddress(GameUtils::GetAppStoreUrl());
}
