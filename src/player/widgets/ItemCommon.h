// The icon of whatever can be owned, gained or paid: a resource, troops, a hero, an item, equipment...
//
//   icon->InitItem(reward.itemid(), reward.itemcount());
//
// It finds out by itself what the id stands for. An id that nothing is known of stays blank. A tap opens the
// tip panel of the id. Templates may leave out any part.
#pragma once

#include <optional>

#include "engine/widgets/Collider.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"

struct UserItem;

class ItemCommon : public Component {
  COMPONENT(ItemCommon, Component, Bg, IconItem, IconStatueItem, IconArmy, IconHero, IconGeneral,
            IconWorldPoint, LabNum, ItemTag, LabItemTag, LabRangerEquipLevel, Q, LabQ, SelImg, EffectNode,
            showTips, ShowTips)
 public:
  // A count below 0 shows none.
  void InitItem(int itemId, int64_t num);
  void InitItem(const UserItem& item);
  // A piece of somebody's equipment, by the row of its level, with a tip of its own.
  using Tip = std::function<void(class TipCard& card)>;
  void InitEquMsg(int equipmentId, Tip tip);
  // Any picture on the frame of a quality.
  void InitOther(const std::string& icon, int id, int quality);

  void SetNumber(int64_t num);
  void SetNumber(const std::string& num);  // as it is, in green
  void Sel(bool isSel);
  int GetQuality() const { return quality; }  // of the frame
  void SetEffect(const std::string& res);     // shows this effect alone

  void ShowTips();
  bool showTips = true;                              // whether a tap does anything
  std::function<void(int itemId)> showTipsCallback;  // after every tap

  int itemKey = 0;
  int64_t itemValue = -1;

  bool IsOptional(std::string_view) const override { return true; }

 protected:
  void OnEnable() override;

 private:
  void OnTapped(Collider*) { ShowTips(); }
  void SetDefalut();
  void SetFrame(int newQuality);
  void ShowNumber(const std::string& num, bool isOwn);
  void ShowPicture(Image* picture, std::string_view sprite);

  Image* Bg = nullptr;
  Image* IconItem = nullptr;
  Image* IconStatueItem = nullptr;
  Image* IconArmy = nullptr;
  Image* IconHero = nullptr;
  Image* IconGeneral = nullptr;     // borders of portraits, looks of troops
  Image* IconWorldPoint = nullptr;  // looks of the city
  Label* LabNum = nullptr;
  SceneObject* ItemTag = nullptr;
  Label* LabItemTag = nullptr;
  Label* LabRangerEquipLevel = nullptr;
  SceneObject* Q = nullptr;
  Label* LabQ = nullptr;
  SceneObject* SelImg = nullptr;
  SceneObject* EffectNode = nullptr;

  int quality = 0;
  std::optional<Color> plainNumber;  // of the label in the layout
  Tip ownTip;                        // none: what is known of the id
};
