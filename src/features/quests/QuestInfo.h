// One quest of the player: what the server says of it, with its texts and its target from the data tables.
//
//   auto quest = UserMission::instance().MainMission;
//   label->SetText(quest->GetDes().des);
//   button->onClick = [quest] { quest->GoTo(); };
//
// Records are shared and change in place, so that whoever shows one reads it live. Make them with
// std::make_shared alone: on its way to another scene a quest has to stay.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace pb {
class QuestInfo;
}

class QuestInfo : public std::enable_shared_from_this<QuestInfo> {
 public:
  enum QuestType : int {
    Main = 1,
    Side,
    Daily,
    Chapter,
    Achieve,
    Main2,  // the second main line
    // Tasks of events, which make records only to show and follow them.
    Activity = 106,
    BattlePassDaily,
    BattlePassGlory,
    ConsumeActivity,
  };
  enum State : int { Waiting = 0, UnderWay, Claimable, Claimed };

  int id = 0;
  int type = 0;
  int process = 0;
  int resutl = Waiting;  // its State
  int dayScore = 0;      // the player's points of the day
  std::string param1;    // the count so far, for texts that tell it; empty: they tell the target alone

  QuestInfo() = default;
  QuestInfo(int type, int id, std::string param1 = {}) : id(id), type(type), param1(std::move(param1)) {}
  explicit QuestInfo(const pb::QuestInfo& info);
  void CloneFrom(const QuestInfo& info);  // all but `param1`

  // What all the tables of quests have in common.
  struct Row {
    int name = 0, des = 0;  // texts; 0: it has none
    int kind = 0;           // of goal: 1 build, 2 upgrade, 3 train, ...
    int condition = 0;      // what it is about: a building's type, a troop, a resource, ...
    int num = 0;            // how many, or which level
    int num2 = 0;           // which level, where `num` is how many
    int reward = 0;         // row of ConfReward
    int score = 0;          // points of the day that it gives
    int unlock = 0;         // level of the castle that shows it
    int order = 0;          // in lists
    std::string_view icon;
  };
  std::optional<Row> FindRow() const;

  bool IsValid() const;     // one of the player's own, with a row
  bool CanDisplay() const;  // the second main line opens with the castle
  bool IsUnlocked() const;  // whether lists show it to a castle of this level
  bool IsReady() const { return resutl == Claimable; }
  bool IsOver() const { return resutl == Claimable || resutl == Claimed; }

  struct Texts {
    std::string name, des;
  };
  Texts GetDes() const;
  std::string DesWithCount(int done) const;  // "(3/10) Defeat 10 monsters"
  // Fills the placeholders of a text by the kind of goal. A text that doesn't fit stays as it is.
  void GetDesByType(std::string& text, int kind, int parm1, int parm2) const;
  void GetDesByType(std::string& text, int kind, int parm1, int parm2, int parm3) const;
  std::string GetProcessStr() const;  // "3/10"
  float GetProcessValue() const;      // beyond 1 when there is more than asked for

  // Takes the player to where the quest can be done (QuestTargets.h).
  void GoTo();

 private:
  std::string formatParam1(int param) const;
  struct Filling;
};
