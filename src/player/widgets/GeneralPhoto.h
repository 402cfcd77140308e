// A player's portrait, with the border that he wears.
#pragma once

#include "data/Looks.h"
#include "engine/widgets/Image.h"

namespace pb {
class UserGeneralMsg;
}

class GeneralPhoto : public Component {
  COMPONENT(GeneralPhoto, Component, IsMainPanel, Face, Icon, BorderSkin, EffectNode)
 public:
  // A picture from an address isn't fetched: the player's hero face is shown in its place.
  void Init(int photoId, const std::string& photoUrl, int skinGroup);
  void InitDefault() { Init(Looks::playerDefaultPhoto, "", 0); }
  void Init(const pb::UserGeneralMsg& self);
  // Of any other record that shows a player: members, rankings, incoming marches...
  template<class Record>
  void Init(const Record& record) {
    int group = Looks::GetSkinGroupId(record.headskin());
    if constexpr (requires { record.head(); }) {
      Init(record.head(), record.headurl(), group);
    } else {
      Init(record.photo(), record.photourl(), group);
    }
  }
  void SetEffect(const std::string& res);
  void SetTint(const Color& tint) { Icon->SetColor(tint); }
  bool IsOptional(std::string_view field) const override { return field != "Icon"; }

 private:
  bool IsMainPanel = false;     // the main screen shows no border
  SceneObject* Face = nullptr;  // makes room for a border, which keeps to the photo's own place
  Image* Icon = nullptr;
  Image* BorderSkin = nullptr;
  SceneObject* EffectNode = nullptr;
};
