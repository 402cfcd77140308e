/*
 * Sends commands to the game server as HTTP requests and keeps a history of them with the replies.
 * Cells of the presets and of the history send MSG_CMD_SEND, which this panel hears in SendCMD,
 * while typed text comes through SubmitCMD. Both start Submit, a routine that waits for the
 * answer, notes it and, for "buff", passes the result on as MSG_CMD_BUFF. DOCMD stands apart: it
 * reads the same input field but leads to a quest without any request.
 */
#include "hud/tools/CMDPanel.h"

#include "core/Login.h"
#include "core/MsgDef.h"
#include "core/Platform.h"
#include "engine/network/Http.h"
#include "engine/text/Text.h"
#include "engine/values/Clock.h"
#include "engine/values/Json.h"
#include "engine/values/Log.h"
#include "features/quests/QuestInfo.h"
#include "hud/HudEntry.h"
#include "hud/settings/GameLanguageSettingPanel.h"
#include "hud/tools/GmAccess.h"
#include "hud/tools/LogConsole.h"
#include "net/GameSocketClient.h"
#include "player/PlayerInfo.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(CMDBtnItem)
REGISTER_COMPONENT(CMDItem)
REGISTER_COMPONENT(CMDPanel)

namespace {

constexpr size_t kMostRecords = 500;

const HudEntry entry{{
    .name = "BtnCMD",
    .place = HudPlace::Warnings,
    .order = 100,
    .icon = "megaphone",
    .caption = "",
    .open =
        [] {
          // The condition of isShown is tested again at the tap, so the panel stays shut even if
          // the button is reached otherwise.
          if (Platform::IsTrunk()) UIManager::instance().OpenUI(UIConst::cmdPanel);
        },
    .isShown = [] { return Platform::IsTrunk(); },
    .daily = PurchaseEveryDayTip::CMD,
    .changedBy = {},
}};

// Each pair is a command and its caption. "buildings" and "buff" aren't sent from here: CMDBtnItem
// opens a panel for each.
constexpr std::pair<const char*, const char*> kPresets[] = {
    {"add gold 5000", "增加5K钻"},   {"add food 5000", "增加5K粮食"},
    {"add wood 5000", "增加5K木头"}, {"add iron 5000", "增加5K铁"},
    {"add stone 5000", "增加5K石"},  {"add item all", "一键道具满足你！"},
    {"buildings", "修改建筑等级"},   {"buff", "查看buff"},
};

std::string LocalTime() {
  // The remainder after whole days is the time since midnight, and floor drops the fraction: 9
  // hours, 5 minutes and 7.9 seconds give "09:05:07".
  const auto now = Clock::LocalNow().time_since_epoch();
  const std::chrono::hh_mm_ss time(std::chrono::floor<std::chrono::seconds>(now % std::chrono::days(1)));
  char text[16];
  std::snprintf(text, sizeof text, "%02d:%02d:%02d", static_cast<int>(time.hours().count()),
                static_cast<int>(time.minutes().count()), static_cast<int>(time.seconds().count()));
  return text;
}

std::string AddressOf(const std::string& cmd) {
  const std::string& server = GameSocketClient::instance().Ip();
  const std::pair<const char*, std::string> query[] = {
      {"_cmd", "cmd.command"},
      {"_user", "admin"},
      {"_pass", GmAccess::PasswordFor(server)},
      {"_zoneId", std::to_string(PlayerInfo::Zone())},
      {"_timestamp", GmAccess::timestamp},
      {"uid", std::to_string(PlayerInfo::Uid())},
      {"command", cmd},
  };
  std::string address = Concat("http://", server, ":", CMDPanel::port, "/api");
  // The first pair follows '?', the later ones '&'. The values are encoded because a command
  // contains spaces, which a query can't hold: "add gold 5000" goes out as "add%20gold%205000".
  char mark = '?';
  for (auto& [key, value] : query) {
    address += Concat(mark, key, "=", PercentEncode(value));
    mark = '&';
  }
  return address;
}

}  // namespace

// ---- presets and history

void CMDBtnItem::Init(const std::string& newCmd, const std::string& text) {
  cmd = newCmd;
  label->SetText(text);
}

void CMDBtnItem::SendCMD() {
  // These three words are handled in the client and return before the message; anything else goes
  // to the server through the panel.
  if (cmd == "buildings") return UIManager::instance().OpenUI(UIConst::cmdBuildingPanel);
  if (cmd == "buff") return UIManager::instance().OpenUI(UIConst::cmdBuffPanel);
  if (cmd == "chinese") return GameLanguageSettingPanel::Use(LanguageType::CN);
  MsgDef::MSG_CMD_SEND.Send(cmd);
}

void CMDItem::Show(const std::string& line) {
  text = line;
  cmdLabel->SetText(line);
}

void CMDItem::SendCMD() {
  MsgDef::MSG_CMD_SEND.Send(text);
}

// ---- the panel

void CMDPanel::OnStart() {
  Listen(MsgDef::MSG_CMD_SEND, &CMDPanel::SendCMD);
}

void CMDPanel::OnDestroy() {
  // This is empty unless OnShow found a chat window to hide.
  if (main) main->SetActive(true);
}

void CMDPanel::OnShow(const Args&) {
  btns->Clear();
  for (auto [cmd, text] : kPresets) btns->AddItem<CMDBtnItem>(false)->Init(cmd, text);
  btns->Reposition();
  // The last command is static, so it outlasts the panel and stands in the input field when the
  // panel is opened again.
  if (!cmdTmp.empty()) cmdInput->SetText(cmdTmp);
  // The grid reads the history through this pointer. Note changes the deque itself, and Submit
  // resets the grid afterwards to show it.
  loopGrid->CreateScrollView<CMDItem>(&cmdRecordes);
  // The chat's class is looked up by name, so no header of the chat is needed here. If the class
  // or its window isn't found, nothing is hidden.
  const ClassInfo* chat = ClassInfo::Find("ChatFrame");
  if (Component* window = chat ? SceneObject::FindOfType(*chat, false) : nullptr) {
    main = window->object;
    main->SetActive(false);
  }
}

void CMDPanel::SubmitCMD() {
  StartRoutine(Submit(cmdInput->Text(), false));
}

void CMDPanel::SendCMD(const Message& message) {
  const std::string cmd = MsgDef::MSG_CMD_SEND.In(message);
  // Only a command that comes by message can be marked as "buff"; SubmitCMD passes false, so the
  // result of typed text is noted but not sent on.
  StartRoutine(Submit(cmd, cmd == "buff"));
}

void CMDPanel::DOCMD() {
  const std::string& text = cmdInput->Text();
  const auto parts = Text::Split(text, ',');
  // "quest,2,15" splits into three parts and leads to the quest of type 2 with id 15. With fewer
  // parts, or with a type or id that isn't a number, nothing happens.
  if (text.find("quest") == text.npos || parts.size() < 3) return;
  auto type = Text::Parse<int>(parts[1]), id = Text::Parse<int>(parts[2]);
  if (type && id) std::make_shared<QuestInfo>(*type, *id)->GoTo();
}

void CMDPanel::Note(std::string line) {
  cmdRecordes.push_front(std::move(line));
  // One line comes in at each call, so dropping a single one from the old end is enough to keep
  // the limit.
  if (cmdRecordes.size() > kMostRecords) cmdRecordes.pop_back();
}

// The address holds a password, so it stays out of the log.
Routine CMDPanel::Submit(std::string cmd, bool isBuff) {
  // For anyone but a tester the routine ends before anything is stored or sent. The command is
  // taken by value because the routine outlives the call that started it, and a reference could
  // dangle after the wait.
  if (!VornConsoleConfig::IsTester()) co_return;
  cmdTmp = cmd;
  HttpRequest request = HttpRequest::Get(AddressOf(cmd), {.timeout = std::chrono::seconds(30)});
  // The request is a local of the routine and lives on while it is suspended, so the condition may
  // refer to it.
  co_await Until([&] { return request.IsDone(); });
  // This is noted after the wait, so the time is that of the request's end, and failed commands
  // appear in the history too.
  Note(Concat(cmd, "==>>", LocalTime()));
  if (request.Status() == 200 && !request.IsNetworkError()) {
    Log::Info("CMD Success==>", request.Body());
    auto reply = FromJson<Json>(request.Body());
    if (reply && reply->is_object()) {
      // An object without "result" is noted with an empty text, while a reply that isn't a JSON
      // object adds no second line. Lines go in at the front, so the reply stands above its
      // command.
      const std::string result = JsonValue(*reply, "result", "");
      Note(Concat(LocalTime(), "==>>", result));
      if (isBuff) MsgDef::MSG_CMD_BUFF.Send(result);
    }
  } else {
    Log::Info("CMD Error==>", request.Error());
  }
  // Success and failure both end here, since either has added at least one line to the history.
  loopGrid->ResetToBegin();
}
