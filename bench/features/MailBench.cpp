// A mailbox costs what it shows, however much is in it.
#include "bench/Ratio.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Layout.h"
#include "engine/values/Log.h"
#include "features/mail/MailPanel.h"
#include "proto/MailMsg.pb.h"
#include "standin/Folders.h"
#include "standin/GameTables.h"
#include "tests/engine/BlankRenderer.h"
#include "ui/UIManager.h"

namespace {

// Every other one is a report that is listed together with its like.
std::string ListOf(int count) {
  pb::UserMailList list;
  for (int i = 0; i < count; ++i) {
    pb::UserMailMsg& mail = *list.add_maillist();
    mail.set_id(i + 1);
    mail.set_mailtype(static_cast<int>(i % 2 ? MailType::MONSTER : MailType::MASSACRE));
    mail.set_tag(static_cast<int>(MailTab::RETPOR));
    mail.set_sendtime(i);
    pb::DBReportFight& fight = *mail.mutable_pvereportmsgs();
    for (int side = 0; side < 2; ++side) {
      pb::DBReportJoiner& joiner =
          *(side ? fight.mutable_attacker() : fight.mutable_defender())->add_joiners();
      for (int kind = 0; kind < 12; ++kind) {
        pb::DBReportFightUnit& unit = *joiner.add_armys();
        unit.set_id(1020101 + kind);
        unit.set_num(1000 + i);
        unit.set_hp(12.5);
      }
    }
  }
  return list.SerializeAsString();
}

// From the server's answer to the first frames of the open window.
RATIO(AMailboxOf5000ToOneOf50, 2) {
  Renderer::Use(std::make_unique<BlankRenderer>());
  Log::SetLevel(Log::Level::Warning);
  Layout::ReadFrom(Folders::Source() + "/src");
  LoadGameTables();
  UIManager& ui = UIManager::instance();
  ui.CreateBaseUI();
  auto open = [&](const std::string& list) {
    UserMail::instance().TakeTab(MailTab::RETPOR, *UserMailMsg::ReadList(list));
    UserMail::instance().OpenMailPanel(0, static_cast<int>(MailTab::RETPOR));
    for (int frame = 0; frame < 10; ++frame) FrameLoop::Step(0.016f);
    ui.CloseUI(UIConst::mailPanel);
    FrameLoop::Step(0.016f);
  };
  const std::string many = ListOf(5000), few = ListOf(50);
  return MeasureRatio([&] { open(many); }, [&] { open(few); }, 11);
}

}  // namespace
