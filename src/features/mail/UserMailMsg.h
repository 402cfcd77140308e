// One mail as the server has sent it.
//
// A mailbox comes whole, with all its reports. Lists need a few numbers of each mail, which are there at
// once; the message itself is read when somebody first asks for it.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "data/Language.h"

namespace pb {
class UserMailMsg;
}

class UserMailMsg {
 public:
  explicit UserMailMsg(std::string_view bytes);
  explicit UserMailMsg(const pb::UserMailMsg& message);
  ~UserMailMsg();
  // A pb::UserMailList; none when it can't be read.
  static std::optional<std::vector<std::shared_ptr<UserMailMsg>>> ReadList(std::string_view bytes);
  UserMailMsg(const UserMailMsg&) = delete;
  UserMailMsg& operator=(const UserMailMsg&) = delete;

  int64_t id = 0, reportId = 0;
  int mailType = 0, tag = 0;  // its kind and tab
  int sendTime = 0;
  bool isUnread = false, isFavorite = false;
  enum RewardStatus { NoReward, ToCollect, Collected };
  int rewardStatus = NoReward;

  // Differs for all rows of a list; mails that are listed as one share it.
  int64_t KeyInList() const;

  // As it was sent: what has changed since stands above.
  const pb::UserMailMsg& Msg() const;

  // What the player reads, for labels with markup. With `needTrans` it is the translation, while that is
  // shown.
  std::string GetTitle(bool needTrans) const;
  std::string GetSubTitle() const;
  std::string GetContent(bool needTrans) const;

  struct Translation {
    std::string title, content;
    LanguageType language = LanguageType::NONE;
    bool isShown = false;
  } translation;

 private:
  // Which text: the parameters are used up by the title first, then by the subtitle, then by the content.
  enum Part { Title, SubTitle, Content };
  std::string Translated(Part part) const;
  bool HasOwnWords(Part part) const;
  bool IsPlayers() const;  // written by one

  std::string bytes;
  mutable std::unique_ptr<pb::UserMailMsg> message;
};
using MailPtr = std::shared_ptr<UserMailMsg>;
