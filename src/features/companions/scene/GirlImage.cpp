/*
 * Links a panel with the companion's model and voice by messages. Init asks for a dress to be
 * loaded and hides the text, and a text message plays one of her tap sounds, chosen at random. The
 * sound needs an open GirlMainPanel, whose object it is played on.
 */
#include "features/companions/scene/GirlImage.h"

#include "core/AudioManager.h"
#include "core/MsgDef.h"
#include "core/Pairs.h"
#include "data/ConfigLoader.h"
#include "data/tables/BeautyTables.h"
#include "engine/text/Text.h"
#include "engine/values/Random.h"
#include "features/companions/shared/GirlMainPanel.h"
#include "ui/WhileShown.h"

REGISTER_COMPONENT(GirlImage)

void GirlImage::OnCreate() {
  WhileShown::Listen(this, MsgDef::MSG_GIRL_SEND_TEXT, &GirlImage::ShowText);
}

void GirlImage::Init(int skinId, bool isGirlHaveSkin) {
  MsgDef::MSG_GIRL_LOAD_MODEL.Send(BoolAndInt{isGirlHaveSkin, skinId});
  HideText();
}

void GirlImage::HideText() {
  if (Info) Info->SetActive(false);
}

void GirlImage::ShowText(const Message& message) {
  auto* girl = ConfigLoader::Row<ConfBeauty>(MsgDef::MSG_GIRL_SEND_TEXT.In(message));
  if (!girl || girl->TapSound.find(',') == std::string_view::npos) return;
  const auto sounds = Text::Split(girl->TapSound, ',');
  const auto chosen = Random::Shared().Int(0, static_cast<int>(sounds.size()));
  // A new sound is dropped, not queued, while the last one still plays.
  if (tapPlaySource && tapPlaySource->IsPlaying()) return;
  if (auto* panel = GirlMainPanel::Shown())
    tapPlaySource = AudioManager::instance().PlayEffect(*panel->object, std::string(sounds[chosen]));
}
