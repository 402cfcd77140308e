// What an action costs beside what the player has. Red when it is too little; a tap then leads to where more
// can be had. Both kinds follow the player's state by themselves.
#pragma once

#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"

class CostResItem : public Component {
  COMPONENT(CostResItem, Component, attCurvalue, icon)
 public:
  // The amount of one unit.
  void Init(int resKy, int curvalue);
  void Init(int resKy, const std::string& curvalue);
  void SetResMagnification(int magnification);  // so many units

 protected:
  void OnCreate() override;

 private:
  int64_t Need() const { return int64_t{mMagnification} * curValue; }
  int64_t Have() const;
  void SetResColor();
  void OnChanged(const Message&) { SetResColor(); }
  void OnTapped(class Collider*);

  Label* attCurvalue = nullptr;
  Image* icon = nullptr;
  int curValue = 0, resKey = 0;
  int mMagnification = 1;
};

// For items too, with marks of whether there is enough and a button to get more.
class CostResItemMore : public Component {
  COMPONENT(CostResItemMore, Component, attCurvalue, icon, yes, no, getmore, ClickToBuy)
 public:
  bool Init(int resKy, int curvalue);  // whether there is enough
  int64_t CurHavedValue() const;
  void ClickToBuy();
  bool IsOptional(std::string_view field) const override {
    return field == "yes" || field == "no" || field == "getmore";
  }

 protected:
  void OnCreate() override;

 private:
  bool IsShort() const { return CurHavedValue() < curValue; }
  bool CanBuy() const;
  void SetResColor();
  void OnChanged(const Message&) { SetResColor(); }
  void OnTapped(class Collider*) { ClickToBuy(); }

  Label* attCurvalue = nullptr;
  Image* icon = nullptr;
  SceneObject* yes = nullptr;
  SceneObject* no = nullptr;
  SceneObject* getmore = nullptr;
  int curValue = 0, resKey = 0;
};
