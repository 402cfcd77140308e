// Figures of two sides next to each other, and the buffs that were in force on both.
#pragma once

#include <string>

#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"

namespace google::protobuf {
template<class T>
class RepeatedPtrField;
}
namespace pb {
class DBReportBuff;
}

class MailCompareItem : public Component {
  COMPONENT(MailCompareItem, Component, nameLbl, leftValueLbl, rightValueLbl, arrow)
 public:
  // A new one in a column.
  static MailCompareItem* AddTo(SceneObject* column);

  void ShowCounts(const std::string& name, int64_t left, int64_t right);
  // With the sign, and an arrow on the left side that tells whether it has more.
  void ShowBuffs(const std::string& name, double left, double right);
  void ShowShares(const std::string& name, double left, double right);
  // Of one buff, in the units that its table tells.
  void ShowBuff(int id, int64_t left, int64_t right);

 private:
  void Show(const std::string& name, const std::string& left, const std::string& right, double more);

  Label *nameLbl = nullptr, *leftValueLbl = nullptr, *rightValueLbl = nullptr;
  Image* arrow = nullptr;
};

struct BuffRows {
  using Buffs = google::protobuf::RepeatedPtrField<pb::DBReportBuff>;
  // All that either side has. A side that lacks one has 0 of it.
  static void Show(SceneObject* column, const Buffs& left, const Buffs& right);
};
