/*
 * Turns a tap on a flat card into a turn of its partner in the garden, with an effect over it, and
 * tells the result once the turn is done. CanSend, which the game holds, is shared by the cards: a
 * pick clears it, so a second tap does nothing. The result goes out as a message that the cards
 * hear too, and those still face down then turn over.
 */
#include "core/AudioManager.h"
#include "core/MsgDef.h"
#include "core/time/CoroutineTool.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/BeautyTables.h"
#include "features/companions/cards/GirlPokerGame.h"
#include "features/companions/shared/GirlMainPanel.h"
#include "ui/UIManager.h"
#include "ui/WhileShown.h"
#include "ui/effects/EffectManage.h"

REGISTER_COMPONENT(GirlPokerItem)

void GirlPokerItem::Init(GirlPokerGame* girlPokerGame) {
  m_girlPokerGame = girlPokerGame;
  // Card3D takes the number less 1 as its index, so card 3 reads element 2.
  index = std::atoi(Name().c_str());
  _3DTr = girlPokerGame->Card3D(index);
}

void GirlPokerItem::OnCreate() {
  WhileShown::Listen(this, MsgDef::MSG_GIRL_SEND_FLOWR, &GirlPokerItem::OnSendRose);
}

void GirlPokerItem::Send() {
  if (!m_girlPokerGame || !m_girlPokerGame->CanSend) return;
  m_girlPokerGame->CanSend = false;
  ShowEffect();
  // The turn ends later, when this card may be gone or no longer running, so the callback holds a
  // Ref and tests both.
  m_girlPokerGame->Turn(index, true, [item = Ref<GirlPokerItem>(this)] {
    if (item && item->IsRunning()) item->TellResult();
  });
}

void GirlPokerItem::ShowEffect() {
  static const std::string kEffect = "effect_UI_card_1";
  constexpr float kSeconds = 3;
  constexpr int kOverCards = 21;
  SceneObject* effect = EffectManage::GetItem(kEffect);
  if (!effect) return;
  effect->SetParent(_3DTr);
  effect->SetLocalPosition({});
  effect->SetLocalScale({1, 1, 1});
  effect->SetLayer(_3DTr->Layer(), true);
  for (auto* part : effect->AllInChildren<Renderable>(true)) part->SetSortingOrder(kOverCards);
  CoroutineTool::DoActionDelay(kSeconds, [effect = Ref<SceneObject>(effect)] {
    if (effect) EffectManage::InPool(effect, kEffect);
  });
}

void GirlPokerItem::TellResult() {
  // Card 2 wins in whatever slot it lies. The 2 sent below is a result, not the card's number.
  const bool isWon = index == GirlPokerGame::kWinner;
  auto* girl = ConfigLoader::Row<ConfBeauty>(GirlMainPanel::ShownGirl());
  if (girl && GirlMainPanel::Shown())
    AudioManager::instance().PlayEffect(*GirlMainPanel::Shown()->object,
                                        std::string(isWon ? girl->PokerSuccessSound : girl->PokerFailSound));
  UIManager::Tell(isWon ? "pokergame_success" : "pokergame_fafail");
  MsgDef::MSG_GIRL_SEND_FLOWR.Send(isWon ? 2 : 1);
}

// The cards that weren't picked show what they are.
void GirlPokerItem::OnSendRose(const Message&) {
  if (!m_girlPokerGame) return;
  m_girlPokerGame->CanSend = false;
  if (m_girlPokerGame->IsFaceDown(index)) m_girlPokerGame->Turn(index, true);
}
