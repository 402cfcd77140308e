/*
 * Shows a portrait by photo id and, outside the main panel, the border and effect of a skin group.
 * The overloads for messages and records only pick out these values and pass them on.
 */
#include "player/widgets/GeneralPhoto.h"

#include "data/ConfigLoader.h"
#include "data/tables/PlayerTables.h"
#include "features/skins/UserSkin.h"
#include "proto/GeneralMsg.pb.h"
#include "ui/effects/EffectManage.h"

REGISTER_COMPONENT(GeneralPhoto)

void GeneralPhoto::Init(const pb::UserGeneralMsg& self) {
  Init(self.photo(), self.photourl(), UserSkin::instance().GetCurSkinGroupByType(UserSkin::BORDER));
}

void GeneralPhoto::Init(int photoId, const std::string& /*photoUrl*/, int skinGroup) {
  Icon->SetActive(photoId >= Looks::playerDefaultPhoto);
  Icon->SetSprite(Looks::GetGeneralPhoto(photoId));
  if (!IsMainPanel) {
    // A group without a row hides the border, returns the face to full size and passes an empty
    // effect name, so nothing of the last player's skin stays.
    auto* group = ConfigLoader::Row<ConfPlayerSkinGroup>(skinGroup);
    if (BorderSkin) {
      constexpr Vector3 kWhole{1, 1, 1}, kFramed{0.84f, 0.84f, 1};
      BorderSkin->SetActive(group != nullptr);
      if (Face) Face->SetLocalScale(group ? kFramed : kWhole);
      if (group) BorderSkin->SetSprite(std::string(group->Icon));
    }
    SetEffect(std::string(group ? group->EffectUI : ""));
  }
}

void GeneralPhoto::SetEffect(const std::string& res) {
  if (!EffectNode) return;
  EffectManage::ShowAlone(EffectNode, res);
}
