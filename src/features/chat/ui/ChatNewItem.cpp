/*
 * Measures and draws one row. Both go through FillText and BubbleHeight, so the height the list is
 * told is the one the row takes. GetItemHeight can run on a template that is never shown itself,
 * while Show fills the row with the line it keeps for later presses. Presses on the bubble, the
 * sender or the translator go to the ChatNewView above the row; the sign's button leads to a
 * report, a rally or an alliance directly.
 */
#include "features/chat/ui/ChatNewItem.h"

#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/SystemTables.h"
#include "engine/text/Text.h"
#include "features/alliance/rally/RallyDetailPanel.h"
#include "features/chat/ChatManager.h"
#include "features/chat/ui/ChatNewView.h"
#include "features/chat/ui/MailPVPSharePanel.h"
#include "features/hero/UserGeneral.h"
#include "features/mail/UserMail.h"
#include "proto/GeneralMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "ui/Emoji.h"
#include "ui/MapLinks.h"
#include "ui/UIManager.h"
#include "world/WorldMap.h"

REGISTER_COMPONENT(ChatNewItem)

namespace {

constexpr float kTitleHeight = 36, kBelow = 20;
constexpr float kLeastBubble = 72, kAroundText = 20, kSignHeight = 62, kTipHeight = 26;

// A text 24 high gives 24 + 20 = 44, raised to 72; with a sign it is 24 + 62 + 20 = 106. The tip
// is added after the minimum, so the first one becomes 98 when translated.
float BubbleHeight(const ChatVO& line, float text) {
  const float sign = line.HasSignHeight() ? kSignHeight : 0, tip = line.IsShowTranslation() ? kTipHeight : 0;
  return std::max(text + sign + kAroundText, kLeastBubble) + tip;
}

// An unknown code stands for itself. The result is only a view, into the table or of the argument,
// and must not outlive them.
std::string_view LanguageName(std::string_view code) {
  for (const ConfLanguageType::Item& language : ConfigLoader::Get<ConfLanguageType>().dict) {
    if (language.Type == code) return language.Name;
  }
  return code;
}

// ShowSign uses the sign's type as an index, so the order here must follow that enum.
constexpr const char* kSigns[] = {"chat.report.look", "chat.alliancerally.join",
                                  "chat.allianceinvite.accept"};

// The chat's window, once the player goes where a line leads.
void Leave(const Component* row) {
  if (auto* window = row->object->InParents<BasePanel>()) window->CloseSelf();
}

// The time is compared first, which spares the question for a rally whose gathering has ended; one
// still gathering may have been cancelled, and that has to be asked. The march's id is copied
// because the answer can come after the reference is gone.
void JoinRally(Component* owner, const pb::WorldMarchResp& march) {
  auto isOver = [] { UIManager::Tell("battlemessage_cancel_des"); };
  if (march.gatherendtime() < TimeUtils::GetCurrentTimeSec()) return isOver();
  WorldMap::instance().IsRallyCancel(march.marchid(),
                                     {owner, [owner, id = march.marchid(), isOver](bool isCancelled) {
                                        if (isCancelled) return isOver();
                                        Leave(owner);
                                        UIManager::Open(Rally{id});
                                      }});
}

}  // namespace

// The label is as wide as a bubble can be.
float ChatNewItem::FillText(const ChatVO& line) {
  // With content set, the original stays above its translation; elsewhere the translation replaces
  // it. The emoji go in before the height is read, so it is that of the finished text. The label
  // stays filled, which Show relies on for the width.
  const std::string text = line.IsShowTranslation() ? line.ShownTranslation() : line.Shown();
  lblSrcContent->SetText(content && line.IsShowTranslation() ? Concat(line.Shown(), "\n—\n", text) : text);
  EmojiManager::ProcessEmoji(lblSrcContent);
  return static_cast<float>(lblSrcContent->Height());
}

float ChatNewItem::GetItemHeight(ChatVO& line) {
  // The kept translated height is that of the translation alone, too low for both texts together,
  // so those are measured at each call.
  float both = 0;  // isn't kept
  float& height = !line.IsShowTranslation() ? line.ItemHeight : content ? both : line.ItemTransHeight;
  // Zero or less means not yet measured. A text 60 high gives 36 + 80 + 20 = 136, which is kept;
  // the time's 30 is added outside, so a line that gains or loses its time needs no new measuring.
  if (height <= 0) height = kTitleHeight + BubbleHeight(line, FillText(line)) + kBelow;
  return height + TimeHeight(line);
}

float ChatNewItem::TimeHeight(const ChatVO& line) const {
  constexpr float kTime = 30;
  return content && line.displayTime ? kTime : 0;
}

void ChatNewItem::Show(const ChatLine& line) {
  chatVO = line;
  // Must come before PrintedSize below, which reads the label filled here.
  const float text = FillText(*line);
  constexpr int kSides = 44, kLeastWidth = 96, kSignWidth = 240;
  const float bubble = BubbleHeight(*line, text);
  const int least = line->HasSignHeight() ? kSignWidth : kLeastWidth;
  float letters = lblSrcContent->PrintedSize().x;
  if (lblTransTip) {
    lblTransTip->SetActive(line->IsShowTranslation());
    lblTransTip->SetText(Text::Format(Language::GetLang("chat.trans.tip"), LanguageName(line->language)));
    if (line->IsShowTranslation()) letters = std::max(letters, lblTransTip->PrintedSize().x);
  }
  // Letters 100.4 wide give 101 + 44 = 145; 40 wide give 84, raised to 96. With a sign both become
  // 240.
  src_bg->SetSize(std::max(static_cast<int>(std::ceil(letters)) + kSides, least), static_cast<int>(bubble));
  const float below =
      (line->HasSignHeight() ? kSignHeight : 0) + (line->IsShowTranslation() ? kTipHeight : 0);
  // The text is centred in what the sign and the tip leave free: in a bubble of 106 with a sign
  // and a text of 24, it starts (106 - 62 - 24) / 2 = 10 below the top.
  lblSrcContent->SetAnchor(Pivot::TopLeft, {kSides / 2, -(bubble - below - text) / 2});
  Get<Widget>()->SetHeight(static_cast<int>(GetItemHeight(*line)));
  if (translator) translator->SetActive(line->CanTranslate());
  if (content) {
    content->SetMargin({0, TimeHeight(*line), 0, 0});
    lblTime->SetActive(line->displayTime);
  }
  ShowSender();
  ShowSkin();
  ShowSign();
}

void ChatNewItem::ShowSender() {
  const ChatVO& line = *chatVO;
  if (systemIco) {
    systemIco->SetActive(line.IsSystem());
    userIco->SetActive(!line.IsSystem());
  }
  // The player's own portrait is the present one, even on old lines; the skin still comes from the
  // line.
  if (isOwn) {
    const pb::UserGeneralMsg& lord = UserGeneral::instance().UserGeneralMsg();
    userIco->Init(lord.photo(), lord.photourl(), line.from.skinGroup);
  } else {
    userIco->Init(line.from.Photo(), "", line.from.skinGroup);
  }
  lblTitle->SetText(line.title());
  lblTime->SetText(line.mesageTime());
  // The level is filled without a check of its own, so a template that has lblVIP needs lblLevel
  // too.
  if (!lblVIP) return ShowBubble();
  lblVIP->SetActive(line.IsVIP());
  lblVIP->SetText(Concat(Language::GetLang("common_vip"), line.vipLevel()));
  lblLevel->SetText(line.playerLevel > 0 ? Text::Format(Language::GetLang("mail_detect_lv"), line.playerLevel)
                                         : "");
  ShowBubble();
}

void ChatNewItem::ShowBubble() {
  const ChatVO& line = *chatVO;
  const std::string look = isOwn ? "own" : line.HasSignHeight() || line.IsSystem() ? "sign" : "other";
  src_bg->SetSprite("bg_chat_" + look);
  arrow->SetSprite("chat_tail_" + look);
}

void ChatNewItem::ShowSkin() {
  if (!skinBorder) return;
  const int skin = ChatManager::GetChatSkinID(chatVO->from.skinGroup);
  for (Image* part : {skinArrow, skinBorder, skinDeco}) part->SetActive(skin > 0);
  arrow->SetActive(skin < 1);  // a bubble has one tail
  if (skin < 1) return;
  skinArrow->SetSprite(Concat("chat_skin_arrow_", skin));
  skinBorder->SetSprite(Concat("chat_skin_border_", skin));
  skinDeco->SetSprite(Concat("chat_skin_deco_", skin));
  skinDeco->MakePixelPerfect();
}

void ChatNewItem::ShowSign() {
  const bool hasSign = chatVO->HasSignHeight();
  sign->SetActive(hasSign);
  if (!hasSign) return;
  // Only the words differ for the player's own rally; OnClickSign treats both alike.
  const bool isOwnRally = isOwn && chatVO->signVo->type == ChatSignVO::RALLY;
  lblSign->SetText(Language::GetLang(isOwnRally ? "chat.alliancerally.look" : kSigns[chatVO->signVo->type]));
}

void ChatNewItem::OnClickChatBg() {
  // Stands before the checks below, so that a link also works in system lines, signed lines and
  // the player's own.
  if (Utils::OpenUrl(lblSrcContent)) return Leave(this);
  if (chatVO->HasSignHeight() || chatVO->IsSystem() || isOwn) return;
  if (auto* view = object->InParents<ChatNewView>()) view->ShowTooltip(chatVO, src_bg);
}

void ChatNewItem::OnClickUserInfo() {
  if (isOwn || chatVO->IsSystem() || chatVO->from.id == 0) return;
  if (auto* view = object->InParents<ChatNewView>()) view->TellSender(*chatVO);
}

void ChatNewItem::OnClickTrans() {
  auto* view = object->InParents<ChatNewView>();
  // A second press while the answer is awaited would send the same request again.
  if (!view || chatVO->IsTranslating) return;
  if (!chatVO->HasTranslation()) return view->Translate(chatVO);
  // The other text has another height, so the list must be laid out anew.
  chatVO->isShowTranslation = !chatVO->isShowTranslation;
  view->Reload();
}

void ChatNewItem::OnClickSign() {
  // Relies on the sign being there, as ShowSign hides the button on lines without one.
  const ChatSignVO& shown = *chatVO->signVo;
  switch (shown.type) {
    case ChatSignVO::REPORT:
      return UserMail::instance().GetReport(shown.report.id,
                                            {this, [shared = shown.report](const ReportPtr& report) {
                                               if (report) UIManager::Open(SharedBattle{shared, report});
                                             }});
    case ChatSignVO::RALLY:
      return JoinRally(this, *shown.march);
    case ChatSignVO::ALLIANCE:
      return ChatManager::instance().AcceptAlliance(*chatVO);
    default:
      return;
  }
}
