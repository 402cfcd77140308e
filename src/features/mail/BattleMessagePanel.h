// A banner that slides in from the top when a fight is over, troops come home or a rally sets out. It leads
// to the mail about it, if there is one. Several are shown one after another.
#pragma once

#include "core/Singleton.h"
#include "engine/motion/Tween.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "proto/WorldMsg.pb.h"
#include "ui/PanelWith.h"

struct BattleNotice {
  static constexpr UIDataInfo& panel = UIConst::BattleMessagePanel;
  pb::BattleMessage message;
};

class BattleMessagePanel : public PanelWith<BattleNotice> {
  COMPONENT(BattleMessagePanel, PanelWith<BattleNotice>, battleTr, icon, tittle, des, btn_mail, Hide,
            OpenMail)
 protected:
  void Show(const BattleNotice& notice) override;

 private:
  void Hide();  // early
  void OpenMail();
  std::string Description(std::string_view key) const;

  SceneObject* battleTr = nullptr;
  Image* icon = nullptr;
  Label *tittle = nullptr, *des = nullptr;
  SceneObject* btn_mail = nullptr;
  pb::BattleMessage mBattleMessage;
  TweenHandle mSequence;
};

// Opens it for each notice of the server.
class BattleMessageModel : public BaseGameSingleton<BattleMessageModel> {
  COMPONENT(BattleMessageModel, BaseGameSingleton<BattleMessageModel>)
 protected:
  void OnStart() override;
  void ClearData() override {}

 private:
  void OnNotice(const Message& message);
};
